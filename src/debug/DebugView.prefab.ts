import { dim, input, panel, sheet, text } from '../framework/ui/kit';
import { fontSize } from '../framework/ui/palette';
import { screen, view } from '../framework/ui/view';
import { list } from '../framework/ui/widgets/list';
import { tabs } from '../framework/ui/widgets/tabs';
import { type DebugGameTab, DebugGameTabs } from './DebugGameTabs';
import { DebugView } from './DebugView';
import { command, line } from './rows';

type TabId = keyof typeof DebugGameTabs;
const captions = Object.fromEntries(Object.entries<DebugGameTab>(DebugGameTabs).map(([id, { label }]) => [id, label])) as Record<
  TabId,
  string
>;

export const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [1160, 660], title: '测试面板' }, [
      tabs('games', captions, { isColumn: true, tabSize: [130, 62], x: -494, y: -36 }),
      list('commands', { size: [590, 540], x: -120, y: -42, gap: 8, padding: 4, row: command }),
      panel('logPanel', { size: [368, 456], x: 378, y: -2 }, [
        list('log', { size: [344, 436], gap: 2, lanes: 1, row: line }),
        text('noLog', '还没有日志', { fontSize: fontSize.body }),
      ]),
      input('editbox', '缓存的键名', { size: [368, 64], x: 378, y: -276, maxLength: 80 }),
    ]),
  ]);

export default view('DebugView', DebugView, tree);
