import { expect, it, vi } from 'vitest';
import { Label } from '../../../engine';
import { EffectManager } from '../../effects/EffectManager';
import { KonType } from '../../model/def/TableNumbers';
import { tile, tiles } from '../../model/testing/redDragonTable';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import { ADD_HORSE } from '../horses/effects';
import { openScene } from '../testing/openScene';

it.each([
  ['0', []],
  ['1', ['x 0', 'x 0', 'x 0', 'x 0']],
])('seats count their hits, and show what a kong adds, only in a room that turns tiles over: %s', (rule, counts) => {
  const { client, say, root } = openScene('mjdz', 'fdtable');
  client.wait(1000);
  // the first hand is shown before the table knows its rules
  root.getComponent(MahjongCommonScene)!.playView.refreshView();
  say('pbmj.MJGameStartAck', { scores: [0, 0, 0, 0], property: `15,10${','.repeat(19)}${rule}` });
  const labels = root.getComponentsInChildren(Label).filter(({ node }) => node.name === 'lbl_horse_cnt');
  expect(labels.map(({ string }) => string)).toEqual(counts);
  const effects = vi.spyOn(EffectManager.prototype, 'playEffectBySide').mockClear();
  for (const [ack, what] of [
    ['pbmj.MJOpenDoorAck', { seat: 0, tiles: tiles('8b 11w 234t 567t 99b 3b 5b 6w') }],
    ['pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') }],
    ['pbmj.MJKonAck', { seat: 1, from: 0, tile: tile('8b'), kon_type: KonType.ZHI }],
    ['pbmj.MJDrawAck', { seat: 1, tile: -1 }],
  ] as const) {
    say(ack, what);
    client.run(5);
  }
  expect(effects.mock.calls.some(([id]) => id === ADD_HORSE)).toBe(counts.length > 0);
});
