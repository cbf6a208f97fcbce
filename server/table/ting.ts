import { MahjongDef, tileRank } from '../../src/mahjong/model/def/MahjongDef';
import type { ClaimOptions } from '../bots/Brain';
import type { GameRules } from '../rules/GameRules';
import type { CallData } from '../rules/values';
import { ownOfRun } from '../rules/tiles';
import type { HandState } from './HandState';
import type { Seat } from './Seat';

/*
 * Declared waiting: a seat says with a discard that it waits for its last tile. From then on its hand is locked. It may also say so
 * with a claim; the discard that follows then declares.
 */

/** Claims on a discard after which the seat could declare. */
export interface DeclaringClaims {
  peng: boolean;
  /** Lowest tiles. */
  runs: readonly number[];
  /** For those runs, by the rank of the lowest tile, the discards that then declare: the form of the wire. */
  tings: Readonly<Record<string, { call_tiles: CallData }>>;
}

/** Tiles with which the seat may declare, out of the discards that leave it ready. */
export const declaringDiscards = ({ ting }: GameRules, seat: Seat, callData: CallData): number[] =>
  ting === 'never' || seat.isLocked ? [] : Object.keys(callData).map(Number);

/** Some games let only those win who have declared. */
export const mayWin = ({ ting }: GameRules, seat: Seat): boolean => ting !== 'must' || seat.hasDeclared;

export function declaringClaims(rules: GameRules, hand: HandState, seat: Seat, { tile, peng, runs }: ClaimOptions): DeclaringClaims {
  if (rules.ting === 'never') return { peng: false, runs: [], tings: {} };
  const from = seat.index;
  const callDataOf = (lowest: number) =>
    rules.callData(hand, seat.afterClaim(ownOfRun(lowest, tile), { type: 'chi', tile: lowest, concealed: false, from }));
  const ready = runs.map(lowest => [lowest, callDataOf(lowest)] as const).filter(([, callData]) => isReady(callData));
  const pengs = () => rules.callData(hand, seat.afterClaim([tile, tile], { type: 'peng', tile, concealed: false, from }));
  return {
    peng: peng && rules.pengDeclares && isReady(pengs()),
    runs: ready.map(([lowest]) => lowest),
    tings: Object.fromEntries(ready.map(([lowest, call_tiles]) => [tileRank(lowest), { call_tiles }])),
  };
}

export const declaringTypes = ({ peng, runs }: DeclaringClaims): number =>
  (peng ? MahjongDef.REQUEST_TYPE_PENGTING : 0) | (runs.length > 0 ? MahjongDef.REQUEST_TYPE_CHITING : 0);

const isReady = (callData: CallData) => Object.keys(callData).length > 0;
