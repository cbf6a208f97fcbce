import { MahjongDef, tileSuit } from '../../../src/mahjong/model/def/MahjongDef';
import { DazhongFan } from '../../../src/mahjong/variants/dz/fanIds';
import { PushDownFan } from '../../../src/mahjong/variants/tdh/fanIds';
import { canBePairs, canBeTriplets, completingTiles, heldOf, type Holding, isComplete, withTile } from '../completion';
import type { WinForm } from '../distance';
import type { Waits, Win } from '../values';
import { countOf, SUITED_KINDS } from '../tiles';

const WILD = MahjongDef.HONGZHONGHUN_TILE_ID;
export const HORSES_FORM: WinForm = { wild: WILD, sevenPairs: true };

type Fan = 'plain' | 'noWild' | 'anyTile' | 'oneSuit' | 'pairs' | 'triplets' | 'afterKong' | 'robbedKong' | 'fourKongs';

/** The fans of a game, each with its id and what it multiplies the win by. */
export type HorseFans = Readonly<Partial<Record<Fan, readonly [id: number, times: number]>>>;

export const PUSH_DOWN_FANS: HorseFans = {
  plain: [PushDownFan.PLAIN, 1],
  noWild: [PushDownFan.NO_WILD, 2],
  anyTile: [PushDownFan.ANY_TILE, 2],
  oneSuit: [PushDownFan.ONE_SUIT, 4],
  pairs: [PushDownFan.PAIRS, 4],
  triplets: [PushDownFan.TRIPLETS, 4],
  afterKong: [PushDownFan.AFTER_KONG, 2],
  robbedKong: [PushDownFan.ROBBED_KONG, 2],
  fourKongs: [PushDownFan.FOUR_KONGS, 16],
};

export const DAZHONG_FANS: HorseFans = {
  plain: [DazhongFan.PLAIN, 1],
  triplets: [DazhongFan.TRIPLETS, 2],
  oneSuit: [DazhongFan.ONE_SUIT, 4],
  pairs: [DazhongFan.PAIRS, 4],
  // no fan: it tells the client whose tile was taken
  robbedKong: [MahjongDef.WIN_MODE_QIANGGANG, 1],
};

/** A hand that was declared ready wins so many times as much. */
export const DECLARED_TIMES = 2;

/** A hand is read in one of these ways: the dearest, of equals the first. */
const SHAPES = ['fourKongs', 'triplets', 'pairs'] as const;
/** Beside these a win isn't plain. */
const PATTERNS = [...SHAPES, 'anyTile', 'oneSuit'] as const;

export interface WonTile {
  tile: number;
  /** The tile replaces one that went into a kong. */
  afterKong?: boolean;
  robbed?: boolean;
  /** The hand was declared ready. */
  declared?: boolean;
}

/** What the winning tile is worth to a hand that waits; none when it doesn't complete it. */
export function judge(hand: Holding, won: WonTile, fans: HorseFans): Win | undefined {
  if (!isComplete(withTile(hand, won.tile), HORSES_FORM)) return undefined;
  return judgeWait(hand, won, completingTiles(hand, HORSES_FORM).length === SUITED_KINDS, fans);
}

/**
 * What a hand wins on, each tile as if somebody just threw it; none when it isn't ready. A drawn wild tile wins, too. A hand that any
 * tile completes names them all: the client then writes "any tile".
 */
export function winsOf(hand: Holding, fans: HorseFans): Waits | undefined {
  const completing = completingTiles(hand, HORSES_FORM);
  const anyTile = completing.length === SUITED_KINDS;
  const waits = anyTile ? completing : completing.filter(tile => heldOf(hand, tile) < 4);
  if (waits.length === 0) return undefined;
  const wins: Waits = {};
  for (const tile of [...waits, WILD]) {
    const { multi, types } = judgeWait(hand, { tile }, anyTile, fans);
    wins[tile] = { multi, hu_types: types };
  }
  return wins;
}

function judgeWait(hand: Holding, won: WonTile, anyTile: boolean, fans: HorseFans): Win {
  const complete = withTile(hand, won.tile);
  const shape = shapeOf(complete, fans);
  const held = {
    ...(shape && { [shape]: true }),
    noWild: countOf(complete.standing, WILD) === 0,
    anyTile,
    oneSuit: isOneSuit(complete),
    afterKong: won.afterKong,
    robbedKong: won.robbed,
  } as Partial<Record<Fan, boolean>>;
  held.plain = !PATTERNS.some(fan => held[fan] && fans[fan]);
  const counted = Object.entries(fans).filter(([fan]) => held[fan as Fan]);
  const multi = counted.reduce((product, [, [, times]]) => product * times, won.declared ? DECLARED_TIMES : 1);
  return { multi, types: counted.map(([, [id]]) => id), mode: 0, gen: 0 };
}

function shapeOf(complete: Holding, fans: HorseFans): (typeof SHAPES)[number] | undefined {
  const fits = {
    fourKongs: complete.melds.filter(meld => meld.type === 'kong').length === 4,
    triplets: canBeTriplets(complete, WILD),
    pairs: canBePairs(complete, WILD),
  };
  const timesOf = (shape: (typeof SHAPES)[number]) => fans[shape]?.[1] ?? 0;
  const possible = SHAPES.filter(shape => fits[shape] && timesOf(shape) > 0);
  return possible.toSorted((a, b) => timesOf(b) - timesOf(a))[0];
}

function isOneSuit({ standing, melds }: Holding): boolean {
  const suits = new Set([...standing, ...melds.map(meld => meld.tile)].filter(tile => tile !== WILD).map(tileSuit));
  return suits.size === 1;
}
