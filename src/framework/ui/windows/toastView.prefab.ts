import { comp, node, prefab } from '../../../engine';
import { picture, text } from '../kit';
import { fontSize } from '../palette';
import { ToastView } from './ToastView';

export default prefab('toastView', () =>
  node('toastView', { comps: [comp(ToastView)] }, [
    picture('bg', 'toast_bg.png', { size: [400, 80] }, [text('tips', '', { fontSize: fontSize.lead })]),
  ]),
);
