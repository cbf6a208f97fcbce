import type { Sample } from '../../../../framework/ui/Sample';
import { MahjongDef } from '../../../model/def/MahjongDef';
import { HEAD_Y, SEAT_PLACES } from '../seatPlaces';
import { EmotionEffectView } from './EmotionEffectView';

const { SIDE_BOTTOM, SIDE_OPPOSITE } = MahjongDef.Side;
const headOf = (side: number) => ({ x: SEAT_PLACES[side].x, y: SEAT_PLACES[side].y + HEAD_Y });

/** An emotion on its way from the player to the one opposite. */
export default {
  play: view =>
    view.getComponent(EmotionEffectView)!.playEmotion({
      fromSide: SIDE_BOTTOM,
      toSide: SIDE_OPPOSITE,
      startPos: headOf(SIDE_BOTTOM),
      endPos: headOf(SIDE_OPPOSITE),
    }),
} satisfies Sample;
