import { comp, node, SafeArea } from '../../engine';
import { dim, picture, pointingHand, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { HallArrangement } from '../HallArrangement';
import { COLUMN, GAMES_Y, LARGE_TILE, largeTile } from '../hallKit';
import { NewUserForceGuideView } from './NewUserForceGuideView';

/** Lies over the hall so that its tile covers the hall's own. */
export const tree = () => {
  const column = node('column', { size: COLUMN }, [
    node('GameNode', { x: LARGE_TILE.x, y: LARGE_TILE.y + GAMES_Y }, [
      largeTile(),
      picture('tip', 'toast_bg.png', { size: [330, 60], y: -200 }, [
        text('des', '点这里，开始第一局', { fontSize: fontSize.lead, bold: true, color: palette.gold }),
      ]),
      pointingHand('finger'),
    ]),
  ]);
  return screen([dim(), node('frame', { size: [1280, 720], comps: [comp(SafeArea), comp(HallArrangement, { column })] }, [column])]);
};

export default view('newUserForceGuideView', NewUserForceGuideView, tree);
