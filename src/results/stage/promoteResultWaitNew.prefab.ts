import { node } from '../../engine';
import { panel, picture, pictureButton, sprite, stretch, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { host } from '../parts/host';
import { PromoteResultNewView } from './PromoteResultNewView';
import { roundBar } from './RoundBar';

/** Middle of what is told, beside the host. */
const X = 160;

export const tree = () =>
  screen([
    // touches pass: the table's own buttons stay within reach
    picture('shade', 'white.png', { size: [1280, 720], color: '#021512', opacity: 120, comps: [stretch()] }),
    panel('ground', { size: [1080, 470], y: 6 }),
    picture('light', 'glow_soft.png', { size: [430, 470], x: -360, y: 30, color: palette.gold, opacity: 150 }),
    picture('host', 'host.png', { x: -360, y: 36, scale: 0.74 }),
    host('comforter', 'loss', { x: -360, y: -130, scale: 0.94, active: false }),
    sprite('matchStatus', {}, { x: -360, y: -146 }),
    text('matchName', '', { x: X, y: 194, color: palette.soft }),
    pictureButton('rankicon', 'panel_pill.png', { size: [150, 56], x: 430, y: 186 }, [
      text('des', '看排名', { family: 'title', fontSize: fontSize.lead, color: palette.gold, y: 1 }),
    ]),
    row('rank_layout', { x: X, y: 126, gap: 14 }, [
      text('rankBefore', '第', { family: 'title', fontSize: fontSize.heading }),
      text('lbl_rank', '0', { family: 'title', fontSize: fontSize.hero, color: palette.gold }),
      text('rankAfter', '名', { family: 'title', fontSize: fontSize.heading }),
    ]),
    row('facts', { x: X, y: 62, gap: 40 }, [
      row('score', { gap: 6 }, [
        text('pointsBefore', '积分', { color: palette.soft }),
        text('points', '', { fontSize: fontSize.lead, bold: true }),
      ]),
      row('tables', { gap: 6 }, [
        text('tablesBefore', '还有', { color: palette.soft }),
        text('lbl_remain_tables', '0', { fontSize: fontSize.lead, bold: true }),
        text('tablesAfter', '桌在比赛', { color: palette.soft }),
      ]),
    ]),
    text('barTitle', '各轮晋级人数', { x: X, y: 10, color: palette.soft }),
    node('bar', { x: X, y: -78, scale: 0.78 }, [roundBar()]),
    text('outlook', '', { x: X, size: [690, 40], shrink: true, fontSize: fontSize.lead }),
  ]);

export default view('promoteResultWaitNew', PromoteResultNewView, tree);
