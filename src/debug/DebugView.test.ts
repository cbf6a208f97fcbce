import { beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../test/support/client';
import { GameConfig } from '../framework/GameConfig';
import { mount } from '../framework/ui/testing/mount';
import { host } from '../host';
import { EffectManager } from '../mahjong/effects/EffectManager';
import { MahjongDef } from '../mahjong/model/def/MahjongDef';
import { DebugMgr, debugMgr } from './DebugMgr';
import type { DebugView } from './DebugView';
import debugView from './DebugView.prefab';

let client: ReturnType<typeof startClient>;
let panel: ReturnType<typeof mount<DebugView>>;

beforeEach(() => {
  client = startClient();
  debugMgr.setLastGameTabId('tdh');
  panel = mount(debugView);
});

function press(label: string): void {
  const { commands } = panel.parts;
  for (let i = 0, row; (row = commands.rowAt(i)); i++) {
    if (row._data.label === label) return void row.parts[row._data.isTool ? 'tool' : 'effect'].node.emit('click');
  }
  throw new Error(`there is no ${label}`);
}

it('plays an effect of the game chosen last at the chosen seat, and needs a table for it', () => {
  expect(new DebugMgr().getLastGameTabId()).toBe('tdh');
  press('四大金刚');
  expect(client.toasts).toEqual(['请先进入对局']);
  const playEffectBySide = vi.fn();
  vi.spyOn(EffectManager, 'getActive').mockReturnValue({ playEffectBySide } as unknown as EffectManager);
  press('座位:本家');
  press('四大金刚');
  const line = panel.parts.log.rowAt(debugMgr.logs.length - 1)!;
  expect(line.parts.words.string).toContain('播番型:四大金刚 id=8 座位:对家');
  client.wait(50);
  expect(playEffectBySide.mock.calls).toEqual([[8, MahjongDef.Side.SIDE_OPPOSITE, null, true]]);
});

it('shows and removes what lies under a key, and switches the log', () => {
  panel.parts.games.node.emit('choose', 'common');
  host.storage.set('seen', 'yes');
  panel.parts.editbox.string = 'seen';
  for (const tool of ['打印缓存', '清理缓存', '日志开关']) press(tool);
  expect([debugMgr.logs.slice(-3).map(line => line.split(' ')[1]), host.storage.get('seen'), GameConfig.OpenLog]).toEqual([
    ['yes', 'yes', '关闭日志'],
    null,
    false,
  ]);
  for (const tool of ['日志开关', '详细JSON']) press(tool);
  expect([GameConfig.OpenLog, GameConfig.OpenLogVerbose]).toEqual([true, true]);
  GameConfig.OpenLogVerbose = false;
});
