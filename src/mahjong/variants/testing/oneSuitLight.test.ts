import { expect, it, vi } from 'vitest';
import { EffectManager } from '../../effects/EffectManager';
import { tile } from '../../model/testing/redDragonTable';
import { openScene } from './openScene';

it.each(['mjhzxl', 'mjxl', 'mjsc', 'mjtdh', 'mjdz'] as const)('%s lights each hand that waits with tiles of one suit, once', name => {
  const { client, deal, say } = openScene(name);
  const light = vi.spyOn(EffectManager.prototype, 'playQysEffect').mockClear();
  const call_tiles = { [tile('8w')]: { multi: 4, hu_types: [] } };
  for (const hand of [1, 2]) {
    deal('8b 111234567w 8899w');
    client.run(2);
    say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: { call_tiles } } });
    for (const thrown of ['8b', '9b']) {
      say('pbmj.MJDiscardAck', { seat: 0, tile: tile(thrown) });
      client.run(1);
      say('pbmj.MJDrawAck', { seat: 0, tile: tile('9b'), call_data: { [tile('9b')]: { call_tiles } } });
      client.run(1);
    }
    expect(light).toHaveBeenCalledTimes(hand);
  }
});

it('leaves a hand dark that has a triplet of another suit on the table', () => {
  const { client, deal, say, table } = openScene('mjhzxl');
  deal('8b 123456789w 11w 55t');
  client.run(2);
  const light = vi.spyOn(EffectManager.prototype, 'playQysEffect').mockClear();
  const call_data = { [tile('1w')]: { call_tiles: { [tile('1w')]: { multi: 1, hu_types: [] } } } };
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('5t') });
  say('pbmj.MJPonAck', { seat: 0, from: 1, tile: tile('5t'), call_data });
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('1w') });
  client.run(1);
  expect([table.isSelfTing(), light.mock.calls.length]).toEqual([true, 0]);
});
