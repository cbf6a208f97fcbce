import { tileRank, tileSuit } from '../../../src/mahjong/model/def/MahjongDef';
import { WinMode } from '../../../src/mahjong/model/def/TableNumbers';
import { SichuanFan as Fan } from '../../../src/mahjong/variants/sichuan/fanIds';
import { canBePairs, heldOf, type Holding, isComplete, type Layout, layoutsOf, waitsOf, withTile } from '../completion';
import type { WinForm } from '../distance';
import type { Waits, Win } from '../values';

/** No tile is wild in Sichuan. */
export const SICHUAN_FORM: WinForm = { wild: -1, sevenPairs: true };

/** What the two Sichuan games and the options of a room judge differently. */
export interface SichuanSettings {
  /** Highest multiple, `Infinity` without one. */
  maxMulti: number;
  /** What drawing the tile oneself adds: a fan, or one score base from every payer, which no cap cuts. */
  selfDrawn: 'nothing' | 'fan' | 'scoreBase';
  /** The fans that count only in some rooms. */
  extras: ReadonlySet<number>;
  /** A win on the first tiles has its own worth. */
  firstTiles: boolean;
  /** So has one on the last tile. */
  lastTile: boolean;
}

export interface WonTile {
  tile: number;
  mode: number;
  selfDrawn: boolean;
  /** The other three copies lie open on the table. */
  lastCopy: boolean;
  /** Who gave the tile of the kong pays alone for the win after it, as if he had thrown the winning tile. */
  paidByGiver?: boolean;
}

/** A way to read a hand: its pattern, then what counts beside it. */
interface Reading {
  types: number[];
  pattern: number;
  /** Kinds held four times that the pattern doesn't contain. */
  gen: number;
  /** With everything that counts beside the pattern. */
  fans: number;
}

const FEWEST_FOR_FIRST_TILES = 5;

/** Number of fans of each pattern, of several suits and of one. */
const PATTERNS = {
  plain: { several: [Fan.PLAIN, 0], one: [Fan.ONE_SUIT, 2] },
  triplets: { several: [Fan.TRIPLETS, 1], one: [Fan.ONE_SUIT_TRIPLETS, 3] },
  alone: { several: [Fan.LAST_TILE_ALONE, 2], one: [Fan.ONE_SUIT_ALONE, 4] },
  pairs: { several: [Fan.SEVEN_PAIRS, 2], one: [Fan.ONE_SUIT_PAIRS, 4] },
  dragonPairs: { several: [Fan.DRAGON_PAIRS, 3], one: [Fan.ONE_SUIT_DRAGON_PAIRS, 5] },
} as const;
const TWO_FIVE_EIGHT_FANS = 3;
const ALL_TERMINALS_FANS = { several: 3, one: 5 };

const EXTRAS: Readonly<Record<number, number>> = {
  [Fan.FIVE_IN_THE_MIDDLE]: 1,
  [Fan.LAST_COPY]: 1,
  [Fan.MIDDLE]: 1,
  [Fan.ONE_TO_NINE]: 2,
  [Fan.CONCEALED]: 1,
  [Fan.NO_TERMINALS]: 1,
  [Fan.EDGE]: 1,
};

const MODE_FANS: Readonly<Record<number, number>> = {
  [WinMode.AFTER_KONG]: 1,
  [WinMode.DISCARD_AFTER_KONG]: 1,
  [WinMode.ROBBED_KONG]: 1,
  [WinMode.LAST_DRAW]: 1,
  [WinMode.LAST_DISCARD]: 1,
};

/** What the winning tile is worth to a hand that waits; none when it doesn't complete it. */
export function judge(hand: Holding, won: WonTile, settings: SichuanSettings): Win | undefined {
  if (!isComplete(withTile(hand, won.tile), SICHUAN_FORM)) return undefined;
  return judgeWait(hand, won, waitsOf(hand, SICHUAN_FORM).length === 1, settings);
}

/** What a hand wins on, each tile as if somebody just threw it; none when it isn't ready. */
export function winsOf(hand: Holding, shownOf: (tile: number) => number, settings: SichuanSettings): Waits | undefined {
  const waits = waitsOf(hand, SICHUAN_FORM);
  if (waits.length === 0) return undefined;
  const wins: Waits = {};
  for (const tile of waits) {
    const won = { tile, mode: WinMode.DISCARD, selfDrawn: false, lastCopy: shownOf(tile) === 3 };
    const { multi, types, mode } = judgeWait(hand, won, waits.length === 1, settings);
    wins[tile] = { multi, hu_types: types.filter(type => type !== mode) };
  }
  return wins;
}

function judgeWait(hand: Holding, won: WonTile, onlyWait: boolean, settings: SichuanSettings): Win {
  const complete = withTile(hand, won.tile);
  const { types, gen, fans } = dearest(readingsOf(complete, won, onlyWait, settings.extras));
  const mode = modeWithin(won, settings);
  const drawnAdds = won.selfDrawn && !won.paidByGiver ? settings.selfDrawn : 'nothing';
  const all = fans + (MODE_FANS[mode] ?? 0) + (drawnAdds === 'fan' ? 1 : 0);
  const isFirst = mode === WinMode.HEAVENLY || mode === WinMode.EARTHLY;
  const capped = Math.min(settings.maxMulti, 2 ** (isFirst ? Math.max(all, FEWEST_FOR_FIRST_TILES) : all));
  return { multi: capped + (drawnAdds === 'scoreBase' ? 1 : 0), types: [...types, mode], mode, gen };
}

/** The win mode, or the plain one where the room doesn't count it. */
function modeWithin({ mode, selfDrawn }: WonTile, { firstTiles, lastTile }: SichuanSettings): number {
  const isFirst = mode === WinMode.HEAVENLY || mode === WinMode.EARTHLY;
  const isLast = mode === WinMode.LAST_DRAW || mode === WinMode.LAST_DISCARD;
  if ((!isFirst || firstTiles) && (!isLast || lastTile)) return mode;
  return selfDrawn ? WinMode.SELF_DRAWN : WinMode.DISCARD;
}

const dearest = (readings: readonly Reading[]) =>
  readings.reduce((best, each) => (each.fans > best.fans || (each.fans === best.fans && each.pattern > best.pattern) ? each : best));

function readingsOf(hand: Holding, won: WonTile, onlyWait: boolean, allowed: ReadonlySet<number>): Reading[] {
  const tiles = [...hand.standing, ...hand.melds.map(meld => meld.tile)];
  const suits = tiles.every(tile => tileSuit(tile) === tileSuit(tiles[0]!)) ? 'one' : 'several';
  const always = [
    ...(won.lastCopy ? [Fan.LAST_COPY] : []),
    ...(tiles.some(isTerminal) ? [] : [Fan.NO_TERMINALS]),
    ...(hand.melds.every(meld => meld.concealed) ? [Fan.CONCEALED] : []),
  ];
  const fours = foursIn(hand);
  const readings: Reading[] = [];
  const add = (patterns: readonly number[], pattern: number, extras: readonly number[], gen = fours) => {
    const counted = extras.filter(fan => allowed.has(fan));
    const fans = counted.reduce((sum, fan) => sum + EXTRAS[fan]!, pattern + gen);
    readings.push({ types: [...patterns, ...counted], pattern, gen, fans });
  };

  if (canBePairs(hand, SICHUAN_FORM.wild)) {
    const [id, fans] = PATTERNS[fours > 0 ? 'dragonPairs' : 'pairs'][suits];
    add([id], fans, without(always, Fan.CONCEALED), Math.max(0, fours - 1));
  }
  for (const layout of layoutsOf(hand)) {
    const extras = [...always, ...runFans(layout, won.tile, onlyWait, allowed)];
    const isTriplets = layout.runs.length === 0;
    const [id, fans] = PATTERNS[hand.melds.length === 4 ? 'alone' : isTriplets ? 'triplets' : 'plain'][suits];
    add([id], fans, extras);
    if (allowed.has(Fan.TWO_FIVE_EIGHT) && isTriplets && tiles.every(tile => tileRank(tile) % 3 === 1)) {
      add([Fan.TWO_FIVE_EIGHT], TWO_FIVE_EIGHT_FANS, without(extras, Fan.NO_TERMINALS));
    }
    if (allowed.has(Fan.ALL_TERMINALS) && hasTerminalEverywhere(hand, layout)) {
      add([Fan.ALL_TERMINALS, ...(suits === 'one' ? [Fan.ONE_SUIT] : [])], ALL_TERMINALS_FANS[suits], extras);
    }
  }
  return readings;
}

const without = (fans: readonly number[], left: number) => fans.filter(fan => fan !== left);

const isTerminal = (tile: number) => tileRank(tile) === 0 || tileRank(tile) === 8;

/** Only triplets lie on the table: these games have no claimed runs. */
const hasTerminalEverywhere = ({ melds }: Holding, { triplets, runs, pair }: Layout) =>
  [...melds.map(meld => meld.tile), ...triplets, pair].every(isTerminal) && runs.every(low => tileRank(low) === 0 || tileRank(low) === 6);

function runFans({ runs }: Layout, tile: number, onlyWait: boolean, allowed: ReadonlySet<number>): number[] {
  const isWhole = [0, 1, 2].some(suit => [0, 3, 6].every(rank => runs.some(low => tileSuit(low) === suit && tileRank(low) === rank)));
  // The tile closes one run only: of several places the first that counts.
  const place = onlyWait ? placesIn(runs, tile).find(fan => allowed.has(fan)) : undefined;
  return [...(isWhole ? [Fan.ONE_TO_NINE] : []), ...(place === undefined ? [] : [place])];
}

function placesIn(runs: readonly number[], tile: number): number[] {
  const inRuns = runs.filter(low => tileSuit(low) === tileSuit(tile)).map(low => [tileRank(low), tileRank(tile) - tileRank(low)] as const);
  const isMiddle = inRuns.some(([, place]) => place === 1);
  const isEdge = inRuns.some(([low, place]) => (low === 0 && place === 2) || (low === 6 && place === 0));
  return [...(isMiddle ? [...(tileRank(tile) === 4 ? [Fan.FIVE_IN_THE_MIDDLE] : []), Fan.MIDDLE] : []), ...(isEdge ? [Fan.EDGE] : [])];
}

/** Kinds of which hand and melds hold all four. */
function foursIn(hand: Holding): number {
  const kinds = new Set([...hand.standing, ...hand.melds.map(meld => meld.tile)]);
  return [...kinds].filter(tile => heldOf(hand, tile) === 4).length;
}
