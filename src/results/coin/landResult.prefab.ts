import { comp, node, SafeArea, Widget } from '../../engine';
import { button, panel, pointingHand, text } from '../../framework/ui/kit';
import { palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { clothGround, shade, veil } from '../parts/cloth';
import { Appear } from '../parts/motion';
import { awardStrip } from './AwardCtrl';
import { handSummary } from './HandSummary';
import { LandResultWindow } from './LandResultWindow';
import { exitButton } from './WaysOnWindow';

export const tree = () =>
  screen([
    clothGround(),
    veil(),
    shade(),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      // first, because texts are painted in this order, and a slow phone takes several frames for them
      node('btns', { size: [560, 100], comps: [comp(Widget, { right: 36, bottom: 30 })] }, [
        exitButton('返回选场', { size: [190, 76], fontSize: 28, x: -184, comps: [comp(Appear, { seconds: 0.5 })] }),
        button(
          'btn_continue',
          '再来一局',
          { kind: 'red', size: [344, 96], fontSize: 46, x: 108, comps: [comp(Appear, { seconds: 1.5 })] },
          [
            panel('bubble', { size: [344, 50], y: 64, scale: 0.75, active: false }, [
              text('lbl_task', '', { bold: true, color: palette.gold }),
            ]),
            pointingHand('finger', { x: 104, y: 4, scale: 0.5, active: false }),
          ],
        ),
      ]),
      handSummary(),
      awardStrip({ comps: [comp(Widget, { left: 28, bottom: 24 })] }),
    ]),
  ]);

export default view('landResult', LandResultWindow, tree);
