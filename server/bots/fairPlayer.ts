import { MahjongDef, tileSuit } from '../../src/mahjong/model/def/MahjongDef';
import { leastUsefulFirst, ofSuit, strength, weakestSuit } from '../../src/mahjong/model/tiles/suitStrength';
import type { CallData } from '../rules/values';
import { Progress, type WinForm } from '../rules/distance';
import { countOf, idOfKind, ownOfRun, removeTile, SUITED_KINDS } from '../rules/tiles';
import { NO_TILE, type Seat } from '../table/Seat';
import type { Action, Brain, TableView } from './Brain';

/** What a player must know of the game he judges. */
export interface Judgement extends WinForm {
  wildCopies: number;
}

const SUITS = [0, 1, 2];
const act = (type: number, tile = NO_TILE): Action => ({ type, tile });

/** Plays as a fair opponent: gives away its weakest suit, heads for the nearest win and, once ready, for the best one. */
export function fairPlayer(judgement: Judgement): Brain {
  const progressOf = (seat: Seat, moreMelds = 0) => new Progress(seat.standing, seat.melds.length + moreMelds, seat.missingSuit, judgement);

  /** How much further from a win the kong leaves the hand. */
  function kongCosts(seat: Seat, tile: number): number {
    const newMeld = seat.melds.some(meld => meld.tile === tile) ? 0 : 1;
    return progressOf(seat, newMeld).distanceWith(tile, -countOf(seat.standing, tile)) - progressOf(seat).distance();
  }

  /** Whether a meld that takes these tiles out of the hand brings it nearer to a win. */
  function meldHelps(seat: Seat, own: readonly number[]): boolean {
    const after = progressOf(seat, 1);
    const rest = [...seat.standing];
    for (const tile of own) {
      after.change(tile, -1);
      removeTile(rest, tile);
    }
    return Math.min(...[...new Set(rest)].map(discard => after.distanceWith(discard, -1))) < progressOf(seat).distance();
  }

  function unseen(view: TableView, seat: Seat, tile: number): number {
    return Math.max(0, (tile === judgement.wild ? judgement.wildCopies : 4) - view.shownOf(tile) - countOf(seat.standing, tile));
  }

  /** The discard after which the tiles still to come promise most. */
  function bestCall(view: TableView, seat: Seat, callData: CallData): number | undefined {
    let best: { discard: number; promise: number } | undefined;
    for (const [discard, { call_tiles }] of Object.entries(callData)) {
      const promise = Object.entries(call_tiles).reduce((sum, [tile, { multi }]) => sum + unseen(view, seat, Number(tile)) * multi, 0);
      if (!best || promise > best.promise) best = { discard: Number(discard), promise };
    }
    return best?.discard;
  }

  /** The discard that leaves the hand nearest to a win, and with most tiles that bring it nearer still. */
  function towardsWin(view: TableView, seat: Seat, discards: readonly number[]): number {
    const progress = progressOf(seat);
    const distances = discards.map(tile => progress.distanceWith(tile, -1));
    const nearest = Math.min(...distances);
    let best = { tile: NO_TILE, useful: -1 };
    for (const [i, tile] of discards.entries()) {
      if (distances[i] !== nearest) continue;
      progress.change(tile, -1);
      const useful = usefulTiles(view, seat, progress, nearest);
      progress.change(tile, 1);
      if (useful > best.useful) best = { tile, useful };
    }
    return best.tile;
  }

  function usefulTiles(view: TableView, seat: Seat, progress: Progress, nearest: number): number {
    let useful = 0;
    for (let kind = 0; kind < SUITED_KINDS; kind++) {
      const tile = idOfKind(kind);
      if (tileSuit(tile) !== seat.missingSuit && progress.distanceWith(tile, 1) < nearest) useful += unseen(view, seat, tile);
    }
    return useful;
  }

  return {
    exchange(seat, count) {
      const suits = SUITS.map(suit => ofSuit(seat.standing, suit)).filter(tiles => tiles.length >= count);
      const weakest = suits.reduce((a, b) => (strength(b) < strength(a) ? b : a));
      return leastUsefulFirst(weakest).slice(0, count);
    },

    missingSuit: seat => weakestSuit(seat.standing),

    turn(view, seat, { win, kongs, discards, callData, mayDeclare }) {
      if (win) return act(MahjongDef.REQUEST_TYPE_WIN);
      const kong = kongs.find(tile => kongCosts(seat, tile) <= 0);
      if (kong !== undefined) return act(MahjongDef.REQUEST_TYPE_GANG, kong);
      const call = bestCall(view, seat, callData);
      if (call === undefined) return act(MahjongDef.REQUEST_TYPE_DISCARD_TILE, towardsWin(view, seat, discards));
      return act(mayDeclare ? MahjongDef.REQUEST_TYPE_TING : MahjongDef.REQUEST_TYPE_DISCARD_TILE, call);
    },

    claim(_, seat, { win, kong, peng, runs, tile }) {
      if (win) return act(MahjongDef.REQUEST_TYPE_WIN);
      if (kong && kongCosts(seat, tile) <= 0) return act(MahjongDef.REQUEST_TYPE_GANG, tile);
      if (peng && meldHelps(seat, [tile, tile])) return act(MahjongDef.REQUEST_TYPE_PENG, tile);
      const run = runs.find(lowest => meldHelps(seat, ownOfRun(lowest, tile)));
      return run === undefined ? act(MahjongDef.REQUEST_TYPE_GIVEUP) : act(MahjongDef.REQUEST_TYPE_CHI, run);
    },
  };
}
