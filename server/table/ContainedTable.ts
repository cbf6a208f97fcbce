import type { Fields, GameTable, TableOptions } from './GameTable';
import { Table } from './Table';

/** A table whose faults stay its own: whatever throws in it, in a request or in a timer, closes this table and reaches nobody else. */
export class ContainedTable implements GameTable {
  private readonly table: Table;

  constructor(private readonly options: TableOptions) {
    const { clock } = options;
    const contained = { now: () => clock.now(), after: (ms: number, task: () => void) => clock.after(ms, () => this.run(task)) };
    this.table = new Table({ ...options, clock: contained });
  }

  get tableId(): number {
    return this.table.tableId;
  }

  get playing(): boolean {
    return this.table.playing;
  }

  isOut(uid: string): boolean {
    return this.table.isOut(uid);
  }

  enter(uid: string): void {
    this.run(() => this.table.enter(uid));
  }

  leave(uid: string): void {
    this.run(() => this.table.leave(uid));
  }

  connectionLost(uid: string): void {
    this.run(() => this.table.connectionLost(uid));
  }

  onMessage(uid: string, name: string, fields: Fields): void {
    this.run(() => this.table.onMessage(uid, name, fields));
  }

  stopClocks(): void {
    this.table.stopClocks();
  }

  startClocks(): void {
    this.table.startClocks();
  }

  nextHand(): void {
    this.run(() => this.table.nextHand());
  }

  close(): void {
    this.table.close();
  }

  private run(task: () => void): void {
    try {
      task();
    } catch (error) {
      this.table.close();
      this.options.onFault(error as Error);
    }
  }
}

/**
 * Seats the players. The first hand begins as soon as every person has entered, or a little later without those who don't come.
 * Throws for a game this server doesn't play.
 */
export function createTable(options: TableOptions): GameTable {
  return new ContainedTable(options);
}
