import { node } from '../../../engine';
import { picture, sprite, text } from '../../../framework/ui/kit';
import { palette } from '../../../framework/ui/palette';
import { scoreLabels } from './scoreLabelTree';
import { SIDES } from './seatPlaces';

/** What every player won or lost in the hand, and with what. */
export const tree = () =>
  node('resultView', {}, [
    scoreLabels('labels'),
    node('winTypes', {}, SIDES.map(side => sprite(`${side}`, {}, { active: false })) as []),
    picture('streak', 'hu_tip_bg.png', { size: [104, 42], active: false }, [
      text('lblstreak', '', { family: 'title', fontSize: 22, y: 4, color: palette.goldInk }),
    ]),
  ]);
