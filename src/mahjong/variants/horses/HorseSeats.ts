import { type Node, type Point, Label } from '../../../engine';
import { picture, text } from '../../../framework/ui/kit';
import { palette } from '../../../framework/ui/palette';
import { EffectManager } from '../../effects/EffectManager';
import { MahjongDef } from '../../model/def/MahjongDef';
import { PlayPart } from '../../table/play/PlayPart';
import { ADD_HORSE } from './effects';
import { HorseEvent } from './events';
import type { HorsesData } from './HorsesData';

const { SIDE_OPPOSITE, SIDE_BOTTOM } = MahjongDef.Side;
const SIDES = [0, 1, 2, 3];

/** From where badges stand at a seat: above the head, but on the opposite player's chest, as tiles and the screen's edge are close around him. */
const PLACE: Point = { x: -38, y: 32 };
const OPPOSITE_PLACE: Point = { x: -34, y: -42 };
/** As far out as the effect is seen whole. */
const EDGE = { x: 500, top: 150, bottom: -225 };
const clamp = (value: number, low: number, high: number) => Math.min(high, Math.max(low, value));

/** A badge at every seat counts what makes its win dearer. */
export abstract class HorseSeats extends PlayPart {
  protected abstract readonly badge: string;
  protected abstract textOf(count: number): string;

  override addEvent(): void {
    super.addEvent();
    this.listen(HorseEvent.COUNT, () => this.refresh());
  }

  override refresh(): void {
    const table = this.table as HorsesData | null;
    for (const side of SIDES) {
      const badges = this.play.widgets.characterInfo?.characterInfoMap_[side]?.badges;
      const count = table?.horseCounts[table.getSeatBySide(side)] ?? 0;
      if (badges) this.labelIn(badges, side).string = this.textOf(count);
    }
  }

  private labelIn(badges: Node, side: number): Label {
    if (!badges.getChildByName('horseCount')) {
      const badge = this.newBadge();
      badge.setPosition(side === SIDE_OPPOSITE ? OPPOSITE_PLACE : PLACE);
      badges.addChild(badge);
    }
    return badges.findChild('lbl_horse_cnt')!.getComponent(Label)!;
  }

  private newBadge(): Node {
    const count = text('lbl_horse_cnt', '', { x: 17, size: [46, 26], fontSize: 20, bold: true, shrink: true, color: palette.gold });
    return picture('horseCount', this.badge, { scale: 0.88 }, [count]);
  }

  /** Over the second tile of the seat's newest meld. */
  protected showAtMeld(seat: number): void {
    const melds = this.play.mahjongBoard_.getHandView(this.table!.getSideBySeat(seat))?.meldViewProxy_.getMeldItems();
    const tile = melds?.at(-1)?.getTileViews()[1];
    if (tile) this.showAdded(seat, tile.node.convertToWorldSpaceAR());
  }

  protected showAdded(seat: number, place: Point, onDone?: () => void): void {
    const effects = EffectManager.getActive();
    if (!effects) return onDone?.();
    const side = this.table!.getSideBySeat(seat);
    const { x, y } = effects.node.convertToNodeSpaceAR(place);
    const scale = side === SIDE_BOTTOM ? 1.1 : 0.85;
    effects.playEffectBySide(ADD_HORSE, side, onDone, false, {
      posX: clamp(x, -EDGE.x, EDGE.x),
      posY: clamp(y, EDGE.bottom, EDGE.top),
      scale,
    });
  }
}
