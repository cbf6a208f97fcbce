import { afterEach, expect, it, vi } from 'vitest';
import { Skeleton } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { tiles } from '../../model/testing/redDragonTable';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import type { GameName } from '../testing/games';
import { openScene } from '../testing/openScene';

afterEach(() => vi.restoreAllMocks());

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

it.each<[GameName, title: string, counted: string[], message: string, fields: object]>([
  ['mjtdh', 'maima', [], 'pbtdh.TDHPaomaAck', { tiles: tiles('5t 2w 1w z') }],
  ['mjdz', 'zhongpai', ['牌'], 'pb.MjdzZhongFanAck', { tiles: tiles('5t 2w 1w z'), hit_tiles: tiles('5t 1w z') }],
])('%s shows which of the tiles hit, anew for who comes back, and then clears the table', (name, title, counted, message, fields) => {
  const { client, say, root } = openScene(name);
  client.run(1);
  const reveal = root.findChild('horseReveal')!;
  const isOpen = () => reveal.getChildByName('stage')!.active;
  const isTrusted = () => sdkconst.uiManager.getUIDataByName('trustView.prefab') !== null;
  say('pbbase.TrustAck', { seat: 0, trust: true });
  expect(isTrusted()).toBe(true);
  const played = vi.spyOn(Skeleton.prototype, 'setAnimation');
  vi.spyOn(Skeleton.prototype, 'getAttachment').mockImplementation((_slot, face) => face as never);
  const faces = vi.spyOn(Skeleton.prototype, 'setAttachment');
  const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect');

  say(message, { seat: 1, ...fields });
  expect(isTrusted()).toBe(false);
  client.run(2);
  expect([isOpen(), reveal.findChild('counter')!.active]).toEqual([true, true]);
  expect(played.mock.calls.map(([, animation]) => animation)).toEqual([
    title,
    ...['baozha_pai01', 'anpai', 'baozha_pai02', 'baozha_pai03'],
    ...['animation', '2ji_yanhua', '2ji_caidai'],
  ]);
  expect(faces.mock.calls.map(([, face]) => face)).toEqual(['mahjong_21', 'mahjong_02', 'mahjong_01', 'mahjong_65', ...counted]);
  expect(heard.mock.calls.map(([file]) => file)).toEqual(['fanpai.mp3', ...Array(3).fill('zhongma.mp3'), 'ma_1_3.mp3']);
  root.getComponent(MahjongCommonScene)!.playView.refreshView();
  const isOpenThen = [2, 2].map(seconds => {
    client.run(seconds);
    return isOpen();
  });
  client.tell('cproto.GameBeginAck');
  client.run(1);
  expect([...isOpenThen, isOpen()]).toEqual([true, false, false]);
});
