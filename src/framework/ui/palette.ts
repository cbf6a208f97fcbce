/** Every colour of the user interface. Red is kept for the one main action of a screen, gold for what can be won. */
export const palette = {
  white: '#ffffff',
  black: '#000000',
  cloth: '#137a63',
  ivory: '#fffdf3',
  ivoryDeep: '#e9dfc6',
  jade: '#27b48a',
  jadeDeep: '#0c7657',
  gold: '#ffd87a',
  goldDeep: '#e99b2c',
  goldInk: '#6b3c08',
  red: '#ff6a45',
  redDeep: '#cf2b2b',
  redInk: '#5a0a00',
  /** Running text on ivory. */
  ink: '#23303a',
  /** Second-rank text on ivory. */
  inkSoft: '#5f5543',
  /** What was won or lost, on ivory. A loss is blue: red stays with what can be pressed. */
  gain: '#9a4d00',
  loss: '#2560b8',
  /** Labels beside values on dark surfaces. */
  soft: '#bfe3d6',
  /** Edge of white letters on a button that has no use at the moment. */
  restingEdge: '#37403d',
} as const;

/** The type scale, in design pixels. `body` is 11 px high on a phone: nothing that a player should read is smaller. */
export const fontSize = { body: 20, lead: 26, heading: 34, title: 46, hero: 64 } as const;

/** Seconds that a movement of the interface takes. */
export const motion = { quick: 0.15, normal: 0.22, slow: 0.3 } as const;
