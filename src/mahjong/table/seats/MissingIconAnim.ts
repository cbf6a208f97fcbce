import { Component, type Node, Sprite, tween } from '../../../engine';
import { picture } from '../../../framework/ui/kit';
import { MahjongDef } from '../../model/def/MahjongDef';
import { HEAD_Y, SEAT_PLACES, SEAT_SCALE, seatParts, seatPlace, SIDES } from './seatPlaces';

const badgePlace = (side: number) => {
  const [{ x, y }, { badges }] = [seatPlace(side), seatParts(side)];
  return { x: x + badges.x * SEAT_SCALE, y: y + badges.y * SEAT_SCALE };
};
/** Share of the way from the table's middle to a seat where a suit is held up, between hand and river. */
const HELD_UP = 0.56;

/** The suits that the players do without: held up once, then worn as a badge. */
export class MissingIconAnim extends Component {
  private readonly icons: Sprite[] = [];

  override onLoad(): void {
    for (const side of SIDES) {
      const icon: Node = picture(`${side}`, 'que_0.png', { active: false });
      this.node.addChild(icon);
      this.icons[side] = icon.getComponent(Sprite)!;
    }
  }

  /** The screen has another size. */
  place(): void {
    for (const side of SIDES) {
      const { node } = this.icons[side];
      node.stopAllActions();
      node.scale = 1;
      node.setPosition(badgePlace(side));
    }
  }

  /** Whether the suits are known, so that they can be shown. */
  initData(isFixed: boolean): void {
    for (const side of SIDES) this.setIconVisibleBySide(side, isFixed && this.icons[side].file !== '');
  }

  setMissingIcon(side: number, suit: number): void {
    const icon = this.icons[side];
    icon.node.stopAllActions();
    icon.node.scale = 1;
    icon.node.setPosition(badgePlace(side));
    icon.file = suit === MahjongDef.TILE_COLOR_UNKONWN ? '' : `que_${suit}.png`;
  }

  playMissingAnimation(side: number, onDone: (side: number) => void): void {
    const icon = this.icons[side];
    if (!icon.file) return onDone(side);
    const home = badgePlace(side);
    icon.node.active = true;
    icon.node.stopAllActions();
    const seat = SEAT_PLACES[side];
    icon.node.setPosition(seat.x * HELD_UP, seat.y * HELD_UP + HEAD_Y);
    icon.node.scale = 0.2;
    tween(icon.node)
      .to(0.2, { scale: 2.5 }, { easing: 'backOut' })
      .delay(0.35)
      .to(0.28, { ...home, scale: 1 }, { easing: 'sineInOut' })
      .call(() => onDone(side))
      .start();
  }

  setIconVisibleBySide(side: number, isVisible: boolean): void {
    this.icons[side].node.active = isVisible;
  }

  reset(): void {
    for (const side of SIDES) {
      this.setMissingIcon(side, MahjongDef.TILE_COLOR_UNKONWN);
      this.setIconVisibleBySide(side, false);
    }
  }
}
