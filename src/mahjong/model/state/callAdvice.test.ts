import { describe, expect, it } from 'vitest';
import { tile } from '../../../../server/testing/tiles';
import { GameType } from '../../../services/def/GameDef';
import { BloodBattleData } from '../../variants/cdxz/BloodBattleData';
import { DZData } from '../../variants/dz/DZData';
import { HarbinData } from '../../variants/haeb/HarbinData';
import { HorsesData } from '../../variants/horses/HorsesData';
import { MahjongHZXLData } from '../../variants/hzxl/model/MahjongHZXLData';
import { MahjongDef } from '../def/MahjongDef';
import { BloodFlowData } from './BloodFlowData';
import { type CallTable, MyCallData, parseCallData } from './MyCallData';

const { TING_SIGN_TYPE_NONE: NONE, TING_SIGN_TYPE_NORMAL: PLAIN, TING_SIGN_TYPE_SUGGEST: BEST } = MahjongDef.TING_SIGN;
const { TING_SIGN_TYPE_MAX_NUM: MOST, TING_SIGN_TYPE_MAX_FAN: DEAREST } = MahjongDef.TING_SIGN;

/** Discard to its winning tiles, each with its fan. */
type Waits = Record<string, Record<string, number>>;

const wire = (waits: Waits) =>
  Object.fromEntries(
    Object.entries(waits).map(([discard, wins]) => {
      const call_tiles = Object.fromEntries(Object.entries(wins).map(([win, multi]) => [tile(win), { multi, hu_types: [] }]));
      return [tile(discard), { call_tiles }];
    }),
  );

interface Scene {
  /** Copies left of a tile, 4 unless named. */
  left?: Record<string, number>;
  held?: Record<string, number>;
  wonOn?: string[];
  missingSuit?: number;
}

function table({ left = {}, held = {}, wonOn = [], missingSuit = -1 }: Scene): CallTable {
  const byId = (counts: Record<string, number>) => Object.fromEntries(Object.entries(counts).map(([name, count]) => [tile(name), count]));
  const [copiesLeft, copiesHeld] = [byId(left), byId(held)];
  return {
    getRemainTileNum: id => copiesLeft[id] ?? 4,
    getSelfPlayerInfo: () => ({ getCurTilesIdCount: () => copiesHeld, getFixMissingColor: () => missingSuit }),
    getOthersWinTiles: () => new Set(wonOn.map(tile)),
  };
}

function advise(data: MyCallData, waits: Waits, scene: Scene) {
  data.setCallTilesAndHuResult(parseCallData(wire(waits)));
  data.checkRecommendCallTile(table(scene));
  return { best: data.getRecommendCallTildId(), signs: Object.keys(waits).map(discard => data.getCallSignTypes().get(tile(discard))) };
}

describe('games with wild dragons', () => {
  it.each<[string, Waits, Scene, string, number[]]>([
    ['more tiles against dearer ones', { '1w': { '5w': 1, '6w': 1 }, '2w': { '5t': 8 } }, {}, '2w', [MOST, BEST]],
    ['best in both', { '1w': { '5w': 2, '6w': 2 }, '2w': { '5t': 1 } }, {}, '1w', [BEST, PLAIN]],
    ['equals, one that somebody won on', { '1w': { '5w': 1 }, '2w': { '5t': 1 } }, { wonOn: ['1w'] }, '2w', [PLAIN, BEST]],
    ['equals, one held three times', { '1w': { '5w': 1 }, '2w': { '5t': 1 } }, { held: { '1w': 3, '2w': 1 } }, '2w', [PLAIN, BEST]],
    ['equals', { '1w': { '5w': 1 }, '2w': { '5t': 1 } }, {}, '1w', [BEST, PLAIN]],
    ['nothing left to win on', { '1w': { '5w': 1 }, '2w': { '5t': 1 } }, { left: { '5w': 0, '5t': 0 } }, '1w', [BEST, PLAIN]],
    ['the wild tile beside another', { '2b': { '5w': 1 }, z: { '5w': 9 } }, {}, '2b', [BEST, NONE]],
    ['the wild tile alone', { z: { '5w': 1 } }, {}, 'z', [PLAIN]],
    ['one of the missing suit', { '2b': { '5w': 1 } }, { missingSuit: 2 }, '2b', [NONE]],
    ['a cap that makes fans equal', { '1w': { '5w': 16 }, '2w': { '5t': 8 } }, { left: { '5w': 3 } }, '2w', [PLAIN, BEST]],
    ['three ways', { '1w': { '5w': 1, '6w': 1 }, '2w': { '5t': 8 }, '3w': { '6t': 8 } }, {}, '2w', [MOST, BEST, DEAREST]],
  ])('%s', (_case, waits, scene, best, signs) => {
    const tables = [new MahjongHZXLData(1, GameType.MJHZXL), new HorsesData(1, GameType.MJTDH), new DZData(1, GameType.MJDZ)];
    const advice = tables.map(own => {
      const data = own.newMyCallData();
      data.setFanCapNum(8);
      return advise(data, waits, scene);
    });
    expect(advice).toEqual(tables.map(() => ({ best: tile(best), signs })));
  });
});

it.each<[string, Waits, Scene, string]>([
  ['the higher expected fan', { '1w': { '5w': 1, '6w': 1 }, '2w': { '5t': 4 } }, {}, '2w'],
  ['more kinds', { '1w': { '5w': 2 }, '2w': { '5t': 1, '6t': 1 } }, {}, '2w'],
  ['more tiles', { '1w': { '5w': 2 }, '2w': { '5t': 1 } }, { left: { '5w': 2 } }, '2w'],
  ['more copies on the table', { '1w': { '5w': 1 }, '2w': { '5t': 1 } }, { left: { '1w': 3, '2w': 1 }, held: { '1w': 1, '2w': 1 } }, '2w'],
  ['fewer copies in the hand', { '1w': { '5w': 1 }, '2w': { '5t': 1 } }, { left: { '1w': 2, '2w': 3 }, held: { '1w': 2, '2w': 1 } }, '2w'],
  ['an end before the middle', { '5w': { '6w': 1 }, '9t': { '6t': 1 } }, {}, '9t'],
])('blood-battle and Harbin advise %s', (_case, waits, scene, best) => {
  const signs = Object.keys(waits).map(discard => (discard === best ? BEST : PLAIN));
  const tables = [new BloodBattleData(1, GameType.MJXZ), new HarbinData(1, GameType.MJHAEB)];
  const advice = tables.map(own => advise(own.newMyCallData(), waits, scene));
  expect(advice).toEqual(tables.map(() => ({ best: tile(best), signs })));
});

it.each([
  ['blood-flow', BloodFlowData, GameType.MJXL],
  ['blood-battle', BloodBattleData, GameType.MJXZ],
])('%s: who waits for every tile of two suits waits for anything', (_case, Data, type) => {
  const data = new Data(1, type).newMyCallData();
  const kinds = [...'123456789'].flatMap(rank => [`${rank}t`, `${rank}b`]);
  const isAny = [kinds.slice(1), kinds].map(wins => {
    data.setCallTilesAndHuResult(parseCallData(wire({ '1w': Object.fromEntries(wins.map(win => [win, 1])) })));
    return data.IsQuanHuTileID(tile('1w'));
  });
  expect(isAny).toEqual([false, true]);
});

it('reads what the server sends, and keeps a choice that still stands', () => {
  const data = new MyCallData();
  const wins = parseCallData({
    '49': { call_tiles: { '1': { multi: 1, hu_types: [] } } },
    '33': { call_tiles: { '17': { multi: 2, hu_types: [22] }, '1': { multi: 2, hu_types: [] }, x: { multi: 1, hu_types: [] } } },
    '65': { call_tiles: { '1': { multi: NaN, hu_types: [] } } },
    x: { call_tiles: { '1': { multi: 1, hu_types: [] } } },
  });
  data.updateCallHuResult(wins);
  expect([data.getCanCallTiles(), data.getMyCallTileId()]).toEqual([[33, 49], 33]);
  expect(data.getMyHuTiles()!.map(win => win.huId)).toEqual([1, 17]);
  data.setMyCallTileId(49);
  data.updateCallHuResult(wins);
  expect(data.getMyCallTileId()).toBe(49);
  data.updateCallInfo(1);
  expect([data.getCanCallTiles(), data.getMyHuTiles()]).toEqual([[], undefined]);
});
