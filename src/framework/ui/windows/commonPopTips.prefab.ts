import { comp, node, prefab } from '../../../engine';
import { dim, panel, text } from '../kit';
import { CommonPopTips } from './CommonPopTips';

export default prefab('commonPopTips', () =>
  node('commonPopTips', { size: [1280, 720], comps: [comp(CommonPopTips)] }, [
    dim('mask', 1),
    panel('bubble', { size: [360, 80] }, [text('tips', '')]),
  ]),
);
