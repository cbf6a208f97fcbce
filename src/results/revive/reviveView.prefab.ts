import { comp, Widget } from '../../engine';
import { button, dim, panel, picture, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { host } from '../parts/host';
import { ReviveView } from './ReviveView';

export const tree = () =>
  screen([
    dim(),
    sheet('contant', { size: [720, 440], title: '要复活继续比赛吗？', close: false }, [
      host('host', 'loss', { x: -250, y: -44, scale: 0.5 }),
      text('offer', '本场出局了，复活后可以接着比赛', { x: 60, y: 46, fontSize: fontSize.lead, color: palette.ink }),
      row('rankLayout', { x: 60, y: 96, gap: 30 }, [
        text('rankLabel', '', { fontSize: fontSize.heading, family: 'title', color: palette.goldInk }),
        text('scoreLabel', '', { fontSize: fontSize.lead, color: palette.ink }),
      ]),
      text('timeLabel', '', { x: 60, y: 4, fontSize: fontSize.body, color: palette.inkSoft }),
      button('cancelBtn', '放弃', { kind: 'quiet', size: [220, 78], x: -150, y: -98 }, [
        text('curRankLabel', '', { y: -52, fontSize: fontSize.body, color: palette.inkSoft }),
      ]),
      button('reviveBtn', '复活', { kind: 'red', size: [260, 84], x: 130, y: -98 }, [
        row('goldLayout', { y: -52, gap: 4, active: false }, [
          picture('coin', 'icon_coin.png', { scale: 0.5 }),
          text('goldLabel', '', { fontSize: fontSize.body, color: palette.ink }),
        ]),
        panel('bubble', { size: [200, 44], y: 62, active: false }, [text('bubbleText', '', { fontSize: fontSize.body })]),
      ]),
      button('videoBtn', '看视频复活', { kind: 'jade', size: [260, 84], x: 130, y: -98, active: false }),
    ]),
    picture('adMask', 'white.png', {
      size: [1280, 720],
      color: palette.black,
      active: false,
      comps: [comp(Widget, { left: 0, right: 0, top: 0, bottom: 0 })],
    }),
  ]);

export default view('reviveView', ReviveView, tree);
