import { comp, node, SafeArea, Widget } from '../../../engine';
import { picture, text } from '../../../framework/ui/kit';
import { palette } from '../../../framework/ui/palette';
import { view } from '../../../framework/ui/view';
import { MahjongSystemView } from './MahjongSystemView';

/** The time of day, and the phone's battery where it is known. */
export const tree = () =>
  node('systeInfoLayer', { size: [1280, 720], comps: [comp(SafeArea)] }, [
    node('phone', { size: [90, 20], comps: [comp(Widget, { right: 84, top: 34 })] }, [
      text('lbl_system_time', '', { align: 'right', x: 42, color: palette.soft }),
      picture('img_battery_bg', 'battery_bg.png', { x: -34, scale: 0.8, active: false }, [
        picture('batteryBar', 'battery_bar.png', { x: -16, anchor: [0, 0.5], size: [26, 10] }),
      ]),
    ]),
  ]);

export default view('systeInfoLayer', MahjongSystemView, tree);
