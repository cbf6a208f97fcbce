import { expect, it, vi } from 'vitest';
import { Label } from '../../../engine';
import { EffectManager } from '../../effects/EffectManager';
import { MahjongDef } from '../../model/def/MahjongDef';
import { tile } from '../../model/testing/redDragonTable';
import type { GameName } from '../testing/games';
import { openScene } from '../testing/openScene';
import { ADD_HORSE } from './effects';

it.each<[GameName, message: string, fields: object, times: string]>([
  ['mjtdh', 'pbtdh.TDHMacntAck', { ma_cnt: 1, cur_ma_cnt: 2 }, 'X'],
  ['mjdz', 'pb.MjdzZhongCntAck', { zhong_cnt: 1, cur_zhong_cnt: 2 }, 'x'],
])('%s counts at a seat what its kong adds, and shows it once', (name, message, fields, times) => {
  const { client, deal, say, root } = openScene(name);
  deal('8b 11w 234t 567t 99b 3b 5b 6w');
  client.run(1);
  const effects = vi.spyOn(EffectManager.prototype, 'playEffectBySide').mockClear();
  for (const [ack, what] of [
    ['pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') }],
    ['pbmj.MJKonAck', { seat: 1, from: 0, tile: tile('8b'), kon_type: 2 }],
    [message, { seat: 1, ...fields }],
    ['pbmj.MJDrawAck', { seat: 1, tile: -1 }],
  ] as const) {
    say(ack, what);
    client.run(3);
  }
  const badges = root.getComponentsInChildren(Label).filter(({ node }) => node.name === 'lbl_horse_cnt');
  expect(badges.map(({ string }) => string)).toEqual([0, 0, 2, 0].map(count => `${times} ${count}`));
  expect(effects.mock.calls.flatMap(([id, side]) => (id === ADD_HORSE ? [side] : []))).toEqual([MahjongDef.Side.SIDE_RIGHT]);
});
