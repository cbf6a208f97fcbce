import type { TurnedTiles } from './HorsesData';

/** What only happens at tables with horses. */
export const HorseEvent = {
  /** A seat puts the horse that it drew aside; its state has lost it already. */
  SET_ASIDE: 'horse_set_aside',
  /** What a seat's badge counts has changed. */
  COUNT: 'horse_count',
  /** Tiles are turned over after a win. */
  TURNED: 'horses_turned',
} as const;

declare module '../../model/def/MahjongEventPayloads' {
  interface MahjongEventPayloads {
    [HorseEvent.SET_ASIDE]: { seat: number };
    [HorseEvent.COUNT]: { seat: number };
    [HorseEvent.TURNED]: TurnedTiles;
  }
}
