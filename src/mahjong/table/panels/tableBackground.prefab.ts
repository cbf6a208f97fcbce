import { comp, node, part, SafeArea, Sprite, Widget } from '../../../engine';
import { AdaptBgComp } from '../../../framework/components/AdaptBgComp';
import { Spine } from '../../../framework/spine/Spine';
import { picture, richText, sprite, text } from '../../../framework/ui/kit';
import { palette } from '../../../framework/ui/palette';
import { view } from '../../../framework/ui/view';
import { FaceMgr } from '../FaceMgr';
import { TableBackground } from './TableBackground';

/** Loaded with the table, so that this never opens without its cloth. */
const cloth = () => {
  const file = FaceMgr.Instance.composeSceneFace('play_bg_table.jpg');
  return part(Sprite, node('play_bg_table', { size: [1600, 720], comps: [comp(Sprite, { sizeMode: 'custom', file }), comp(AdaptBgComp)] }));
};

/** The cloth, what is printed on it, and how many tiles are left beside the clock. */
export const tree = () =>
  node('tableBackground', { size: [1280, 720], comps: [comp(Widget, { left: 0, right: 0, top: 0, bottom: 0 })] }, [
    cloth(),
    part(Spine, node('spine', { comps: [comp(Spine)] })),
    node('grayMask', { size: [1280, 720], comps: [comp(Widget, { left: 0, right: 0, top: 0, bottom: 0 })] }),
    node('safe', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      node('print', { size: [10, 10], anchor: [0, 1], comps: [comp(Widget, { left: 20, top: 16 })] }, [
        picture('info', 'table_panel.png', { size: [300, 36], anchor: [0, 0.5], x: -8, y: -10, active: false }, [
          richText('lb_game_desc', {}, { anchor: [0, 0.5], x: 12, color: palette.soft }),
        ]),
      ]),
    ]),
    node('remainTilesView', { x: -152, y: 62, active: false }, [
      // three covered tiles
      sprite('pile0', {}, { x: -11, y: -6, scale: 0.7 }),
      sprite('pile1', {}, { x: 11, y: -6, scale: 0.7 }),
      sprite('pile2', {}, { y: 6, scale: 0.7 }),
      text('remainNumber', '', { font: 'num_white.fnt', fontSize: 26, y: -36, color: palette.white }),
    ]),
  ]);

export default view('tableBackground', TableBackground, tree);
