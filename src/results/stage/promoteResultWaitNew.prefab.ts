import { node } from '../../engine';
import { panel, picture, pictureButton, sprite, stretch, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { PromoteResultNewView } from './PromoteResultNewView';
import { roundBar } from './RoundBar';

export const tree = () =>
  screen([
    // touches pass: the table's own buttons stay within reach
    picture('shade', 'white.png', { size: [1280, 720], color: '#021512', opacity: 90, comps: [stretch()] }),
    panel('ground', { size: [960, 480], y: 6 }),
    text('matchName', '', { y: 206, fontSize: fontSize.body, color: palette.soft }),
    sprite('matchStatus', { file: 'promote_status_pending.png' }, { x: -250, y: 108 }),
    row('rank_layout', { x: 110, y: 124, gap: 14 }, [
      text('rankBefore', '第', { family: 'title', fontSize: fontSize.heading }),
      text('lbl_rank', '0', { family: 'title', fontSize: fontSize.hero, color: palette.gold }),
      text('rankAfter', '名', { family: 'title', fontSize: fontSize.heading }),
    ]),
    row('score', { x: 20, y: 66, gap: 6 }, [
      text('pointsBefore', '积分', { fontSize: fontSize.body, color: palette.soft }),
      text('points', '', { fontSize: fontSize.lead, bold: true }),
    ]),
    row('tables', { x: 210, y: 66, gap: 6 }, [
      text('tablesBefore', '还有', { fontSize: fontSize.body, color: palette.soft }),
      text('lbl_remain_tables', '0', { fontSize: fontSize.lead, bold: true }),
      text('tablesAfter', '桌在比赛', { fontSize: fontSize.body, color: palette.soft }),
    ]),
    pictureButton('rankicon', 'panel_pill.png', { size: [150, 56], x: 372, y: 108 }, [
      text('des', '看排名', { family: 'title', fontSize: fontSize.lead, color: palette.gold, y: 1 }),
    ]),
    text('barTitle', '各轮晋级人数', { y: 14, fontSize: fontSize.body, color: palette.soft }),
    node('bar', { y: -86 }, [roundBar()]),
    text('outlook', '', { size: [880, 40], shrink: true, y: -186, fontSize: fontSize.lead }),
  ]);

export default view('promoteResultWaitNew', PromoteResultNewView, tree);
