import { MahjongDef } from '../../../src/mahjong/model/def/MahjongDef';
import { HarbinWay as Way } from '../../../src/mahjong/variants/haeb/fanIds';
import { type Holding, withTile } from '../completion';
import type { Waits, Win } from '../values';
import { countOf, runOf } from '../tiles';
import { readyWaits, winningLayouts } from './conditions';

const TIMES: Readonly<Record<number, number>> = {
  [Way.PLAIN]: 1,
  [Way.SELF_DRAWN]: 2,
  [Way.BAO]: 4,
  [Way.TAKEN_BAO]: 4,
  [Way.GREAT_WIND]: 8,
  [Way.BAO_IN_BAO]: 16,
};

export interface HaebSettings {
  greatWind: boolean;
  baoInBao: boolean;
}

export interface WonTile {
  tile: number;
  selfDrawn: boolean;
  robbed?: boolean;
  /** The bao, where the winner has been told. */
  bao?: number;
  /** The bao has just been told, and the winner takes it at once. */
  taken?: boolean;
}

/** What a tile is worth to a hand that was declared ready; none when it wins nothing. */
export function judge(hand: Holding, won: WonTile, settings: HaebSettings): Win | undefined {
  const waits = readyWaits(hand);
  const ways = waits.length > 0 ? waysOf(hand, won, waits.includes(won.tile), settings) : [];
  if (ways.length === 0) return undefined;
  const way = ways.reduce((best, each) => (TIMES[each]! > TIMES[best]! ? each : best));
  const isMiddle = isMiddleAlone(hand, waits);
  const types = [way, ...(isMiddle ? [Way.MIDDLE] : []), ...(won.robbed ? [MahjongDef.WIN_MODE_QIANGGANG] : [])];
  return { multi: TIMES[way]! * (isMiddle ? 2 : 1), types, mode: way, gen: 0 };
}

/** What a hand wins on, each tile as if somebody just threw it; none when it isn't ready. */
export function winsOf(hand: Holding): Waits | undefined {
  const waits = readyWaits(hand);
  if (waits.length === 0) return undefined;
  const worth = isMiddleAlone(hand, waits) ? { multi: 2, hu_types: [Way.PLAIN, Way.MIDDLE] } : { multi: 1, hu_types: [Way.PLAIN] };
  return Object.fromEntries(waits.map(tile => [tile, worth]));
}

function waysOf(hand: Holding, { tile, selfDrawn, bao, taken }: WonTile, waited: boolean, settings: HaebSettings): number[] {
  if (taken) return waited ? [Way.TAKEN_BAO] : [];
  if (!selfDrawn) return waited ? [Way.PLAIN] : [];
  const ways: number[] = waited ? [Way.SELF_DRAWN] : [];
  if (tile === bao) ways.push(waited && settings.baoInBao ? Way.BAO_IN_BAO : Way.BAO);
  if (settings.greatWind && countOf(hand.standing, tile) === 3) ways.push(Way.GREAT_WIND);
  return ways;
}

function isMiddleAlone(hand: Holding, waits: readonly number[]): boolean {
  const [tile] = waits;
  if (tile === undefined || waits.length > 1) return false;
  return winningLayouts(withTile(hand, tile)).some(({ runs }) => runs.some(lowest => runOf(lowest)[1] === tile));
}
