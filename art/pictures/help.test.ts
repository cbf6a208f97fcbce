import { expect, it } from 'vitest';
import { rulesFor } from '../../server/rules/games';
import { judge } from '../../server/rules/haeb/ways';
import type { Meld } from '../../server/rules/values';
import { HandState } from '../../server/table/HandState';
import { Seat } from '../../server/table/Seat';
import { tileId, tileSuit } from '../../src/mahjong/model/def/MahjongDef';
import { type GameName, games } from '../../src/mahjong/variants/testing/games';
import { group, hands, harbinRows, type Row } from './help';

const PLAIN = '平胡';
/** Every fan that only some rooms count. */
const ALL_FANS = {
  yaojiu: 1,
  jiangdui: 1,
  jiangdui19: 1,
  mqzz: 1,
  yitiaolong: 1,
  jiaxw: 1,
  kabianz: 1,
  juezhang: 1,
  tiandihu: 1,
  fengding: 0,
  maxmulti: 0,
};

/** What is won on a tile that the player draws himself. */
const DRAWN = /^(自摸|天胡|杠上花|杠上开花|杠开|海底(捞月)?$)/;
/** Tiles that lie on the table by then. */
const FIRST_TILES: Record<string, number | undefined> = { 天胡: 0, 地胡: 1 };

const newSeat = (index: number) => new Seat(index, { uid: '', nickname: '', avatar: '', coins: 0, bot: true }, 0);

/** Tile ids of a row's groups. */
const groupsOf = ({ tiles }: Row) => tiles!.split(' ').map(code => group(code).map(([suit, rank]) => tileId(suit, rank)));

interface Reading {
  names: string[];
  /** What the discarder pays, in score bases. */
  times: number;
  highest: number;
}
const NOTHING: Reading = { names: [], times: 0, highest: 0 };

/** What the server counts in the hand that a row shows, with so many of its triplets claimed. With more than 13 tiles its fours are kongs. */
function read(gameType: GameName, row: Row, claimed: number): Reading {
  const { name, text } = row;
  const rules = rulesFor(gameType, text.startsWith('好友房可选') ? ALL_FANS : undefined);
  const groups = groupsOf(row);
  const tile = groups.pop()![0]!;
  const [seat, from] = [newSeat(0), newSeat(1)];
  const hasKongs = groups.flat().length > 13;
  for (const part of groups.reverse()) {
    const isTriplet = part.length === 3 && part[0] === part[1];
    if (part.length === 4 && hasKongs) seat.melds.push({ type: 'kong', tile: part[0]!, concealed: true, from: 0 });
    else if (isTriplet && claimed-- > 0) seat.melds.push({ type: 'peng', tile: part[0]!, concealed: false, from: 1 });
    else seat.standing.push(...part);
  }
  if (rules.opening.includes('missingSuit')) {
    const suits = new Set([...groups.flat(), tile].map(tileSuit));
    const missing = [0, 1, 2].find(suit => !suits.has(suit));
    // a hand of all three can't win, even if one of them is a kong
    if (missing === undefined) return NOTHING;
    seat.missingSuit = missing;
  }

  const hand = new HandState([seat, from], name === '天胡' ? seat : from, 1, Infinity);
  hand.wall = name.startsWith('海底') ? [] : [0];
  hand.discardCount = FIRST_TILES[name] ?? 9;
  seat.hasDiscarded = true;
  seat.hasDeclared = name === '报听';
  if (name === '绝张') hand.show(tile, 4);
  const isDrawn = DRAWN.test(name);
  if (isDrawn) seat.standing.push(tile);
  if (name.startsWith('杠')) hand.openKong = { seat: isDrawn ? seat : from, from: seat, gain: -1 };
  const win = rules.win(hand, seat, { tile, from: isDrawn ? undefined : from, robbed: name === '抢杠胡' });
  if (!win) return NOTHING;
  const names = games[gameType].game.look.fans.getHuDesc(win.types.filter(type => type !== win.mode)) || PLAIN;
  return { names: [...names.split(','), ...(win.gen > 0 ? ['根'] : [])], times: win.multi, highest: rules.maxMulti };
}

const numberIn = (worth: string) => Number(worth.replace(/\D/g, '') || 1);

/** What the rows of a game's help say that fans are worth together; a name without a row of its own adds nothing. */
function promised(rows: readonly Row[], names: string[], isSum: boolean): number {
  const worths = rows.filter(({ name }) => names.includes(name)).map(({ worth }) => numberIn(worth!));
  return worths.reduce((all, worth) => (isSum ? all + worth : all * worth));
}

const all = hands.flatMap(([type, rows]) => {
  const [gameType] = Object.entries(games).find(([, { game }]) => game.type === type)! as [GameName, unknown];
  return rows.map(row => [gameType, row.name, row, rows] as const);
});

it.each(all.filter(([, , row]) => row.tiles))('%s: the example of %s is one, and is paid as the help says', (gameType, name, row, rows) => {
  const readings = [0, 1, 4].map(claimed => read(gameType, row, claimed)).filter(({ names }) => names.length > 0);
  if (name === PLAIN) expect(readings.map(({ names }) => names)).toContainEqual([PLAIN]);
  else expect(readings.flatMap(({ names }) => names)).toContain(name);
  for (const { names, times, highest } of readings)
    expect(Math.min(highest, times)).toBe(Math.min(highest, promised(rows, names, gameType === 'mjhzxl')));
});

/** What a win in such a way is worth, where the hand alone is worth `times`. */
function raised(worth: string, times: number): number {
  const number = numberIn(worth);
  if (worth.startsWith('加')) return times + number;
  return worth.endsWith('起') ? Math.max(times, number) : times * number;
}

it.each(all.filter(([, , row]) => !row.tiles))('%s: a win by %s is paid as the help says', (gameType, name, row) => {
  const alone = DRAWN.test(name) && !name.startsWith('自摸') ? '自摸' : PLAIN;
  const [times, before] = [name, alone].map(way => read(gameType, { ...row, name: way, tiles: '123w 456w 678b 999b 5w 5w' }, 0).times);
  expect([before! > 0, times]).toEqual([true, raised(row.worth!, before!)]);
});

it.each(harbinRows)('mjhaeb: the example of $name is one, and is paid as the help says', row => {
  const { name, worth = '1倍' } = row;
  const [open, ...groups] = groupsOf(row);
  const [tile] = groups.pop()!;
  const made: Meld = { type: open![0] === open![1] ? 'peng' : 'chi', tile: open![0]!, concealed: false, from: 1 };
  const hand = { standing: groups.flat(), melds: [made], missingSuit: -1 };
  const bao = name.includes('宝') ? tile : undefined;
  const win = judge(hand, { tile: tile!, bao, selfDrawn: bao !== undefined || name === '刮大风' }, { greatWind: true, baoInBao: true });
  expect(win?.multi).toBe(numberIn(worth));
});
