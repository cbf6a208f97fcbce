import { expect, test } from 'vitest';
import { WinMode } from '../../../src/mahjong/model/def/TableNumbers';
import { melds, type MeldText, tile, tiles } from '../../testing/tiles';
import { judge, type SichuanSettings, winsOf, type WonTile } from './fans';
import { bloodBattleSettings, bloodFlowSettings } from './settings';

const COIN_ROOM_FLOW = bloodFlowSettings({});
const COIN_ROOM_BATTLE = bloodBattleSettings({ liangmen: 0 });
const EVERYTHING = { jiangdui19: 1, mqzz: 1, yitiaolong: 1, jiaxw: 1, kabianz: 1, juezhang: 1, tiandihu: 1, maxmulti: 0 };
const ALL = bloodBattleSettings(EVERYTHING);

interface Example extends MeldText, Partial<Omit<WonTile, 'tile'>> {
  /** Standing tiles before the win. */
  hand: string;
  win: string;
  in?: SichuanSettings;
  /** Ids in the order of the wire. */
  types: string;
  multi: number;
  gen?: number;
}

const drawn = { mode: WinMode.SELF_DRAWN, selfDrawn: true };

// prettier-ignore
const EXAMPLES: Example[] = [
  // as it is played in the coin rooms
  { hand: '123w 456w 678b 999b 5w', win: '5w', in: COIN_ROOM_FLOW, types: '20 104 1', multi: 2 },
  { hand: '123w 456w 678b 999b 5w', win: '5w', in: COIN_ROOM_BATTLE, types: '20 1', multi: 1 },
  { hand: '999t 8t', pengs: '2t 4t 6t', win: '8t', in: COIN_ROOM_FLOW, types: '26 1', multi: 8 },
  { hand: '1111t 33t 55t 66t 88t 9t', win: '9t', in: COIN_ROOM_FLOW, types: '29 1', multi: 16 },
  { hand: '1111t 33t 55t 66t 88t 9t', win: '9t', types: '29 1', multi: 32 },
  { hand: '234t 678t 345b 3b', concealedKongs: '5w', win: '3b', in: COIN_ROOM_BATTLE, ...drawn, types: '20 2', multi: 4, gen: 1 },
  // patterns
  { hand: '123w 45w 99t', pengs: '8t 7w', win: '6w', types: '20 1', multi: 1 },
  { hand: '111w 55w 99t', pengs: '8t 2w', win: '9t', types: '21 1', multi: 2 },
  { hand: '9t', pengs: '8t 2w 4w 5w', win: '9t', types: '25 1', multi: 4 },
  { hand: '9t', pengs: '8t 2t 4t 5t', win: '9t', types: '28 1', multi: 16 },
  { hand: '1133557799w 22t 4t', win: '4t', types: '22 1', multi: 4 },
  { hand: '1111w 557799w 22t 4t', win: '4t', types: '24 1', multi: 8 },
  // of two fours the dragon has one
  { hand: '1111w 5555w 99w 22t 4t', win: '4t', types: '24 1', multi: 16, gen: 1 },
  { hand: '1133557799w 22w 4w', win: '4w', types: '27 1', multi: 16 },
  { hand: '123w 45w 99w', pengs: '8w 7w', win: '6w', types: '23 1', multi: 4 },
  { hand: '222w 555w 8t', pengs: '8w 2t', win: '8t', types: '107 1', multi: 8 },
  { hand: '8t', pengs: '8w 2t 2w 5w', win: '8t', types: '107 1', multi: 8 },
  { hand: '123w 123w 78t 11t', pengs: '9w', win: '9t', types: '106 1', multi: 8 },
  { hand: '123w 123w 123w 78w 99w', win: '9w', types: '106 23 104 1', multi: 64 },
  // pairs that are runs as well count as what is dearer
  { hand: '2233445566w 77w 8w', win: '8w', types: '27 105 1', multi: 32 },
  { hand: '112233w 1111t 22t 3t', win: '3t', in: bloodFlowSettings({ yaojiu: 1, menqing: 0 }), types: '106 1', multi: 16, gen: 1 },
  // extras
  { hand: '123w 45w 99t 888t 222t', win: '6w', types: '20 104 1', multi: 2 },
  { hand: '123w 45w 99t 222t', concealedKongs: '8t', win: '6w', types: '20 104 1', multi: 4, gen: 1 },
  { hand: '234w 56w 88t', pengs: '6t 2t', win: '7w', types: '20 105 1', multi: 2 },
  { hand: '123w 456w 78w 55t', pengs: '9t', win: '9w', types: '20 103 1', multi: 4 },
  { hand: '123w 46w 99t', pengs: '8t 2t', win: '5w', types: '20 100 1', multi: 2 },
  { hand: '123w 46w 99t', pengs: '8t 2t', win: '5w', in: bloodBattleSettings({ ...EVERYTHING, jiaxw: 0 }), types: '20 102 1', multi: 2 },
  { hand: '123w 57w 99t', pengs: '8t 2t', win: '6w', types: '20 102 1', multi: 2 },
  { hand: '123w 12t 99t', pengs: '8t 6w', win: '3t', types: '20 108 1', multi: 2 },
  { hand: '123w 89t 11t', pengs: '5t 6w', win: '7t', types: '20 108 1', multi: 2 },
  { hand: '123w 45w 99t', pengs: '8t 2t', win: '6w', lastCopy: true, types: '20 101 1', multi: 2 },
  // the middle among several waits
  { hand: '12345w 99t', pengs: '8t 2t', win: '3w', types: '20 1', multi: 1 },
  // how it was won
  { hand: '123w 45w 99t', pengs: '8t 2t', win: '6w', ...drawn, in: COIN_ROOM_FLOW, types: '20 2', multi: 1 },
  { hand: '123w 45w 99t', pengs: '8t 2t', win: '6w', ...drawn, in: bloodFlowSettings({ zimox2: 1 }), types: '20 2', multi: 2 },
  { hand: '1133557799w 22w 4w', win: '4w', ...drawn, in: bloodBattleSettings({ zimojd: 1, maxmulti: 8 }), types: '27 2', multi: 9 },
  { hand: '123w 45w 99t', pengs: '8t 2t', win: '6w', mode: WinMode.AFTER_KONG, selfDrawn: true, types: '20 3', multi: 4 },
  { hand: '123w 45w 99t', pengs: '8t 2t', win: '6w', mode: WinMode.AFTER_KONG, selfDrawn: true, paidByGiver: true, types: '20 3', multi: 2 },
  { hand: '123w 45w 99t', pengs: '8t 2t', win: '6w', mode: WinMode.DISCARD_AFTER_KONG, types: '20 4', multi: 2 },
  { hand: '123w 45w 99t', pengs: '8t 2t', win: '6w', mode: WinMode.ROBBED_KONG, types: '20 5', multi: 2 },
  { hand: '123w 45w 99t', pengs: '8t 2t', win: '6w', mode: WinMode.LAST_DRAW, selfDrawn: true, types: '20 6', multi: 4 },
  { hand: '123w 45w 99t', pengs: '8t 2t', win: '6w', mode: WinMode.LAST_DISCARD, types: '20 7', multi: 2 },
  { hand: '123w 45w 99t', pengs: '8t 2t', win: '6w', mode: WinMode.LAST_DISCARD, in: bloodBattleSettings({ haidi: 0 }), types: '20 1', multi: 1 },
  { hand: '123w 45w 99t 888t 222t', win: '6w', mode: WinMode.HEAVENLY, selfDrawn: true, types: '20 104 8', multi: 32 },
  { hand: '123w 45w 99t 888t 222t', win: '6w', mode: WinMode.EARTHLY, types: '20 104 9', multi: 32 },
  { hand: '123w 45w 99t 888t 222t', win: '6w', mode: WinMode.HEAVENLY, selfDrawn: true, in: COIN_ROOM_FLOW, types: '20 104 2', multi: 2 },
  { hand: '123w 45w 99t 888t 222t', win: '6w', mode: WinMode.EARTHLY, in: COIN_ROOM_FLOW, types: '20 104 1', multi: 2 },
];

const holding = ({ hand, ...made }: MeldText & { hand: string }) => ({ standing: tiles(hand), melds: melds(made), missingSuit: -1 });

test.each(EXAMPLES)('$hand + $win: $types', ({ win, types, multi, gen = 0, in: settings = ALL, ...example }) => {
  const { mode = WinMode.DISCARD, selfDrawn = false, lastCopy = false, paidByGiver } = example;
  const judged = judge(holding(example), { tile: tile(win), mode, selfDrawn, lastCopy, paidByGiver }, settings);
  expect({ ...judged, types: judged?.types.join(' ') }).toMatchObject({ types, multi, gen });
});

test('a hand that waits names what each tile is worth when it is thrown', () => {
  const shownOf = (id: number) => (id === tile('6w') ? 3 : 0);
  const hand = holding({ hand: '123w 45w 99t', pengs: '8t 2t' });
  expect(winsOf(hand, shownOf, ALL)).toEqual({
    [tile('3w')]: { multi: 1, hu_types: [20] },
    [tile('6w')]: { multi: 2, hu_types: [20, 101] },
  });
  expect(winsOf({ ...hand, missingSuit: 1 }, shownOf, ALL)).toBeUndefined();
});
