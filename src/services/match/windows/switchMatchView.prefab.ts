import { comp, node, prefab } from '../../../engine';
import { button, dim, sheet, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { SwitchMatchView } from './SwitchMatchView';

export default prefab('switchMatchView', () =>
  node('switchMatchView', { size: [1280, 720], comps: [comp(SwitchMatchView)] }, [
    dim(),
    sheet('sheet', { size: [700, 400], title: '比赛开始', close: false }, [
      text('tips', '', { size: [600, 40], y: 20, wrap: true, fontSize: fontSize.lead, lineHeight: 40, color: palette.ink }),
      button('stayBtn', '留在这桌', { kind: 'quiet', size: [240, 78], x: -155, y: -122 }),
      button('goBtn', '前往比赛', { kind: 'red', size: [240, 78], x: 155, y: -122 }),
    ]),
  ]),
);
