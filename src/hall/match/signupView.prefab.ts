import { node } from '../../engine';
import { button, dim, picture, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { countdown } from '../../framework/ui/widgets/countdown';
import { itemLine } from '../../framework/ui/widgets/itemLine';
import { column } from '../../framework/ui/widgets/line';
import { scroller } from '../../framework/ui/widgets/list';
import { tabs } from '../../framework/ui/widgets/tabs';
import { SignupView } from './SignupView';

const SHEET: [number, number] = [1120, 620];
const TEXT: [number, number] = [540, 370];
/** Middle of what stands at the left. */
const LEFT = -240;

/** One of the first three prizes. */
const award = <const N extends string, const L extends string>(name: N, place: string, label: L, y: number) =>
  picture(name, 'row_ivory.png', { size: [440, 96], y }, [
    picture('medal', 'btn_round_gold.png', { x: -174, scale: 0.86 }, [
      text('place', place, { family: 'title', fontSize: fontSize.heading, y: 3, color: palette.goldInk }),
    ]),
    itemLine(label, { x: -126, scale: 1.2, color: palette.goldInk }),
  ]);

export const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: SHEET, title: '' }, [
      tabs('tabs', { rule: '比赛规则', rewards: '全部奖励' }, { tabSize: [200, 58], x: LEFT, y: 184 }),
      picture('contentPanel', 'row_ivory.png', { size: [580, 410], x: LEFT, y: -57 }),
      scroller(
        'scrollView',
        TEXT,
        column('content', {}, [
          text('lbl_content', '', {
            x: -TEXT[0] / 2,
            size: [TEXT[0], 40],
            align: 'left',
            wrap: true,
            fontSize: 24,
            lineHeight: 38,
            color: palette.ink,
          }),
        ]),
        { x: LEFT, y: -57 },
      ),
      node('tray', { x: 310, y: 66 }, [
        award('award1', '1', 'lblaward1', 104),
        award('award2', '2', 'lblaward2', 0),
        award('award3', '3', 'lblaward3', -104),
      ]),
      countdown('lbl_match_time', {
        x: 310,
        y: -112,
        bold: true,
        fontSize: fontSize.lead,
        color: palette.redDeep,
        size: [460, 36],
        shrink: true,
      }),
      text('lbl_cond', '', { x: 310, y: -148, fontSize: fontSize.body, color: palette.inkSoft, size: [460, 30], shrink: true }),
      button('btn_signup', '报名参赛', { kind: 'red', size: [300, 84], fontSize: 36, x: 310, y: -222 }),
      button('btn_signout', '取消报名', { kind: 'quiet', size: [300, 84], fontSize: 36, x: 310, y: -222 }),
    ]),
  ]);

export default view('signupView', SignupView, tree);
