import { expect, it, vi } from 'vitest';
import { Label, Sprite } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { EffectManager } from '../../effects/EffectManager';
import { MahjongDef } from '../../model/def/MahjongDef';
import { tile } from '../../model/testing/redDragonTable';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import type { GameName } from '../testing/games';
import { openScene } from '../testing/openScene';
import { ADD_HORSE } from './effects';
import { HORSE_TILE } from './horseTiles';

it.each<[GameName, message: string, fields: object, badge: string, times: string]>([
  ['mjtdh', 'pbtdh.TDHMacntAck', { ma_cnt: 1, cur_ma_cnt: 2 }, 'horse_count.png', 'X'],
  ['mjdz', 'pb.MjdzZhongCntAck', { zhong_cnt: 1, cur_zhong_cnt: 2 }, 'zhong_count.png', 'x'],
])('%s counts at a seat what its kong adds, and shows it once', (name, message, fields, badge, times) => {
  const { client, deal, say, root } = openScene(name, 'fdtable');
  deal('8b 11w 234t 567t 99b 3b 5b 6w');
  client.run(1);
  const effects = vi.spyOn(EffectManager.prototype, 'playEffectBySide').mockClear();
  for (const [ack, what] of [
    ['pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') }],
    ['pbmj.MJKonAck', { seat: 1, from: 0, tile: tile('8b'), kon_type: 2 }],
    [message, { seat: 1, ...fields }],
    ['pbmj.MJDrawAck', { seat: 1, tile: -1 }],
    ['pbmj.MJDiscardAck', { seat: 1, tile: tile('9b') }],
    ['pbmj.MJDrawAck', { seat: 1, tile: -1 }],
  ] as const) {
    say(ack, what);
    client.run(3);
  }
  const counts = () => root.getComponentsInChildren(Label).flatMap(({ node, string }) => (node.name === 'lbl_horse_cnt' ? [string] : []));
  const shown = (...numbers: number[]) => numbers.map(count => `${times} ${count}`);
  expect(counts()).toEqual(shown(0, 0, 2, 0));
  expect(root.findChild('horseCount')!.getComponent(Sprite)!.file).toBe(badge);
  expect(effects.mock.calls.flatMap(([id, side]) => (id === ADD_HORSE ? [side] : []))).toEqual([MahjongDef.Side.SIDE_RIGHT]);
  expect(EffectManager.getActive()!.resolveEffectConfig(ADD_HORSE)).not.toBeNull();
  client.tell('cproto.GameBeginAck');
  deal('8b 11w 234t 567t 99b 3b 5b 6w');
  client.run(2);
  expect(counts()).toEqual(shown(0, 0, 0, 0));
});

it('mjdz shows at a triplet that it turns over one more tile, where the server says so', () => {
  const { client, deal, say } = openScene('mjdz');
  deal('8b 11w 234t 567t 99b 3b 5b 6w');
  client.run(1);
  const effects = vi.spyOn(EffectManager.prototype, 'playEffectBySide').mockClear();
  for (const [thrown, jiama] of [
    ['8b', false],
    ['9b', true],
  ] as const) {
    say('pbmj.MJDiscardAck', { seat: 0, tile: tile(thrown) });
    client.run(1);
    say('pbtdh.TDHPonAck', { seat: 1, from: 0, tile: tile(thrown), jiama });
    client.run(3);
  }
  expect(effects.mock.calls.filter(([id]) => id === ADD_HORSE)).toHaveLength(1);
});

it('mjtdh lets a drawn horse leap out of the hand before the next tile comes', () => {
  const { client, deal, say, hand, root } = openScene('mjtdh');
  deal('8b 11w 234t 567t 99b 3b 5b 6w');
  client.run(1);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  client.run(1);
  const effects = vi.spyOn(EffectManager.prototype, 'playEffectBySide').mockClear();
  const heard = vi.spyOn(sdkconst.audioMgr, 'playEffect');
  say('pbmj.MJDrawAck', { seat: 0, tile: HORSE_TILE });
  const [drawn] = root.getComponent(MahjongCommonScene)!.playView.mahjongBoard_.own.tileViewList_;
  expect(drawn.node.getChildByName('tileTexture')!.getComponent(Sprite)!.file).toBe('mahjong_129.png');
  client.run(1);
  say('pbtdh.TDHBumaAck', { seat: 0 });
  say('pbtdh.TDHMacntAck', { seat: 0, ma_cnt: 1, cur_ma_cnt: 1 });
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('9w') });
  const before = hand().length;
  client.run(4);
  expect([before, hand().length]).toEqual([13, 14]);
  expect(effects.mock.calls.map(([id, side]) => [id, side])).toEqual([[ADD_HORSE, MahjongDef.Side.SIDE_BOTTOM]]);
  expect(heard).toHaveBeenCalledWith('add_horse.mp3');
});
