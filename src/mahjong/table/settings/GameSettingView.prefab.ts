import { node } from '../../../engine';
import { dim, picture, sheet, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { screen, view } from '../../../framework/ui/view';
import { tabs } from '../../../framework/ui/widgets/tabs';
import { switchButton } from '../../../framework/ui/widgets/toggles';
import { GameSetting } from './GameSetting';
import { chooser } from './SetChooser';

const ROW = 74;
const setting = <const N extends string>(name: N, index: number, caption: string) =>
  node(`row${index}`, { x: -216, y: 194 - index * ROW }, [
    text('caption', caption, { align: 'left', fontSize: fontSize.lead, color: palette.ink, x: -164 }),
    switchButton(name, { x: 128 }),
  ]);

export const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [940, 630], title: '设置' }, [
      setting('music', 0, '游戏音乐'),
      setting('effects', 1, '游戏音效'),
      setting('dialect', 2, '方言'),
      setting('maleVoice', 3, '男声'),
      setting('quiet', 4, '屏蔽互动'),
      setting('bigDiscard', 5, '放大出牌'),
      setting('doubleTap', 6, '双击出牌'),
      picture('line', 'white.png', { size: [2, 490], x: -20, y: -28, color: palette.ivoryDeep }),
      tabs('looks', { cloth: '牌桌', back: '牌背' }, { x: 218, y: 164, tabSize: [170, 56] }),
      chooser('sets', { x: 218, y: -48 }),
    ]),
  ]);

export default view('GameSettingView', GameSetting, tree);
