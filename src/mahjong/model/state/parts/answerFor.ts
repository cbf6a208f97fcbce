/** What a part offers to everybody. */
export type Answers<Part> = Pick<Part, keyof Part>;

/**
 * Lets the table answer for one of its parts: `table.getActiveSeat()` is `table.turn.getActiveSeat()`. Views so ask the table alone and
 * needn't know its inside. A method that games override belongs to the table itself, never to a part.
 */
export function answerFor<Member extends string, Part extends object>(
  table: { prototype: Record<Member, Part> },
  member: Member,
  part: { prototype: Part },
): void {
  for (const [name, { value }] of Object.entries(Object.getOwnPropertyDescriptors(part.prototype))) {
    if (name === 'constructor') continue;
    const key = name as keyof Part;
    type Table = Record<Member, Part>;
    const isMethod = typeof value === 'function';
    Object.defineProperty(
      table.prototype,
      name,
      isMethod
        ? {
            value(this: Table, ...args: unknown[]) {
              return (this[member][key] as (...args: unknown[]) => unknown)(...args);
            },
          }
        : {
            get(this: Table) {
              return this[member][key];
            },
            set(this: Table, next: Part[keyof Part]) {
              this[member][key] = next;
            },
          },
    );
  }
}
