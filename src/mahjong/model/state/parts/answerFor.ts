/** What everybody may ask a part. */
export type Open<Part> = Pick<Part, keyof Part>;

/**
 * Lets the table answer for one of its parts: `table.getActiveSeat()` is `table.turn.getActiveSeat()`. So views ask the table alone and
 * needn't know its inside. A method that games override belongs to the table itself, never to a part.
 */
export function answerFor<Member extends string, Part extends object>(
  table: { prototype: Record<Member, Part> },
  member: Member,
  part: { prototype: Part },
): void {
  type Table = { [M in Member]: Record<string, any> };
  for (const [name, { value }] of Object.entries(Object.getOwnPropertyDescriptors(part.prototype))) {
    if (name === 'constructor') continue;
    const ask = function (this: Table, ...args: unknown[]) {
      return this[member][name](...args);
    };
    const property = {
      get(this: Table) {
        return this[member][name];
      },
      set(this: Table, next: unknown) {
        Reflect.set(this[member], name, next);
      },
    };
    const answer = typeof value === 'function' ? { value: ask, writable: true } : property;
    Object.defineProperty(table.prototype, name, { ...answer, configurable: true });
  }
}
