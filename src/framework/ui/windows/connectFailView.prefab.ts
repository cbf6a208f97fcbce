import { comp, node, prefab } from '../../../engine';
import { button, dim, sheet, text } from '../kit';
import { fontSize, palette } from '../palette';
import { ConnectFailView } from './ConnectFailView';

export default prefab('connectFailView', () =>
  node('connectFailView', { size: [1280, 720], comps: [comp(ConnectFailView)] }, [
    dim(),
    sheet('sheet', { size: [640, 380], title: '网络连接失败', close: false }, [
      text('tipsLabel', '', { size: [540, 40], y: 16, wrap: true, fontSize: fontSize.lead, lineHeight: 40, color: palette.ink }),
      button('okBtn', '重新连接', { kind: 'red', size: [260, 78], y: -112 }),
    ]),
  ]),
);
