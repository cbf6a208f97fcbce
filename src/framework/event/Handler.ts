// Listeners and timers take functions of any shape; what they are called with is agreed per event.
export type Callback = (...args: any[]) => unknown;

/** A function with the object it runs on and arguments bound in front. */
export class Handler {
  private static readonly pool: Handler[] = [];

  caller: unknown = null;
  method: Callback | null = null;
  args: unknown[] | undefined;
  once = false;

  static create(caller: unknown, method: Callback, args?: unknown[], once = false): Handler {
    const handler = Handler.pool.pop() ?? new Handler();
    handler.caller = caller;
    handler.method = method;
    handler.args = args;
    handler.once = once;
    return handler;
  }

  /** Hands the record back for another use; it is never called again under its old registration. */
  recover(): void {
    if (!this.method) return;
    this.caller = null;
    this.method = null;
    this.args = undefined;
    Handler.pool.push(this);
  }

  /** `receiver` stands in for an absent caller. */
  run(receiver?: unknown): unknown {
    return this.method?.apply(this.caller ?? receiver, this.args ?? []);
  }

  /** A list is spread into separate arguments, any other value is one argument, null and undefined are none. */
  runWith(data: unknown, receiver?: unknown): unknown {
    if (data == null) return this.run(receiver);
    const bound = this.args ?? [];
    return this.method?.apply(this.caller ?? receiver, Array.isArray(data) ? [...bound, ...data] : [...bound, data]);
  }
}
