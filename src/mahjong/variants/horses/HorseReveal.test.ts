import { expect, it, vi } from 'vitest';
import { Skeleton } from '../../../engine';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { tiles } from '../../model/testing/redDragonTable';
import type { GameName } from '../testing/games';
import { openScene } from '../testing/openScene';

it.each<[GameName, hits: number, message: string, fields: object, seconds: number]>([
  ['mjtdh', 0, 'pbtdh.TDHPaomaAck', { tiles: tiles('2w 3w 4w') }, 2.5],
  ['mjtdh', 4, 'pbtdh.TDHPaomaAck', { tiles: tiles('1w 1w 2w 5t z') }, 4.2],
  ['mjdz', 2, 'pb.MjdzZhongFanAck', { tiles: tiles('2w 2w 1w'), hit_tiles: tiles('2w 9b 8b') }, 3.2],
])('%s counts %i hits before the money moves', (name, hits, message, fields, seconds) => {
  const { client, say, root } = openScene(name);
  client.run(1);
  const counter = root.findChild('horseReveal')!.findChild('counter')!.getComponent(Skeleton)!;
  const counted = vi.spyOn(counter, 'setSkin');
  const paid = client.hear(Event.MJE_SCORE_CHANGE);

  say(message, { seat: 1, ...fields });
  client.sayAtTable('pbmj.MJScoreChangeAck', { scores: [-1, 3, -1, -1], pao_seat: -1 });
  client.run(seconds - 0.4);
  expect([counted.mock.calls, paid]).toEqual([hits ? [[String(hits)]] : [], []]);
  client.run(0.8);
  expect(paid).toHaveLength(1);
});
