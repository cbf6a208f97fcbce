import type { Node, Point } from '../../../../engine';
import { MahjongDef } from '../../../model/def/MahjongDef';
import { HEAD_Y, SEAT_PLACES } from '../seatPlaces';
import { EmotionEffectView, type EmotionEntry, type EmotionFlight } from './EmotionEffectView';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;

/** The glove's animation by the sides that it comes from and goes to. */
const SWINGS: Readonly<Record<number, Readonly<Record<number, string | undefined>> | undefined>> = {
  [SIDE_BOTTOM]: { [SIDE_LEFT]: 'a02', [SIDE_OPPOSITE]: 'a01', [SIDE_RIGHT]: 'a00' },
  [SIDE_RIGHT]: { [SIDE_LEFT]: 'b01', [SIDE_OPPOSITE]: 'b00', [SIDE_BOTTOM]: 'b02' },
  [SIDE_OPPOSITE]: { [SIDE_LEFT]: 'c00', [SIDE_RIGHT]: 'c02', [SIDE_BOTTOM]: 'c01' },
  [SIDE_LEFT]: { [SIDE_OPPOSITE]: 'd02', [SIDE_RIGHT]: 'd01', [SIDE_BOTTOM]: 'd00' },
};

const way = (from: Point, to: Point) => {
  const [x, y] = [to.x - from.x, to.y - from.y];
  return { length: Math.hypot(x, y), angle: (Math.atan2(y, x) * 180) / Math.PI };
};

export class EmotionEffectBoxingView extends EmotionEffectView {
  protected override entriesFor({ fromSide, toSide }: EmotionFlight): readonly EmotionEntry[] {
    const [swing, ...rest] = this.entries;
    return [{ ...swing, animName: SWINGS[fromSide]?.[toSide] ?? swing.animName }, ...rest];
  }

  /** The glove is drawn for the seats' places on a narrow screen. Turned and stretched, its way leads between those of this one. */
  protected override layOut(thing: Node, { fromSide, toSide, startPos, endPos }: EmotionFlight): void {
    const [from, to] = [SEAT_PLACES[fromSide], SEAT_PLACES[toSide]];
    const [drawn, real] = [way(from, to), way(startPos, endPos)];
    thing.scale = real.length / drawn.length;
    thing.angle = real.angle - drawn.angle;
    const turn = (thing.angle * Math.PI) / 180;
    const [x, y] = [from.x * thing.scale, (from.y + HEAD_Y) * thing.scale];
    thing.setPosition(startPos.x - x * Math.cos(turn) + y * Math.sin(turn), startPos.y - x * Math.sin(turn) - y * Math.cos(turn));
  }
}
