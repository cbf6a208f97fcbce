import { comp, node, SafeArea, Widget } from '../../engine';
import { button, picture, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import { clothGround, veil } from '../parts/cloth';
import { TournametResultNewView } from './TournametResultNewView';

export const tree = () =>
  screen([
    clothGround(),
    veil(),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      picture('light', 'glow_soft.png', { size: [900, 900], x: -290, y: 70, color: '#ffe08a', opacity: 110 }),
      sprite('trophy', {}, { x: -290, y: 60, scale: 1.3 }),
      text('lbl_match', '', { x: 260, y: 296, fontSize: fontSize.lead, color: palette.soft }),
      row('rankspr', { x: 260, y: 206, gap: 16 }, [
        text('rankBefore', '第', { family: 'title', fontSize: fontSize.title }),
        text('lbl_rank', '', { family: 'title', fontSize: 110, color: palette.gold, outline: { color: '#7a2413', width: 8 } }),
        text('rankAfter', '名', { family: 'title', fontSize: fontSize.title }),
      ]),
      text('lbl_score', '', { x: 260, y: 122, fontSize: fontSize.lead, color: palette.soft }),
      row('award_layout', { x: 260, y: 4, gap: 16 }, []),
      text('encouragement', '这次没有拿到奖品，下次再来！', {
        x: 260,
        y: 20,
        family: 'title',
        fontSize: fontSize.heading,
        color: palette.soft,
      }),
      node('btns', { size: [560, 100], comps: [comp(Widget, { right: 100, bottom: 60 })] }, [
        button('btn_exit', '返回', { kind: 'quiet', size: [220, 84], x: -150 }),
        button('btn_share', '炫耀一下', { kind: 'gold', size: [280, 90], fontSize: 36, x: 120 }),
      ]),
    ]),
  ]);

export default view('tournamentResultNew', TournametResultNewView, tree);
