import { comp, node } from '../../../engine';
import { Spine } from '../../../framework/spine/Spine';
import { picture, sprite, text } from '../../../framework/ui/kit';
import { palette } from '../../../framework/ui/palette';
import { scoreLabels } from './scoreLabelTree';
import { SIDES } from './seatPlaces';

/** Behind the name of a fan. */
export const BADGE = { scale: 0.68, width: 184 };

/** What every player won or lost in the hand, and with what. */
export const tree = () =>
  node('resultView', {}, [
    node('badges', {}, SIDES.map(side => node(`${side}`, { scale: BADGE.scale, active: false, comps: [comp(Spine)] })) as []),
    scoreLabels('labels'),
    node('winTypes', {}, SIDES.map(side => sprite(`${side}`, {}, { active: false })) as []),
    picture('streak', 'hu_tip_bg.png', { size: [104, 42], active: false }, [
      text('lblstreak', '', { family: 'title', fontSize: 22, y: 4, color: palette.goldInk }),
    ]),
  ]);
