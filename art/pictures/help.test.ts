import { expect, it } from 'vitest';
import { rulesFor } from '../../server/rules/games';
import { HandState } from '../../server/table/HandState';
import { Seat } from '../../server/table/Seat';
import { tileId, tileSuit } from '../../src/mahjong/model/def/MahjongDef';
import { type GameName, games } from '../../src/mahjong/variants/testing/games';
import { group, hands, type Row } from './help';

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
  fengding: 0,
  maxmulti: 0,
};

const newSeat = (index: number) => new Seat(index, { uid: '', nickname: '', avatar: '', coins: 0, bot: true }, 0);

/** What the server counts in the hand that a row shows, with so many of its triplets claimed. With more than 13 tiles its fours are kongs. */
function countedIn(gameType: GameName, { name, text, tiles }: Row, claimed: number): string[] {
  const rules = rulesFor(gameType, text.startsWith('好友房可选') ? ALL_FANS : undefined);
  const groups = tiles!.split(' ').map(code => group(code).map(([suit, rank]) => tileId(suit, rank)));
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
    if (missing === undefined) return [];
    seat.missingSuit = missing;
  }

  const hand = new HandState([seat, from], from, 1, Infinity);
  hand.discardCount = name === '地胡' ? 1 : 9;
  if (name === '绝张') hand.show(tile, 4);
  const isAfterKong = name.startsWith('杠上');
  if (isAfterKong) {
    hand.openKong = { seat, from: seat, gain: -1 };
    seat.standing.push(tile);
  }
  const win = rules.win(hand, seat, isAfterKong ? { tile } : { tile, from });
  if (!win) return [];
  const names = games[gameType].game.look.fans.getHuDesc(win.types.filter(type => type !== win.mode)) || PLAIN;
  return [...names.split(','), ...(win.gen > 0 ? ['根'] : [])];
}

const examples = hands.flatMap(([type, rows]) => {
  const [gameType] = Object.entries(games).find(([, { game }]) => game.type === type)! as [GameName, unknown];
  return rows.filter(row => row.tiles).map(row => [gameType, row.name, row] as const);
});

it.each(examples)('%s: the example of %s is one', (gameType, name, row) => {
  const readings = [0, 1, 4].map(claimed => countedIn(gameType, row, claimed));
  if (name === PLAIN) expect(readings).toContainEqual([PLAIN]);
  else expect(readings.flat()).toContain(name);
});
