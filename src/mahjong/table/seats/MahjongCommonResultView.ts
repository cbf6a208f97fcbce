import { Sprite, tween } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { Spine, SPINE_EVENTS } from '../../../framework/spine/Spine';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { motion } from '../../../framework/ui/palette';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { MahjongSoundDef } from '../../model/def/MahjongSoundDef';
import type { GameLook } from '../../model/games/GameLook';
import type { MahjongPlayerInfo } from '../../model/state/MahjongPlayerInfo';
import type { ResultViewWidget } from '../widgets';
import { BADGE, type tree } from './resultViewTree';
import { ScoreLabel } from './ScoreLabel';
import { SIDES } from './seatPlaces';

/** A gain is held back a moment, so that the losses are seen first. */
const GAIN_DELAY = 0.4;
/** Where the fan stands from its score. The opposite player's and the right one's would meet between their scores. */
const TYPE_Y = [52, -52, -52, 52];

/** The scores of a hand's end beside their players, with the fan that each won on. */
export class MahjongCommonResultView extends BaseComponent<typeof tree> implements ResultViewWidget {
  /** Hands in a row in which the user gained something. */
  private streak = 0;

  override addEvent(): void {
    super.addEvent();
    // the player may leave the app before the scores show
    this.listen(MahjongEventDef.MJE_RESULT, this.countHand);
  }

  playResultView(): void {
    const table = currentTable();
    if (!table) return;
    this.hideResultView();
    sdkconst.audioMgr.playEffect(MahjongSoundDef.EFFECT_SCORECHANGE);
    for (const side of SIDES) {
      const player = table.getPlayerInfoBySide(side);
      if (player) this.showResultItemView(side, table.look, player);
    }
    this.showStreak();
  }

  hideResultView(): void {
    this.parts.streak.node.active = false;
    for (const side of SIDES) {
      this.labelOf(side).clear();
      this.parts.winTypes.children[side].active = this.parts.badges.children[side].active = false;
    }
  }

  override reset(): void {
    this.hideResultView();
  }

  private showResultItemView(side: number, { fans, badges }: GameLook, player: MahjongPlayerInfo): void {
    const score = player.getnCurScore();
    const label = this.labelOf(side);
    label.show(score);
    label.node.opacity = 0;
    tween(label.node)
      .delay(score >= 0 ? GAIN_DELAY : 0)
      .set({ opacity: 255 })
      .call(() => label.play())
      .start();
    const slot = fans.slots[player.getFanType()];
    const type = this.parts.winTypes.children[side];
    type.active = slot !== undefined;
    if (!slot) return;
    type.getComponent(Sprite)!.file = `${badges}${slot}.png`;
    const place = { x: label.node.x + label.slide + (0.5 - label.anchorX) * BADGE.width, y: label.node.y + TYPE_Y[side] };
    Object.assign(type, place);
    Object.assign(this.parts.badges.children[side], place, { active: true });
    this.playBadge(side, score < 0 ? 'lan' : 'huang', player.isWin());
    type.scale = 0;
    tween(type).delay(GAIN_DELAY).to(motion.normal, { scale: 1 }, { easing: 'backOut' }).start();
  }

  /** It tells a gain from a loss, and shines for who has won. */
  private playBadge(side: number, tone: 'huang' | 'lan', hasWon: boolean): void {
    const badge = this.parts.badges.children[side].getComponent(Spine)!;
    const shine = () => badge.playAnimationQueue([{ name: `${tone}Hu_loop`, loop: true }]);
    badge.on(SPINE_EVENTS.COMPLETE, () => badge.animation.endsWith('start') && shine());
    badge.playAnimation(MahjongDef.MAHJONT_EFFECT_FEN_SPINE, hasWon ? `${tone}Hu_start` : tone);
  }

  private countHand(): void {
    const gain = currentTable()?.getSelfPlayerInfo()?.getnCurScore() ?? 0;
    this.streak = gain > 0 ? this.streak + 1 : 0;
  }

  /** From the second hand on. */
  private showStreak(): void {
    const { streak, lblstreak } = this.parts;
    streak.node.active = this.streak > 1;
    if (!streak.node.active) return;
    lblstreak.string = `${this.streak}连胜`;
    const label = this.labelOf(MahjongDef.Side.SIDE_BOTTOM);
    streak.node.scale = 0;
    tween(streak.node)
      .delay(GAIN_DELAY * 2)
      .to(motion.normal, { scale: 1 }, { easing: 'backOut' })
      .start();
    streak.node.setPosition(label.node.x + label.slide + label.width + streak.node.width / 2 + 8, label.node.y);
  }

  private labelOf(side: number): ScoreLabel {
    return this.parts.labels.children[side].getComponent(ScoreLabel)!;
  }
}
