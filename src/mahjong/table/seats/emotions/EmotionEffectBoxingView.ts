import { MahjongDef } from '../../../model/def/MahjongDef';
import { EmotionEffectView, type EmotionEntry, type EmotionFlight } from './EmotionEffectView';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;

/** The glove's animation by the sides that it comes from and goes to. */
const SWINGS: Readonly<Record<number, Readonly<Record<number, string | undefined>> | undefined>> = {
  [SIDE_BOTTOM]: { [SIDE_LEFT]: 'a02', [SIDE_OPPOSITE]: 'a01', [SIDE_RIGHT]: 'a00' },
  [SIDE_RIGHT]: { [SIDE_LEFT]: 'b01', [SIDE_OPPOSITE]: 'b00', [SIDE_BOTTOM]: 'b02' },
  [SIDE_OPPOSITE]: { [SIDE_LEFT]: 'c00', [SIDE_RIGHT]: 'c02', [SIDE_BOTTOM]: 'c01' },
  [SIDE_LEFT]: { [SIDE_OPPOSITE]: 'd02', [SIDE_RIGHT]: 'd01', [SIDE_BOTTOM]: 'd00' },
};

export class EmotionEffectBoxingView extends EmotionEffectView {
  protected override entriesFor({ fromSide, toSide }: EmotionFlight): readonly EmotionEntry[] {
    const [swing, ...rest] = this.entries;
    return [{ ...swing, animName: SWINGS[fromSide]?.[toSide] ?? swing.animName }, ...rest];
  }
}
