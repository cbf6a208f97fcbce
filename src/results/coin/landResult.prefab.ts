import { comp, node, SafeArea, Widget } from '../../engine';
import { button, panel, picture, pointingHand, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { clothGround, veil } from '../parts/cloth';
import { Appear } from '../parts/motion';
import { awardList } from './AwardCtrl';
import { handSummary } from './HandSummary';
import { LandResultWindow } from './LandResultWindow';

export const tree = () =>
  screen([
    clothGround(),
    veil(),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      node('middle', { y: 54 }, [
        handSummary(),
        node('rest', { y: 60 }, [
          picture('host', 'host.png', { scale: 0.72, y: 20 }),
          text('restText', '这一局打完了，再来一局吧', { y: -180, family: 'title', fontSize: fontSize.heading }),
        ]),
      ]),
      panel('awards', { size: [560, 176], comps: [comp(Widget, { left: 40, bottom: 22 })] }, [
        text('awardTitle', '', { size: [60, 80], wrap: true, family: 'title', fontSize: fontSize.lead, color: palette.gold }),
        awardList({ size: [10, 160] }),
      ]),
      node('btns', { size: [590, 100], comps: [comp(Widget, { right: 40, bottom: 40 })] }, [
        button('btn_exit', '返回选场', { kind: 'quiet', size: [220, 78], x: -170, comps: [comp(Appear, { seconds: 0.5 })] }),
        button(
          'btn_continue',
          '再来一局',
          { kind: 'red', size: [320, 96], fontSize: 42, x: 126, comps: [comp(Appear, { seconds: 1.5 })] },
          [
            panel('bubble', { size: [330, 52], y: 62, scale: 0.72, active: false }, [
              text('taskTitle', '新手任务', { x: -118, y: 36, color: palette.soft }),
              text('lbl_task', '', { size: [310, 44], shrink: true, fontSize: fontSize.body, color: palette.gold }),
            ]),
            pointingHand('finger', { x: 66, y: 12, scale: 0.5, active: false }),
          ],
        ),
      ]),
    ]),
  ]);

export default view('landResult', LandResultWindow, tree);
