import { easeOut, tween } from '../../../engine';
import { formatCoins } from '../../../framework/helpers/amounts';
import { BaseComponent } from '../../../framework/ui/BaseView';
import type { labelTree } from './scoreLabelTree';
import { seatPlace } from './seatPlaces';

/** From the middle of the player's seat. */
interface Place {
  x: number;
  y: number;
  /** Share of the text's width that lies left of the place. */
  anchor: number;
}

/** By side: next to the player, towards the middle of the table. */
const PLACES: readonly Place[] = [
  { x: 0, y: 18, anchor: 0 },
  { x: -60, y: -64, anchor: 0.5 },
  { x: -120, y: 18, anchor: 1 },
  { x: 0, y: 18, anchor: 0 },
];
const SLIDE = 60;
/** Longer amounts are written smaller: the opposite player and the one on the right sit close together. */
const WIDEST = 210;

/** What a player wins or loses, as it jumps out beside him. */
export class ScoreLabel extends BaseComponent<typeof labelTree> {
  side = 0;
  /** How far it jumps. */
  readonly slide = SLIDE;

  get anchorX(): number {
    return PLACES[this.side].anchor;
  }

  get width(): number {
    return Math.max(this.parts.plus.node.width, this.parts.minus.node.width) * this.node.scale;
  }

  override onLoad(): void {
    const { plus, minus } = this.parts;
    for (const label of [plus, minus]) label.node.anchorX = this.anchorX;
    this.clear();
  }

  clear(): void {
    const { node, parts } = this;
    node.stopAllActions();
    const seat = seatPlace(this.side);
    node.setPosition(seat.x + PLACES[this.side].x, seat.y + PLACES[this.side].y);
    node.opacity = 255;
    node.scale = 1;
    parts.plus.string = parts.minus.string = '';
  }

  show(score: number): void {
    this.clear();
    this.parts.plus.string = score >= 0 ? `+${formatCoins(score)}` : '';
    this.parts.minus.string = score < 0 ? formatCoins(score) : '';
    this.node.scale = Math.min(1, WIDEST / this.width);
  }

  /** Jumps aside and stays, or fades after `stay` seconds. */
  play(stay?: number): void {
    const motion = tween(this.node).by(0.12, { x: SLIDE }, { easing: easeOut(10) });
    if (stay !== undefined) motion.delay(stay).to(0.1, { opacity: 0 });
    motion.start();
  }
}
