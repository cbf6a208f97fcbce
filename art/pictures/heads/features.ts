/*
 * Supplies the parts that portraits have in common: eyes, cheeks, a mouth and one thing to wear.
 * The functions paint straight onto the context they are given and return nothing, so the caller
 * decides the layering: the face has to be there first, then the features, then `extra`. Sideways
 * positions are mostly fixed around the middle line x = 50, while heights come in as arguments,
 * which lets heads of different shapes use the same parts.
 */
import { at, box, darker, disc, down, fade, lighter, line, linear, oval, shape, type Ctx } from '../../pipeline/draw';

/* What every portrait has or may wear. All portraits are drawn in a box of 100 × 100. */

export const INK = '#2b2a33';

export type Eyes = 'open' | 'happy' | 'wink' | 'big' | 'calm';
/**
 * `y` and `gap` are the centre height and the distance of each eye from the middle line; a gap of
 * 14 gives 36 and 64. The kinds 'happy' and 'calm' are mere strokes, the others filled ovals.
 */
export function eyes(ctx: Ctx, kind: Eyes, y: number, gap: number) {
  for (const side of [-1, 1]) {
    const x = 50 + side * gap;
    if (kind === 'happy' || (kind === 'wink' && side > 0))
      line(ctx, `M${x - 4.5} ${y + 1.5}Q${x} ${y - 5} ${x + 4.5} ${y + 1.5}`, INK, 2.6);
    else if (kind === 'calm') line(ctx, `M${x - 4.5} ${y - 1}Q${x} ${y + 4} ${x + 4.5} ${y - 1}`, INK, 2.6);
    else {
      const r = kind === 'big' ? 4.8 : 3.7;
      oval(ctx, x, y, r, r * 1.25, INK);
      disc(ctx, x + r * 0.35, y - r * 0.5, r * 0.4, '#ffffff');
      // Big eyes get a second, smaller glint diagonally opposite the first.
      if (kind === 'big') disc(ctx, x - r * 0.35, y + r * 0.5, r * 0.22, 'rgba(255,255,255,.8)');
    }
  }
}
export function cheeks(ctx: Ctx, y: number, gap: number, color = '#ff8f86') {
  for (const side of [-1, 1]) oval(ctx, 50 + side * gap, y, 5, 3.2, fade(color, 0.55));
}
export type Mouth = 'smile' | 'open' | 'cat' | 'tongue' | 'grin';
/**
 * The three named branches cover the simple mouths; 'open' and 'tongue' share the last one and
 * differ by a single oval.
 */
export function mouth(ctx: Ctx, kind: Mouth, y: number) {
  if (kind === 'smile') line(ctx, `M44 ${y}Q50 ${y + 6} 56 ${y}`, INK, 2.4);
  else if (kind === 'cat') line(ctx, `M43 ${y}Q46.5 ${y + 5} 50 ${y}Q53.5 ${y + 5} 57 ${y}`, INK, 2.2);
  else if (kind === 'grin')
    shape(ctx, `M42 ${y - 1}Q50 ${y + 1} 58 ${y - 1}Q57 ${y + 8} 50 ${y + 8}Q43 ${y + 8} 42 ${y - 1}Z`, '#ffffff', INK, 1.8);
  else {
    shape(ctx, `M43 ${y - 1}Q50 ${y + 1} 57 ${y - 1}Q57 ${y + 9} 50 ${y + 9}Q43 ${y + 9} 43 ${y - 1}Z`, '#8c2f34');
    // Lies wholly within the opening: it spans y + 3.2 to y + 8.8, and the opening ends at y + 9.
    oval(ctx, 50, y + 6, 4, 2.8, '#ff8d86');
    if (kind === 'tongue') oval(ctx, 50, y + 9, 3.6, 4, '#ff8d86');
  }
}

export type Extra =
  | 'none'
  | 'glasses'
  | 'shades'
  | 'cap'
  | 'straw'
  | 'beanie'
  | 'crown'
  | 'party'
  | 'flower'
  | 'phones'
  | 'bow'
  | 'scarf'
  | 'monocle'
  | 'leaf'
  | 'headband';
/**
 * Only one kind is drawn per call, so wearing two things takes two calls. `deep`, a darker shade
 * of `color`, serves for rims, straps and knots and keeps the parts of one object in the same hue.
 */
export function extra(ctx: Ctx, kind: Extra, color: string, top: number, eyeY: number) {
  const deep = darker(color, 0.28);
  switch (kind) {
    case 'glasses':
      for (const x of [38, 62]) disc(ctx, x, eyeY, 9, 'rgba(255,255,255,.25)', deep, 2.4);
      line(ctx, `M47 ${eyeY}H53M29 ${eyeY - 1}L23 ${eyeY - 4}M71 ${eyeY - 1}L77 ${eyeY - 4}`, deep, 2.2);
      break;
    case 'shades':
      for (const x of [38, 62]) {
        box(ctx, x - 10, eyeY - 7, 20, 14, 6, linear(ctx, x - 10, eyeY - 7, x + 10, eyeY + 7, '#4b5a72', '#141a26'));
        line(ctx, `M${x - 5} ${eyeY + 2}L${x + 1} ${eyeY - 4}`, 'rgba(255,255,255,.6)', 2);
      }
      // The lenses' inner edges are at 48 and 52, so a bridge from 47 to 53 overlaps each by one
      // and leaves no gap.
      line(ctx, `M47 ${eyeY - 3}H53M28 ${eyeY - 4}L22 ${eyeY - 6}M72 ${eyeY - 4}L78 ${eyeY - 6}`, '#141a26', 2.6);
      break;
    case 'monocle':
      // A single lens over the eye on the right, with a cord that starts at its lower rim and
      // falls 26 below the eye line.
      disc(ctx, 62, eyeY, 9, 'rgba(255,255,255,.25)', '#e0a63a', 2.4);
      line(ctx, `M70 ${eyeY + 4}Q74 ${eyeY + 16} 69 ${eyeY + 26}`, '#e0a63a', 1.6);
      break;
    case 'cap':
      shape(
        ctx,
        `M22 ${top + 14}Q22 ${top - 10} 50 ${top - 10}Q78 ${top - 10} 78 ${top + 14}Z`,
        down(ctx, top - 10, top + 14, lighter(color, 0.2), color),
      );
      shape(ctx, `M20 ${top + 13}Q54 ${top + 3} 90 ${top + 15}Q60 ${top + 11} 20 ${top + 17}Z`, deep);
      disc(ctx, 50, top - 10, 3, deep);
      break;
    case 'straw':
      // The brim reaches from x = 7 to 93, so it fits the box with little to spare.
      oval(ctx, 50, top + 10, 43, 9, down(ctx, top, top + 20, '#f4d27c', '#d8a548'));
      shape(
        ctx,
        `M27 ${top + 9}Q28 ${top - 15} 50 ${top - 15}Q72 ${top - 15} 73 ${top + 9}Q50 ${top + 15} 27 ${top + 9}Z`,
        down(ctx, top - 15, top + 10, '#ffe4a0', '#e6b858'),
      );
      shape(ctx, `M27 ${top + 3}Q50 ${top + 9} 73 ${top + 3}L73 ${top + 9}Q50 ${top + 15} 27 ${top + 9}Z`, color);
      break;
    case 'beanie':
      shape(
        ctx,
        `M21 ${top + 14}Q22 ${top - 13} 50 ${top - 13}Q78 ${top - 13} 79 ${top + 14}Z`,
        down(ctx, top - 13, top + 14, lighter(color, 0.15), color),
      );
      box(ctx, 18, top + 8, 64, 11, 5.5, lighter(color, 0.35));
      disc(ctx, 50, top - 14, 7, '#fff6e6');
      break;
    case 'crown':
      shape(
        ctx,
        `M30 ${top + 8}L27 ${top - 13}L40 ${top - 4}L50 ${top - 18}L60 ${top - 4}L73 ${top - 13}L70 ${top + 8}Q50 ${top + 13} 30 ${top + 8}Z`,
        down(ctx, top - 18, top + 10, '#fff0b0', '#ffcf55', '#e2932a'),
        '#b56a14',
        1.4,
      );
      // The stones come after the outlined gold so that they sit on it.
      disc(ctx, 50, top + 3, 3.2, '#e23b3b');
      for (const x of [38, 62]) disc(ctx, x, top + 2, 2.2, '#37a9e8');
      break;
    case 'party':
      shape(ctx, `M36 ${top + 8}L52 ${top - 24}L65 ${top + 8}Q50 ${top + 13} 36 ${top + 8}Z`, color);
      line(ctx, `M42 ${top - 3}L60 ${top + 2}M46 ${top - 12}L57 ${top - 9}`, '#fff3b8', 3.4);
      disc(ctx, 52, top - 24, 4.6, '#ffe27a');
      break;
    case 'flower':
      at(ctx, 72, top + 10, () => {
        for (let i = 0; i < 5; i++) at(ctx, 0, 0, () => oval(ctx, 0, -6, 4.6, 5.6, color), { angle: i * 72 });
        disc(ctx, 0, 0, 3.8, '#ffd85c');
      });
      break;
    case 'bow':
      // The bow is drawn flat around its own origin and then tilted as a whole, so its loops and
      // knot need no turned coordinates.
      at(
        ctx,
        68,
        top + 8,
        () => {
          shape(ctx, 'M0 0L-14-9Q-17 0-14 9ZM0 0L14-9Q17 0 14 9Z', color);
          disc(ctx, 0, 0, 4.4, deep);
        },
        { angle: 24 },
      );
      break;
    case 'phones':
      line(ctx, `M20 ${eyeY}Q20 ${top - 9} 50 ${top - 9}Q80 ${top - 9} 80 ${eyeY}`, deep, 5);
      // The shading runs across each cup, from x to x + 12, and so has to be built per cup.
      for (const x of [13, 75]) box(ctx, x, eyeY - 9, 12, 22, 6, linear(ctx, x, 0, x + 12, 0, lighter(color, 0.25), color));
      break;
    case 'scarf':
      shape(ctx, 'M22 82Q50 97 78 82L80 92Q50 106 20 92Z', color);
      shape(ctx, 'M60 90L70 88L74 108H60Z', deep);
      break;
    case 'headband':
      shape(ctx, `M21 ${top + 15}Q50 ${top + 5} 79 ${top + 15}L79 ${top + 22}Q50 ${top + 12} 21 ${top + 22}Z`, color);
      // At x = 50 the band's curves pass through `top` + 10 and `top` + 17, and 13.5 is halfway
      // between them. Bending the band differently moves that middle.
      disc(ctx, 50, top + 13.5, 4, '#ffffff');
      break;
    case 'leaf':
      line(ctx, `M50 ${top + 3}V${top - 9}`, '#3f8f3a', 2.6);
      shape(
        ctx,
        `M50 ${top - 8}Q38 ${top - 22} 30 ${top - 10}Q38 ${top - 2} 50 ${top - 8}ZM50 ${top - 8}Q62 ${top - 22} 70 ${top - 10}Q62 ${top - 2} 50 ${top - 8}Z`,
        '#62c05a',
      );
      break;
    // An empty case, so the `switch` names every member of `Extra` and bare heads pass through
    // without painting.
    case 'none':
  }
}
