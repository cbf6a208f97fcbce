import { node } from '../../../engine';
import { pictureButton, stretch } from '../../../framework/ui/kit';
import { palette } from '../../../framework/ui/palette';
import { alive, view } from '../../../framework/ui/view';
import { checkBox } from '../../../framework/ui/widgets/toggles';
import { TingInfoLayer } from './TingInfoLayer';
import { TingView, tingViewTree } from './TingView';
import { TingViewSmall, tingViewSmallTree } from './TingViewSmall';

/** Above the lifted tiles of the own hand and their signs. */
const FOOT = -160;

export const tree = () => {
  const panel = alive(TingView, tingViewTree());
  panel.y = FOOT;
  const small = alive(TingViewSmall, tingViewSmallTree());
  // a long river ends left of it, and the offer to win stands right of it
  small.setPosition(388, -206);
  // between the button and the panel, below the left player's river
  const autoWin = checkBox('btn_auto_hu', '自动\n胡牌', { x: -331, y: -150, active: false });
  autoWin.getChildByName('des')!.color = palette.white;
  return node('tingInfoLayer', { size: [1280, 720], comps: [stretch()] }, [
    node('touchNode', { size: [1280, 720], active: false, comps: [stretch()] }),
    small,
    panel,
    // not left of the left player's hand, where a notch pushes the own seat
    pictureButton('tingBtn', 'action_ting.png', { scale: 0.72, x: -398, y: -160, active: false }),
    autoWin,
  ]);
};

export default view('tingInfoLayer', TingInfoLayer, tree);
