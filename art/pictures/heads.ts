/*
 * Paints a series of square portraits from the `rows` table and returns them as PNG files.
 * `drawHeads` passes each row with its index to `drawHead`, which lays a backdrop, picks the host,
 * a person or an animal, and puts the row's extra on top. `person` and `animal` share `eyes`,
 * `cheeks` and `mouth`. Everything lands on one canvas where later shapes cover earlier ones, so
 * the order of the calls is part of the picture. A row's position matters too: it decides the file
 * name, the ground colour and the seed for the spots behind the head.
 */
import { png } from '../pipeline/atlas';
import {
  at,
  box,
  clipped,
  darker,
  dice,
  disc,
  down,
  fade,
  lighter,
  linear,
  oval,
  paint,
  radial,
  shadowed,
  shape,
  type Ctx,
} from '../pipeline/draw';
import type { OutFile } from '../pipeline/job';
import { host } from './host';

/*
 * Portraits put together from parts: who it is stands in a table, one row a head. Drawn in a box of 100 × 100.
 */

const INK = '#2b2a33';
/**
 * Leaves the fill undefined so that the path is stroked and not filled.
 */
const line = (ctx: Ctx, path: string, color: string, width: number) => shape(ctx, path, undefined, color, width);

type Eyes = 'open' | 'happy' | 'wink' | 'big' | 'calm';
/**
 * Draws a pair mirrored around x = 50. `gap` is the distance from the middle to one eye, so 15
 * puts them at 35 and 65; `y` is the height of their centres.
 */
function eyes(ctx: Ctx, kind: Eyes, y: number, gap: number) {
  for (const side of [-1, 1]) {
    const x = 50 + side * gap;
    // A wink closes just the eye with the larger x; the other one falls through to the last branch
    // and is drawn open. The curve's control point lies above its ends here, which makes an arch,
    // while 'calm' has it below and sags.
    if (kind === 'happy' || (kind === 'wink' && side > 0))
      line(ctx, `M${x - 4.5} ${y + 1.5}Q${x} ${y - 5} ${x + 4.5} ${y + 1.5}`, INK, 2.6);
    else if (kind === 'calm') line(ctx, `M${x - 4.5} ${y - 1}Q${x} ${y + 4} ${x + 4.5} ${y - 1}`, INK, 2.6);
    else {
      // The glints are placed in parts of `r`, so they keep their place in both sizes. For an open
      // eye at (35, 52) the white dot is at about (36.3, 50.15) with a radius of 1.48. Its x
      // offset is not mirrored, so both eyes catch the light from the same side.
      const r = kind === 'big' ? 4.8 : 3.7;
      oval(ctx, x, y, r, r * 1.25, INK);
      disc(ctx, x + r * 0.35, y - r * 0.5, r * 0.4, '#ffffff');
      if (kind === 'big') disc(ctx, x - r * 0.35, y + r * 0.5, r * 0.22, 'rgba(255,255,255,.8)');
    }
  }
}
/**
 * To be called after the face is filled, since the head would otherwise cover the blush. `gap` is
 * again measured from the middle: 25 gives ovals at 25 and 75.
 */
function cheeks(ctx: Ctx, y: number, gap: number, color = '#ff8f86') {
  for (const side of [-1, 1]) oval(ctx, 50 + side * gap, y, 5, 3.2, fade(color, 0.55));
}
type Mouth = 'smile' | 'open' | 'cat' | 'tongue' | 'grin';
/**
 * `y` is roughly the height of the corners, and the shapes hang down from there. The last branch
 * takes both 'open' and 'tongue'; a new kind added to the type without a branch of its own would
 * also land there, with no complaint from the compiler.
 */
function mouth(ctx: Ctx, kind: Mouth, y: number) {
  if (kind === 'smile') line(ctx, `M44 ${y}Q50 ${y + 6} 56 ${y}`, INK, 2.4);
  else if (kind === 'cat') line(ctx, `M43 ${y}Q46.5 ${y + 5} 50 ${y}Q53.5 ${y + 5} 57 ${y}`, INK, 2.2);
  else if (kind === 'grin')
    shape(ctx, `M42 ${y - 1}Q50 ${y + 1} 58 ${y - 1}Q57 ${y + 8} 50 ${y + 8}Q43 ${y + 8} 42 ${y - 1}Z`, '#ffffff', INK, 1.8);
  else {
    shape(ctx, `M43 ${y - 1}Q50 ${y + 1} 57 ${y - 1}Q57 ${y + 9} 50 ${y + 9}Q43 ${y + 9} 43 ${y - 1}Z`, '#8c2f34');
    oval(ctx, 50, y + 6, 4, 2.8, '#ff8d86');
    // The tongue reaches y + 13 while the opening ends at y + 9, so 4 units hang over the lip. It
    // has to come after the opening to lie on top of it.
    if (kind === 'tongue') oval(ctx, 50, y + 9, 3.6, 4, '#ff8d86');
  }
}

type Extra =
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
 * Two heights fit one set of things to different heads: `top` is where headwear rests and `eyeY`
 * is the line of the eyes. Hats use the first, glasses the second, headphones both, and the scarf
 * neither. Crown, shades, monocle and leaf have fixed colours and take nothing from `color`.
 */
function extra(ctx: Ctx, kind: Extra, color: string, top: number, eyeY: number) {
  const deep = darker(color, 0.28);
  switch (kind) {
    case 'glasses':
      // The lenses stay at 38 and 62 for any head. People's eyes lie at 36.5 and 63.5 and most
      // animals' at 35 and 65, which a radius of 9 still encloses.
      for (const x of [38, 62]) disc(ctx, x, eyeY, 9, 'rgba(255,255,255,.25)', deep, 2.4);
      // The bridge from 47 to 53 joins the inner rims, 38 + 9 and 62 - 9. The arms start at the
      // outer rims, 29 and 71, so a change of radius or centre has to be carried over here.
      line(ctx, `M47 ${eyeY}H53M29 ${eyeY - 1}L23 ${eyeY - 4}M71 ${eyeY - 1}L77 ${eyeY - 4}`, deep, 2.2);
      break;
    case 'shades':
      for (const x of [38, 62]) {
        // The gradient is made anew for each lens because its coordinates are those of the canvas,
        // not of the box; one shared gradient would shade the two lenses differently.
        box(ctx, x - 10, eyeY - 7, 20, 14, 6, linear(ctx, x - 10, eyeY - 7, x + 10, eyeY + 7, '#4b5a72', '#141a26'));
        line(ctx, `M${x - 5} ${eyeY + 2}L${x + 1} ${eyeY - 4}`, 'rgba(255,255,255,.6)', 2);
      }
      line(ctx, `M47 ${eyeY - 3}H53M28 ${eyeY - 4}L22 ${eyeY - 6}M72 ${eyeY - 4}L78 ${eyeY - 6}`, '#141a26', 2.6);
      break;
    case 'monocle':
      disc(ctx, 62, eyeY, 9, 'rgba(255,255,255,.25)', '#e0a63a', 2.4);
      line(ctx, `M70 ${eyeY + 4}Q74 ${eyeY + 16} 69 ${eyeY + 26}`, '#e0a63a', 1.6);
      break;
    case 'cap':
      shape(
        ctx,
        `M22 ${top + 14}Q22 ${top - 10} 50 ${top - 10}Q78 ${top - 10} 78 ${top + 14}Z`,
        down(ctx, top - 10, top + 14, lighter(color, 0.2), color),
      );
      // The peak runs out to x = 90 on one side but starts at 20 on the other, so the cap looks to
      // the right.
      shape(ctx, `M20 ${top + 13}Q54 ${top + 3} 90 ${top + 15}Q60 ${top + 11} 20 ${top + 17}Z`, deep);
      disc(ctx, 50, top - 10, 3, deep);
      break;
    case 'straw':
      // Brim, then dome, then ribbon: the dome hides the middle of the brim. The ribbon repeats
      // the dome's lower curve exactly, so the two edges meet; change one and the other must
      // follow.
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
      // On a person, with `top` at 18, the bobble's centre is at 4 and its edge at -3, so the clip
      // in `drawHead` trims a little off it.
      disc(ctx, 50, top - 14, 7, '#fff6e6');
      break;
    case 'crown':
      // The middle point rises 18 above `top`. On a person that is exactly y = 0, the edge of the
      // picture, so a taller crown would lose its tip.
      shape(
        ctx,
        `M30 ${top + 8}L27 ${top - 13}L40 ${top - 4}L50 ${top - 18}L60 ${top - 4}L73 ${top - 13}L70 ${top + 8}Q50 ${top + 13} 30 ${top + 8}Z`,
        down(ctx, top - 18, top + 10, '#fff0b0', '#ffcf55', '#e2932a'),
        '#b56a14',
        1.4,
      );
      disc(ctx, 50, top + 3, 3.2, '#e23b3b');
      for (const x of [38, 62]) disc(ctx, x, top + 2, 2.2, '#37a9e8');
      break;
    case 'party':
      // The tallest of the hats: the tip is 24 above `top` and the ball on it adds 4.6. With the
      // usual 25 of an animal the tip stays inside at 1, but on a person it would be at -6 and cut
      // off.
      shape(ctx, `M36 ${top + 8}L52 ${top - 24}L65 ${top + 8}Q50 ${top + 13} 36 ${top + 8}Z`, color);
      line(ctx, `M42 ${top - 3}L60 ${top + 2}M46 ${top - 12}L57 ${top - 9}`, '#fff3b8', 3.4);
      disc(ctx, 52, top - 24, 4.6, '#ffe27a');
      break;
    case 'flower':
      at(ctx, 72, top + 10, () => {
        // One petal, drawn above the origin and turned in steps of 72 degrees, gives five around a
        // full circle. The inner `at` moves nothing and is there for the turn. The yellow centre
        // comes last to cover the petals' inner ends.
        for (let i = 0; i < 5; i++) at(ctx, 0, 0, () => oval(ctx, 0, -6, 4.6, 5.6, color), { angle: i * 72 });
        disc(ctx, 0, 0, 3.8, '#ffd85c');
      });
      break;
    case 'bow':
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
      // The band ends at x = 20 and 80, inside the cups that span 13 to 25 and 75 to 87, so
      // drawing the cups afterwards hides its ends.
      line(ctx, `M20 ${eyeY}Q20 ${top - 9} 50 ${top - 9}Q80 ${top - 9} 80 ${eyeY}`, deep, 5);
      for (const x of [13, 75]) box(ctx, x, eyeY - 9, 12, 22, 6, linear(ctx, x, 0, x + 12, 0, lighter(color, 0.25), color));
      break;
    case 'scarf':
      // Fixed coordinates suffice because both kinds of body have their neck at about this height.
      // The loose end runs to 108 and is cut by the picture's edge.
      shape(ctx, 'M22 82Q50 97 78 82L80 92Q50 106 20 92Z', color);
      shape(ctx, 'M60 90L70 88L74 108H60Z', deep);
      break;
    case 'headband':
      shape(ctx, `M21 ${top + 15}Q50 ${top + 5} 79 ${top + 15}L79 ${top + 22}Q50 ${top + 12} 21 ${top + 22}Z`, color);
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
    case 'none':
  }
}

type Ears = 'cat' | 'round' | 'long' | 'floppy' | 'mouse' | 'pig' | 'horns' | 'side' | 'tuft' | 'none';
type Coat = 'plain' | 'panda' | 'tiger' | 'mask' | 'patch' | 'blaze' | 'mane' | 'penguin' | 'owl' | 'frog' | 'bird';
/**
 * Has to run before the head is filled, because the head then covers the roots of the ears. With
 * 'none' the loop matches no branch and paints nothing.
 */
function ears(ctx: Ctx, kind: Ears, fur: string, inner: string) {
  for (const side of [-1, 1]) {
    // Turns a distance from the middle into a mirrored coordinate: `x(32)` is 18 on the first pass
    // and 82 on the second. One path text therefore serves both ears.
    const x = (offset: number) => 50 + side * offset;
    if (kind === 'cat') {
      shape(ctx, `M${x(32)} 44L${x(29)} 15Q${x(15)} 20 ${x(8)} 30Z`, fur);
      shape(ctx, `M${x(28)} 36L${x(26.5)} 22Q${x(19)} 25 ${x(15)} 30Z`, inner);
    } else if (kind === 'round' || kind === 'mouse') {
      const r = kind === 'mouse' ? 15 : 10.5;
      disc(ctx, x(kind === 'mouse' ? 27 : 24), kind === 'mouse' ? 28 : 30, r, fur);
      disc(ctx, x(kind === 'mouse' ? 27 : 24), kind === 'mouse' ? 28 : 30, r * 0.62, inner);
    } else if (kind === 'long') {
      at(
        ctx,
        x(13),
        20,
        () => {
          oval(ctx, 0, 0, 8, 20, fur);
          oval(ctx, 0, 1, 4.2, 14, inner);
        },
        { angle: side * 10 },
      );
    } else if (kind === 'floppy') at(ctx, x(32), 50, () => oval(ctx, 0, 0, 9, 19, darker(fur, 0.22)), { angle: side * -14 });
    else if (kind === 'pig') shape(ctx, `M${x(30)} 42L${x(32)} 20Q${x(16)} 18 ${x(9)} 28Z`, darker(fur, 0.08));
    else if (kind === 'side') {
      oval(ctx, x(34), 46, 10, 8, fur, undefined, 0, side * 0.4);
      oval(ctx, x(34), 46, 6, 4.6, inner, undefined, 0, side * 0.4);
    } else if (kind === 'horns') {
      shape(ctx, `M${x(14)} 30Q${x(18)} 18 ${x(26)} 14Q${x(27)} 26 ${x(22)} 33Z`, '#f3dfb0');
      oval(ctx, x(34), 42, 9, 5.5, darker(fur, 0.12), undefined, 0, side * 0.3);
    } else if (kind === 'tuft') shape(ctx, `M${x(30)} 38L${x(30)} 18Q${x(19)} 22 ${x(12)} 30Z`, darker(fur, 0.2));
  }
}

/**
 * Only `ears` and `fur` are needed; `animal` fills in the rest. Some choices have no effect with
 * some coats: a frog ignores `eyes` and `mouth`, a panda ignores `eyes`, and those with a beak
 * ignore `mouth`.
 */
interface Animal {
  ears: Ears;
  coat?: Coat;
  fur: string;
  light?: string;
  eyes?: Eyes;
  mouth?: Mouth;
}
/**
 * Works from back to front: mane, body, ears, head, markings, then the face. The coats 'frog',
 * 'penguin', 'owl' and 'bird' finish the face themselves and return early; the others go on to a
 * snout or muzzle.
 */
function animal(
  ctx: Ctx,
  { ears: earKind, coat = 'plain', fur, light = lighter(fur, 0.55), eyes: eyeKind = 'open', mouth: mouthKind = 'cat' }: Animal,
) {
  const shade = darker(fur, 0.16);
  // Sixteen tufts at 22.5 degrees close the circle, and the even count keeps the two colours
  // alternating where the last meets the first. The head, drawn later, covers their inner ends.
  if (coat === 'mane')
    for (let i = 0; i < 16; i++) at(ctx, 50, 55, () => oval(ctx, 0, -36, 9, 12, i % 2 ? '#b8622a' : '#c9732f'), { angle: i * 22.5 });
  oval(ctx, 50, 104, 32, 26, shade);
  ears(ctx, earKind, coat === 'panda' ? INK : fur, coat === 'panda' ? '#4a4955' : '#ffb9b0');
  // The bumps for the eyes go under the head in the same fur colour so that they grow out of it.
  // The whites are added at the same centres further down, after the head.
  if (coat === 'frog') for (const x of [33, 67]) disc(ctx, x, 32, 12, fur);
  oval(ctx, 50, 56, 35, 31, radial(ctx, 42, 40, 58, lighter(fur, 0.18), [0.6, fur], shade));
  if (coat === 'tiger')
    for (const d of [-1, 1]) line(ctx, `M${50 + d * 33} 52L${50 + d * 23} 55M${50 + d * 32} 63L${50 + d * 23} 64`, INK, 3.4);
  if (coat === 'tiger') line(ctx, 'M50 27V36M41 29L43 36M59 29L57 36', INK, 3.4);
  if (coat === 'mask') shape(ctx, 'M16 60Q30 56 50 70Q70 56 84 60Q78 87 50 87Q22 87 16 60Z', light);
  if (coat === 'patch') oval(ctx, 64, 50, 12, 14, darker(fur, 0.3));
  if (coat === 'blaze') shape(ctx, 'M45 25Q50 23 55 25L62 66Q50 82 38 66Z', light);
  // The dark patches must be there before the eyes, which are set into them below.
  if (coat === 'panda') for (const d of [-1, 1]) oval(ctx, 50 + d * 14, 53, 8.5, 11, INK, undefined, 0, d * 0.5);
  if (coat === 'penguin') shape(ctx, 'M50 44Q56 32 68 35Q82 42 77 62Q70 87 50 87Q30 87 23 62Q18 42 32 35Q44 32 50 44Z', '#ffffff');
  if (coat === 'owl') for (const x of [36, 64]) disc(ctx, x, 52, 14, light, darker(fur, 0.25), 1.6);
  if (coat === 'frog') {
    for (const x of [33, 67]) {
      disc(ctx, x, 32, 8, '#ffffff');
      disc(ctx, x, 32, 4.6, INK);
      disc(ctx, x + 1.6, 30, 1.7, '#ffffff');
    }
    line(ctx, 'M32 62Q50 76 68 62', INK, 2.6);
    cheeks(ctx, 62, 27);
    return;
  }
  // `eyes` draws in INK, which would vanish on patches of the same INK, so the panda gets white
  // eyes with dark pupils instead.
  if (coat === 'panda') {
    for (const x of [37, 63]) {
      disc(ctx, x, 53, 4, '#ffffff');
      disc(ctx, x, 53.5, 2.6, INK);
    }
  } else eyes(ctx, eyeKind, 52, coat === 'owl' ? 14 : 15);
  if (coat === 'owl' || coat === 'penguin' || coat === 'bird') {
    shape(ctx, 'M43 60Q50 56 57 60Q54 70 50 71Q46 70 43 60Z', down(ctx, 57, 71, '#ffc357', '#ee8b28'));
    cheeks(ctx, 64, 24);
    return;
  }
  // The pig is known by its ears, as there is no coat for it. It gets nostrils and a fixed smile,
  // so its row's `mouth` is not used.
  if (earKind === 'pig') {
    oval(ctx, 50, 64, 11, 8, darker(fur, 0.12));
    for (const x of [46, 54]) oval(ctx, x, 64, 2, 3, darker(fur, 0.5));
    line(ctx, 'M45 76Q50 80 55 76', INK, 2.2);
  } else {
    oval(ctx, 50, 68, 14, 11, fade(light, 0.9));
    oval(ctx, 50, 62.5, 5, 3.6, INK);
    oval(ctx, 48.6, 61.4, 1.6, 0.9, 'rgba(255,255,255,.7)');
    mouth(ctx, mouthKind, 69);
  }
  cheeks(ctx, 65, 25);
}

type Hair = 'short' | 'fringe' | 'bob' | 'bun' | 'tails' | 'curly' | 'long' | 'spiky' | 'bald' | 'side' | 'braids' | 'quiff';
/**
 * `drawHead` tells a person from an animal by the presence of `hair`, so that key must stay
 * required here and must not appear in `Animal`.
 */
interface Person {
  hair: Hair;
  tone: string;
  skin?: string;
  shirt: string;
  eyes?: Eyes;
  mouth?: Mouth;
  beard?: boolean;
}
/**
 * The hair comes in two layers: some styles first paint a part behind the head, then shirt, neck,
 * ears and face follow, and the `switch` adds the part in front. Features come last, so that a
 * fringe cannot hide them.
 */
function person(ctx: Ctx, { hair, tone, skin = '#ffd9b8', shirt, eyes: eyeKind = 'open', mouth: mouthKind = 'smile', beard }: Person) {
  const dark = darker(tone, 0.25);
  // what hangs behind the head
  if (hair === 'long') shape(ctx, 'M19 50Q17 16 50 16Q83 16 81 50Q82 78 86 96H14Q18 78 19 50Z', dark);
  if (hair === 'bob') shape(ctx, 'M18 52Q16 18 50 18Q84 18 82 52Q84 74 78 80H22Q16 74 18 52Z', dark);
  if (hair === 'tails') for (const x of [12, 88]) oval(ctx, x, 56, 11, 20, dark, undefined, 0, x < 50 ? 0.3 : -0.3);
  // Four beads a side, 10 apart and 6.4 in half height, so they overlap into a plait. They drift
  // outwards by one unit each: on the left the last is at (16, 88).
  if (hair === 'braids')
    for (const x of [19, 81]) for (let i = 0; i < 4; i++) oval(ctx, x + (x < 50 ? -i : i), 58 + i * 10, 7, 6.4, i % 2 ? tone : dark);
  if (hair === 'bun') disc(ctx, 50, 15, 12, dark);
  // A step of 0.52 radians is about a twelfth of a turn, so twelve curls make a closed ring around
  // the head.
  if (hair === 'curly')
    for (let i = 0; i < 12; i++) disc(ctx, 50 + Math.cos(i * 0.52 + 2.9) * 32, 46 + Math.sin(i * 0.52 + 2.9) * 30, 11, dark);
  shape(ctx, 'M12 108Q14 85 40 83H60Q86 85 88 108Z', down(ctx, 83, 104, lighter(shirt, 0.15), shirt));
  shape(ctx, 'M40 76H60V86Q50 95 40 86Z', darker(skin, 0.14));
  for (const x of [22, 78]) disc(ctx, x, 57, 6, darker(skin, 0.06));
  shape(ctx, 'M22 50Q22 24 50 24Q78 24 78 50Q78 84 50 84Q22 84 22 50Z', radial(ctx, 44, 44, 50, lighter(skin, 0.3), skin));
  // One gradient in canvas coordinates serves every front style, so light and dark fall at the
  // same height whatever the cut.
  const fill = down(ctx, 16, 56, lighter(tone, 0.18), tone);
  switch (hair) {
    case 'short':
      shape(ctx, 'M20 52Q16 18 50 17Q84 18 80 52Q76 38 66 35Q48 41 30 35Q24 40 20 52Z', fill);
      break;
    case 'side':
      shape(ctx, 'M20 52Q14 20 48 17Q84 16 80 52Q78 40 70 36Q50 40 34 30Q30 42 20 52Z', fill);
      break;
    case 'quiff':
      shape(ctx, 'M21 50Q16 30 30 24Q34 8 62 13Q86 20 79 50Q76 36 66 33Q46 36 30 34Q24 40 21 50Z', fill);
      break;
    // These five share one front and differ by what was painted behind the face; 'fringe' has
    // nothing there.
    case 'fringe':
    case 'bob':
    case 'long':
    case 'tails':
    case 'braids':
      shape(ctx, 'M20 54Q14 17 50 17Q86 17 80 54Q78 44 74 40Q62 44 56 34Q52 42 40 42Q34 42 33 38Q24 42 20 54Z', fill);
      break;
    case 'bun':
      shape(ctx, 'M21 50Q18 18 50 18Q82 18 79 50Q74 34 50 32Q26 34 21 50Z', fill);
      break;
    case 'curly':
      // The curls form a shallow arch from x = 26 to 75: the outermost are at y = 38.4 and the
      // middle two at 31.2.
      for (let i = 0; i < 8; i++) disc(ctx, 26 + i * 7, 30 + Math.abs(i - 3.5) * 2.4, 8.4, fill);
      break;
    case 'spiky':
      shape(ctx, 'M20 50L14 30L26 32L26 14L39 23L49 8L58 22L72 13L73 31L86 29L80 50Q74 38 62 37Q50 42 38 37Q26 38 20 50Z', fill);
      break;
    case 'bald':
      shape(ctx, 'M21 54Q18 44 24 38Q28 46 25 58ZM79 54Q82 44 76 38Q72 46 75 58Z', fill);
      oval(ctx, 42, 32, 8, 3.4, 'rgba(255,255,255,.4)', undefined, 0, -0.3);
  }
  const browTone = hair === 'bald' ? dark : darker(tone, 0.3);
  line(ctx, 'M31 44Q36 41 41 43.5M59 43.5Q64 41 69 44', browTone, 2.4);
  eyes(ctx, eyeKind, 54, 13.5);
  line(ctx, 'M49 60Q51 62 49.5 63', darker(skin, 0.3), 1.8);
  // The beard covers the face from y = 60 to 91, so it has to precede the mouth at 70, which would
  // otherwise disappear under it.
  if (beard) shape(ctx, 'M24 60Q30 68 40 66Q50 63 60 66Q70 68 76 60Q74 90 50 91Q26 90 24 60Z', down(ctx, 60, 90, tone, lighter(tone, 0.2)));
  cheeks(ctx, 64, 21);
  mouth(ctx, mouthKind, 70);
}

/**
 * Names and colours are matched by position alone; a colour inserted in the list shifts the ones
 * after it unless the name goes in at the same place.
 */
const [black, brown, auburn, blond, grey, violet, pink, blue] = [
  '#2e2a34',
  '#5a3a26',
  '#a2492a',
  '#e0a84a',
  '#b9bcc4',
  '#7a55c0',
  '#f07aa6',
  '#3c7fd0',
];
const tan = '#e9b48c';
/**
 * A skin tone for the table. Inside `extra` a local of the same name hides it.
 */
const deep = '#b97a52';

type Row = [who: Animal | Person | 'host', extra: Extra, extraColor: string];
// prettier-ignore
const rows: Row[] = [
  ['host', 'none', ''],
  [{ hair: 'fringe', tone: brown, shirt: '#ff8f6b', eyes: 'big' }, 'flower', '#ff7da3'],
  [{ ears: 'cat', fur: '#f6a24a', coat: 'tiger', eyes: 'big' }, 'none', ''],
  [{ hair: 'short', tone: black, shirt: '#3f9fe0', mouth: 'grin' }, 'none', ''],
  [{ ears: 'round', fur: '#fbf8f2', coat: 'panda' }, 'leaf', ''],
  [{ hair: 'bun', tone: grey, shirt: '#8d5bb5', eyes: 'happy' }, 'glasses', '#a2492a'],
  [{ ears: 'long', fur: '#fff3ee', eyes: 'big' }, 'bow', '#ff6f91'],
  [{ hair: 'quiff', tone: black, shirt: '#2f3b52', mouth: 'smile' }, 'shades', '#333333'],
  [{ ears: 'cat', fur: '#ef7f3a', coat: 'mask', light: '#fff1e0', eyes: 'happy' }, 'none', ''],
  [{ hair: 'tails', tone: black, shirt: '#ffd05c', eyes: 'wink', mouth: 'open' }, 'none', ''],
  [{ ears: 'pig', fur: '#ffb4bd', eyes: 'happy' }, 'none', ''],
  [{ hair: 'bald', tone: grey, shirt: '#4f8f6a', eyes: 'happy', beard: true }, 'none', ''],
  [{ ears: 'none', fur: '#74c95e', coat: 'frog' }, 'crown', ''],
  [{ hair: 'long', tone: auburn, shirt: '#37b5a0', eyes: 'big' }, 'headband', '#ff8f6b'],
  [{ ears: 'floppy', fur: '#e7b878', coat: 'blaze', light: '#fff4e2', mouth: 'tongue' }, 'none', ''],
  [{ hair: 'spiky', tone: blue, shirt: '#f5594e', mouth: 'grin' }, 'none', ''],
  [{ ears: 'none', fur: '#39455c', coat: 'penguin' }, 'scarf', '#f5594e'],
  [{ hair: 'curly', tone: brown, skin: tan, shirt: '#f0b03c', eyes: 'happy', mouth: 'open' }, 'none', ''],
  [{ ears: 'mouse', fur: '#b9bfd0', eyes: 'big' }, 'none', ''],
  [{ hair: 'side', tone: brown, shirt: '#5c6bd0' }, 'glasses', '#333333'],
  [{ ears: 'round', fur: '#a9714a', mouth: 'smile' }, 'straw', '#e2452f'],
  [{ hair: 'bob', tone: black, shirt: '#ff6f91', eyes: 'calm' }, 'none', ''],
  [{ ears: 'none', fur: '#ffd84e', coat: 'bird', eyes: 'big' }, 'none', ''],
  [{ hair: 'short', tone: grey, skin: tan, shirt: '#b5623a', eyes: 'happy', mouth: 'grin' }, 'cap', '#2f7d6a'],
  [{ ears: 'round', fur: '#f2b04a', coat: 'mane', eyes: 'open' }, 'none', ''],
  [{ hair: 'braids', tone: auburn, shirt: '#63b04f', eyes: 'open', mouth: 'open' }, 'straw', '#63b04f'],
  [{ ears: 'cat', fur: '#59606f', coat: 'mask', light: '#eef1f6', eyes: 'open' }, 'none', ''],
  [{ hair: 'quiff', tone: blond, shirt: '#1f9e8a', eyes: 'wink' }, 'phones', '#f5594e'],
  [{ ears: 'tuft', fur: '#9c7a5c', coat: 'owl', eyes: 'big' }, 'monocle', ''],
  [{ hair: 'fringe', tone: pink, shirt: '#9a7be0', eyes: 'big', mouth: 'cat' }, 'none', ''],
  [{ ears: 'horns', fur: '#f7efe6', coat: 'patch' }, 'none', ''],
  [{ hair: 'bald', tone: brown, skin: deep, shirt: '#e08a2e', mouth: 'grin' }, 'none', ''],
  [{ ears: 'side', fur: '#9c6b46', coat: 'mask', light: '#ffdcb5', mouth: 'open' }, 'none', ''],
  [{ hair: 'long', tone: black, shirt: '#e2452f', eyes: 'calm' }, 'flower', '#ffd05c'],
  [{ ears: 'round', fur: '#a8b3c4', mouth: 'smile', eyes: 'calm' }, 'leaf', ''],
  [{ hair: 'short', tone: brown, shirt: '#ffb23e', eyes: 'big', mouth: 'tongue' }, 'beanie', '#3f9fe0'],
  [{ ears: 'cat', fur: '#f4f1ee', coat: 'patch', eyes: 'wink' }, 'bow', '#3f9fe0'],
  [{ hair: 'bun', tone: black, shirt: '#f0b03c', eyes: 'happy' }, 'none', ''],
  [{ ears: 'floppy', fur: '#c98a52', eyes: 'big', mouth: 'tongue' }, 'cap', '#f5594e'],
  [{ hair: 'side', tone: grey, shirt: '#39455c', eyes: 'open', beard: true }, 'glasses', '#7a5a2a'],
  [{ ears: 'long', fur: '#c9a27c', eyes: 'happy' }, 'straw', '#ff8f6b'],
  [{ hair: 'tails', tone: pink, shirt: '#ffffff', eyes: 'big', mouth: 'open' }, 'bow', '#9a7be0'],
  [{ ears: 'round', fur: '#fbf8f2', coat: 'panda' }, 'phones', '#ff8f6b'],
  [{ hair: 'spiky', tone: black, skin: tan, shirt: '#2f7d6a', mouth: 'grin' }, 'headband', '#e2452f'],
  [{ ears: 'pig', fur: '#ff9fae', eyes: 'open' }, 'crown', ''],
  [{ hair: 'curly', tone: grey, shirt: '#d05c86', eyes: 'happy', mouth: 'smile' }, 'glasses', '#8d5bb5'],
  [{ ears: 'none', fur: '#8fd06a', coat: 'frog' }, 'party', '#f5594e'],
  [{ hair: 'bob', tone: violet, shirt: '#2f3b52', eyes: 'wink' }, 'none', ''],
  [{ ears: 'cat', fur: '#ef7f3a', coat: 'mask', light: '#fff1e0' }, 'shades', ''],
  [{ hair: 'quiff', tone: auburn, shirt: '#5aa6ff', mouth: 'open' }, 'none', ''],
  [{ ears: 'mouse', fur: '#e8c9a8', eyes: 'happy' }, 'flower', '#ff6f91'],
  [{ hair: 'fringe', tone: blond, shirt: '#ff8f6b', eyes: 'happy' }, 'headband', '#37b5a0'],
  [{ ears: 'cat', fur: '#f6a24a', coat: 'tiger', mouth: 'open' }, 'headband', '#e2452f'],
  [{ hair: 'short', tone: black, skin: deep, shirt: '#ffd05c', mouth: 'grin' }, 'phones', '#37b5a0'],
  [{ ears: 'none', fur: '#39455c', coat: 'penguin' }, 'beanie', '#ffb23e'],
  [{ hair: 'braids', tone: black, shirt: '#f07aa6', eyes: 'big' }, 'none', ''],
  [{ ears: 'horns', fur: '#c98a52', coat: 'blaze', light: '#fff4e2' }, 'none', ''],
  [{ hair: 'side', tone: black, shirt: '#8d5bb5', eyes: 'calm' }, 'straw', '#8d5bb5'],
  [{ ears: 'long', fur: '#d9def0', eyes: 'open' }, 'glasses', '#5c6bd0'],
  [{ hair: 'long', tone: blond, shirt: '#ff6f91', eyes: 'big', mouth: 'open' }, 'crown', ''],
  [{ ears: 'round', fur: '#8c5a3a', coat: 'mask', light: '#f0d0a8' }, 'scarf', '#37b5a0'],
  [{ hair: 'bald', tone: grey, shirt: '#e2452f', eyes: 'calm' }, 'none', ''],
  [{ ears: 'none', fur: '#7fc8f0', coat: 'bird', eyes: 'open' }, 'cap', '#ffb23e'],
  [{ hair: 'bun', tone: auburn, shirt: '#37b5a0', eyes: 'big' }, 'glasses', '#e2452f'],
  [{ ears: 'floppy', fur: '#f6f0e6', coat: 'patch', mouth: 'tongue', eyes: 'happy' }, 'none', ''],
  [{ hair: 'spiky', tone: auburn, shirt: '#39455c', eyes: 'wink', mouth: 'open' }, 'none', ''],
  [{ ears: 'tuft', fur: '#c9b8a2', coat: 'owl', eyes: 'open' }, 'none', ''],
  [{ hair: 'bob', tone: brown, skin: tan, shirt: '#63b04f', eyes: 'happy', mouth: 'open' }, 'beanie', '#ff6f91'],
  [{ ears: 'cat', fur: '#6d5b8f', coat: 'mask', light: '#ece2ff', eyes: 'big' }, 'none', ''],
  [{ hair: 'short', tone: blond, shirt: '#e08a2e', eyes: 'open' }, 'cap', '#5c6bd0'],
  [{ ears: 'pig', fur: '#ffc6a8', eyes: 'wink' }, 'straw', '#3f9fe0'],
  [{ hair: 'curly', tone: black, skin: deep, shirt: '#f5594e', eyes: 'big', mouth: 'grin' }, 'none', ''],
  [{ ears: 'round', fur: '#f2b04a', coat: 'mane', eyes: 'happy', mouth: 'open' }, 'crown', ''],
  [{ hair: 'tails', tone: brown, shirt: '#5aa6ff', eyes: 'happy' }, 'flower', '#ffffff'],
  [{ ears: 'side', fur: '#7d5a44', coat: 'mask', light: '#ffdcb5', eyes: 'wink' }, 'party', '#37b5a0'],
  [{ hair: 'quiff', tone: grey, shirt: '#2f3b52', eyes: 'open' }, 'monocle', ''],
  [{ ears: 'round', fur: '#a8d8c8', eyes: 'big' }, 'none', ''],
  [{ hair: 'long', tone: violet, shirt: '#ffd05c', eyes: 'open' }, 'glasses', '#333333'],
  [{ ears: 'horns', fur: '#ffffff', eyes: 'happy' }, 'scarf', '#e2452f'],
  [{ hair: 'fringe', tone: black, shirt: '#37b5a0', eyes: 'big', mouth: 'cat' }, 'beanie', '#ffd05c'],
  [{ ears: 'cat', fur: '#3f414c', eyes: 'big' }, 'bow', '#ffd05c'],
  [{ hair: 'side', tone: auburn, shirt: '#f07aa6', mouth: 'open' }, 'shades', ''],
  ['host', 'crown', ''],
];

const grounds = ['#ffb86b', '#7cc7f2', '#a4d977', '#f59ab2', '#b7a2f0', '#ffd25e', '#6fd3bd', '#f58a6f', '#9fb6f5', '#e6c48f'];

function drawHead(ctx: Ctx, [who, extraKind, extraColor]: Row, index: number) {
  const roll = dice(index + 11);
  // Since 7 and 10 share no factor, the colours would repeat only after ten rows, and neighbours
  // always differ. The shift adds one more step every eight rows, so columns of the table do not
  // line up: row 0 takes colour 0, row 1 colour 7, and row 10 gives 71 % 10 = 1 instead of 0
  // again.
  const ground = grounds[(index * 7 + (index >> 3)) % grounds.length];
  ctx.fillStyle = linear(ctx, 0, 0, 100, 100, lighter(ground, 0.3), ground, darker(ground, 0.16)) as never;
  ctx.fillRect(0, 0, 100, 100);
  // Each spot takes three rolls, in the order x, y, radius. An extra roll in between would move
  // all the spots after it.
  for (let i = 0; i < 4; i++) disc(ctx, roll() * 100, roll() * 70, 8 + roll() * 20, 'rgba(255,255,255,.13)');
  clipped(
    ctx,
    () => ctx.rect(0, 0, 100, 100),
    () => {
      // The host must be dealt with before the test below: `in` throws on a string. The return
      // also lets the compiler narrow `who` to the two object types.
      if (who === 'host') {
        at(ctx, 50, 62, () => host(ctx, { leftArm: 'none', rightArm: 'none', legs: false }), { scale: 0.26 });
        if (extraKind !== 'none') at(ctx, 0, 0, () => extra(ctx, extraKind, extraColor, 15, 40));
        return;
      }
      const isPerson = 'hair' in who;
      shadowed(ctx, 'rgba(40,20,40,.3)', 6, 2, () => oval(ctx, 50, 58, 32, 30, darker(ground, 0.3)));
      if (isPerson) person(ctx, who);
      else animal(ctx, who);
      // The heights follow the heads: an animal's oval is centred at 56 with a half height of 31,
      // so its top is 25, and a person's hair begins near 18. Long ears and frogs wear their
      // things one unit lower. 54 and 52 are the heights at which `person` and `animal` place
      // their eyes.
      const tall = !isPerson && (who.ears === 'long' || who.coat === 'frog');
      extra(ctx, extraKind, extraColor || '#e2452f', isPerson ? 18 : tall ? 26 : 25, isPerson ? 54 : 52);
    },
  );
}

/** `head_1.png` and on: what players without a picture of their own look like. */
export function drawHeads(): OutFile[] {
  // File numbers start at 1, so row 0 becomes `head_1.png`. Inserting or moving a row renames the
  // pictures after it and also changes their grounds and spots; new rows belong at the end if
  // existing faces are to keep their numbers.
  return rows.map((row, i) => ({
    path: `head_${i + 1}.png`,
    data: png(
      paint(100, 100, 1.4, ctx => drawHead(ctx, row, i)),
      128,
    ),
  }));
}
