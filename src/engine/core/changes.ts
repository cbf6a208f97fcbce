/** What the renderer has to carry over, as bits of `Node.changes`. */
export const Change = { TRANSFORM: 1, CHILDREN: 2, STYLE: 4, CONTENT: 8, BELOW: 16, ALL: 15 } as const;
