import { MahjongDef } from '../def/MahjongDef';

type ById<T> = Readonly<Record<number, T | undefined>>;

/**
 * What a win's `hu_types` may name: id, shown name, priority, last part of its pictures' names, common effect. The highest priority
 * leads; 0 never does. '' and 0 stand for none.
 */
export type FanRow = readonly [id: number, name: string, priority: number, slot?: string, effect?: number];

/** A game's fans, which say what a hand is, and its win modes, which say how it was won. */
export class FanTable {
  private readonly rows: ReadonlyMap<number, FanRow>;
  private readonly modes: ReadonlySet<number>;
  /** Last parts of the pictures' names. */
  readonly slots: ById<string>;
  /** The common effects that stand for them. */
  readonly effects: ById<number>;

  constructor(
    fans: readonly FanRow[],
    modes: readonly FanRow[] = [],
    /** Of a win that robbed a kong. */
    private readonly robbedKong: number = MahjongDef.WIN_MODE_QIANGGANG,
  ) {
    const rows = [...fans, ...modes];
    this.rows = new Map(rows.map(row => [row[0], row]));
    this.modes = new Set(modes.map(([id]) => id));
    this.slots = Object.fromEntries(rows.flatMap(([id, , , slot]) => (slot ? [[id, slot]] : [])));
    this.effects = Object.fromEntries(rows.flatMap(([id, , , , effect]) => (effect ? [[id, effect]] : [])));
  }

  priorityOf(id: number): number {
    return this.rows.get(id)?.[2] ?? 0;
  }

  /** The fan to show of a win. */
  getWinType(ids: readonly number[]): number | undefined {
    return this.leading(ids.filter(id => !this.modes.has(id)));
  }

  /** The way to show of how it was won. */
  getWinMode(ids: readonly number[]): number | undefined {
    return this.leading(ids.filter(id => this.modes.has(id)));
  }

  /** The fan shown so far, or that of a new win where it ranks higher. */
  getResultShowFantype(current: number, ids: readonly number[]): number {
    const next = this.getWinType(ids);
    return next !== undefined && this.priorityOf(next) > this.priorityOf(current) ? next : current;
  }

  /** Names of the ids that have one, joined by commas. A fan and a win mode may share theirs. */
  getHuDesc(ids: readonly number[]): string {
    return [...new Set(ids.flatMap(id => this.rows.get(id)?.[1] || []))].join(',');
  }

  isRobbedKong(ids: readonly number[]): boolean {
    return ids.includes(this.robbedKong);
  }

  private leading(ids: readonly number[]): number | undefined {
    const ranked = ids.filter(id => this.priorityOf(id) > 0);
    return ranked.length > 0 ? ranked.reduce((best, id) => (this.priorityOf(id) > this.priorityOf(best) ? id : best)) : undefined;
  }
}
