/** Who waits for his turn. */
export interface Asker {
  address: string;
  isOpen: boolean;
}

interface Place {
  asker: Asker;
  /** False for somebody who has gone meanwhile. */
  call(isThere: boolean): void;
}

/** Shares out work of which only so much goes on at a time: no flood keeps the others waiting, not even one from behind their own address. */
export class Turns {
  /** Who waits, by address. The address whose turn is next stands first. */
  private readonly lines = new Map<string, Place[]>();
  /** How often somebody has had his turn. */
  private readonly had = new WeakMap<Asker, number>();
  private atWork = 0;

  constructor(private readonly atOnce: number) {}

  /** Does the work when its turn has come; `undefined` if the asker has gone by then. */
  async take<T>(asker: Asker, work: () => Promise<T>): Promise<T | undefined> {
    if (this.atWork < this.atOnce) this.atWork++;
    else if (!(await this.called(asker))) return undefined;
    this.had.set(asker, this.turnsOf(asker) + 1);
    try {
      return await work();
    } finally {
      this.passOn();
    }
  }

  private called(asker: Asker): Promise<boolean> {
    return new Promise(call => {
      const line = this.lines.get(asker.address);
      if (line) line.push({ asker, call });
      else this.lines.set(asker.address, [{ asker, call }]);
    });
  }

  private turnsOf(asker: Asker): number {
    return this.had.get(asker) ?? 0;
  }

  /** One address after the other; of an address whoever has had the fewest turns. */
  private passOn(): void {
    for (const [address, line] of this.lines) {
      this.lines.delete(address);
      for (const { asker, call } of line) if (!asker.isOpen) call(false);
      const waiting = line.filter(({ asker }) => asker.isOpen);
      if (waiting.length === 0) continue;
      const fewest = Math.min(...waiting.map(({ asker }) => this.turnsOf(asker)));
      const [next] = waiting.splice(
        waiting.findIndex(({ asker }) => this.turnsOf(asker) === fewest),
        1,
      );
      if (waiting.length > 0) this.lines.set(address, waiting);
      return next!.call(true);
    }
    this.atWork--;
  }
}
