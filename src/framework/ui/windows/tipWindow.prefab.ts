import { button, dim, sheet, sheetTitle, text } from '../kit';
import { fontSize, palette } from '../palette';
import { screen, view } from '../view';
import { TipsWindow } from './TipsWindow';

const HEIGHT = 420;
const BUTTON_Y = -132;

export const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [700, HEIGHT], title: '' }, [
      sheetTitle('tishiTitle', '温馨提示', HEIGHT),
      text('tipsLabel', '', { size: [600, 40], y: 26, wrap: true, fontSize: fontSize.lead, lineHeight: 40, color: palette.ink }),
      button('cancelBtn', '取消', { kind: 'quiet', size: [240, 78], y: BUTTON_Y }, [
        text('label_time', '', { bold: true, fontSize: fontSize.lead, align: 'left', x: 17, y: 4 }),
      ]),
      button('okBtn', '确定', { kind: 'red', size: [240, 78], y: BUTTON_Y }),
      button('reloginBtn', '重新登录', { kind: 'red', size: [240, 78], y: BUTTON_Y }),
      button('qwBtn', '前往', { kind: 'red', size: [240, 78], y: BUTTON_Y }),
    ]),
  ]);

export default view('tipWindow', TipsWindow, tree);
