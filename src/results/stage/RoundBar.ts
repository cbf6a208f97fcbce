import { Standing } from '../../services/def/Standing';
import { Label, node, type Node, type ProgressBar, type Tween, tween } from '../../engine';
import { Living } from '../../framework/ui/BaseView';
import { buttonInk, picture, progress, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive } from '../../framework/ui/view';

/** Slots in sight; one more waits at the right for its turn. */
const SLOTS = 5;
const SPACING = 160;
const HOME_WIDTH = (SLOTS - 1) * SPACING;
const BAR_HEIGHT = 18;
const ARROW_LOW = 55;
const ARROW_HIGH = 65;
/** How far the bar reaches past the arrow's slot. */
const OVERLAP = 28;

const homeX = (slot: number): number => (slot - (SLOTS - 1) / 2) * SPACING;

const slotNode = <const N extends string>(name: N, index: number) =>
  node(name, { x: homeX(index), size: [76, 76] }, [
    picture('disc', 'btn_round_jade.png'),
    text('lbl_promote_count', '', { size: [60, 40], shrink: true, y: 4, bold: true, fontSize: fontSize.lead, ...buttonInk.jade }),
  ]);

const more = <const N extends string>(name: N, side: 1 | -1) =>
  text(name, '• • •', { x: side * (HOME_WIDTH / 2 + 74), color: palette.soft, fontSize: fontSize.lead });

const tree = () =>
  node('promote_layout', {}, [
    more('left_bar', -1),
    more('right_bar', 1),
    progress('progressBar', { size: [HOME_WIDTH, BAR_HEIGHT] }),
    slotNode('promote1', 0),
    slotNode('promote2', 1),
    slotNode('promote3', 2),
    slotNode('promote4', 3),
    slotNode('promote5', 4),
    slotNode('promote6', 5),
    picture('arrow', 'arrow_down.png', { y: ARROW_LOW, color: palette.gold }),
  ]);

/** The rounds of a stage with the players that each keeps, and an arrow over the player's own. */
class RoundBar extends Living<typeof tree> {
  /** Where the slots stand: fewer than five gather in the middle. */
  private slotXs: number[] = [];
  private layoutSlotCount = SLOTS;
  /** What was animated last; the same isn't played twice while the view is open. */
  private animPlayedKey = '';
  private filling: Tween<ProgressBar> | null = null;

  override onDisable(): void {
    super.onDisable();
    this.animPlayedKey = '';
    this.stopPromoteAnims();
  }

  /** Back to how the bar was built. */
  resetPromoteLayout(): void {
    this.stopPromoteAnims();
    this.applyCountLayout(SLOTS);
    this.setSideBarsVisible(true);
    this.promoteNodes.forEach((slot, i) => Object.assign(slot, { x: homeX(i), opacity: 255, active: i < SLOTS }));
    this.parts.arrow.node.setPosition(homeX(0), ARROW_LOW);
    this.parts.progressBar.progress = 0;
  }

  /** Shows the current round, and the way to the next for a player who goes on. */
  playPromoteByRound(round: number, counts: readonly number[], result: number): void {
    this.node.active = counts.length > 0;
    if (counts.length === 0) return;
    const last = counts.length - 1;
    const current = Math.min(Math.max(round, 0), last);
    const target = result === Standing.ADVANCES ? Math.min(current + 1, last) : current;
    const key = [result, current, target, counts.length].join('_');
    if (key === this.animPlayedKey) return;
    this.animPlayedKey = key;
    this.stopPromoteAnims();
    this.applyCountLayout(counts.length);
    if (target === current) this.snapToRound(current, counts);
    else if (target < SLOTS) {
      this.snapToRound(current, counts);
      this.playArrowToSlot(target);
    } else this.playShiftToLatest(counts.slice(target - SLOTS, target), counts[target]!);
  }

  private get promoteNodes(): Node[] {
    const { promote1, promote2, promote3, promote4, promote5, promote6 } = this.parts;
    return [promote1, promote2, promote3, promote4, promote5, promote6];
  }

  private applyCountLayout(rounds: number): void {
    this.layoutSlotCount = Math.min(rounds, SLOTS);
    const middle = (this.layoutSlotCount - 1) / 2;
    this.slotXs = this.promoteNodes.map((_, slot) => (slot - middle) * SPACING);
    this.setProgressBarLayout(Math.max(1, this.layoutSlotCount - 1) * SPACING);
    this.setSideBarsVisible(rounds > SLOTS);
  }

  private setProgressBarLayout(width: number): void {
    const bar = this.parts.progressBar;
    bar.node.width = width;
    bar.totalLength = width;
    bar.barSprite!.x = -width / 2;
  }

  private setSideBarsVisible(isVisible: boolean): void {
    this.parts.left_bar.node.active = this.parts.right_bar.node.active = isVisible;
  }

  private getProgressBySlot(slot: number): number {
    if (this.layoutSlotCount <= 1) return 1;
    const overlap = slot > 0 ? OVERLAP / this.parts.progressBar.totalLength : 0;
    return Math.min(1, slot / (this.layoutSlotCount - 1) + overlap);
  }

  private layoutPromoteCounts(counts: readonly number[]): void {
    this.promoteNodes.forEach((slot, i) => {
      if (i < counts.length) this.setPromoteCount(slot, counts[i]!);
      Object.assign(slot, { active: i < counts.length, opacity: 255, x: this.slotXs[i] });
    });
  }

  private setPromoteCount(slot: Node, count: number): void {
    slot.getChildByName('lbl_promote_count')!.getComponent(Label)!.string = String(count);
  }

  private setArrowToSlot(slot: number): void {
    this.parts.arrow.node.x = this.slotXs[slot]!;
    this.parts.progressBar.progress = this.getProgressBySlot(slot);
  }

  private snapToRound(current: number, counts: readonly number[]): void {
    const first = Math.max(0, current - SLOTS + 1);
    this.layoutPromoteCounts(counts.slice(first, first + SLOTS));
    this.setArrowToSlot(current - first);
    this.playArrowIdle();
  }

  private playArrowIdle(): void {
    const { node: arrow } = this.parts.arrow;
    arrow.stopAllActions();
    arrow.y = ARROW_LOW;
    tween(arrow).to(0.4, { y: ARROW_HIGH }).to(0.4, { y: ARROW_LOW }).repeatForever().start();
  }

  private playArrowToSlot(slot: number): void {
    const { arrow, progressBar } = this.parts;
    arrow.node.stopAllActions();
    arrow.node.y = ARROW_LOW;
    const easing = { easing: 'sineInOut' } as const;
    tween(arrow.node)
      .to(0.8, { x: this.slotXs[slot] }, easing)
      .call(() => this.playArrowIdle())
      .start();
    this.filling = tween(progressBar)
      .to(0.8, { progress: this.getProgressBySlot(slot) }, easing)
      .start();
  }

  /** The next round comes in from the right, the earliest goes. */
  private playShiftToLatest(counts: readonly number[], latest: number): void {
    this.layoutPromoteCounts(counts);
    const coming = this.promoteNodes[SLOTS]!;
    this.setPromoteCount(coming, latest);
    Object.assign(coming, { active: true, opacity: 0 });
    this.setArrowToSlot(SLOTS - 1);
    this.playArrowIdle();
    tween(this.node)
      .delay(0.15)
      .call(() => this.playShiftToShowLast())
      .start();
  }

  private playShiftToShowLast(): void {
    this.promoteNodes.forEach((slot, i) => {
      const opacity = i === 0 ? 0 : 255;
      const x = (this.slotXs[i - 1] ?? this.slotXs[0]! - SPACING)!;
      tween(slot)
        .to(0.4, { x, opacity }, { easing: 'sineInOut' })
        .call(() => void (slot.active = i > 0))
        .start();
    });
  }

  private stopPromoteAnims(): void {
    for (const moved of [this.node, this.parts.arrow.node, ...this.promoteNodes]) moved.stopAllActions();
    this.filling?.stop();
  }
}

export const roundBar = () => alive(RoundBar, tree());
