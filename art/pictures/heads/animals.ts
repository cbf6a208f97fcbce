/*
 * Draws an animal's head and shoulders from a small description of ears, coat and colours.
 * `animal` lays down the body, calls the private `ears`, covers their roots with the head and then
 * adds markings and a face, for which it borrows `eyes`, `cheeks` and `mouth` from the features.
 * Nothing is kept between calls; what ties the steps together is the order in which they paint
 * over each other on the given context.
 */
import { at, darker, disc, down, fade, lighter, line, oval, radial, shape, type Ctx } from '../../pipeline/draw';
import { INK, eyes, cheeks, mouth, type Eyes, type Mouth } from './features';

type Ears = 'cat' | 'round' | 'long' | 'floppy' | 'mouse' | 'pig' | 'horns' | 'side' | 'tuft' | 'none';
type Coat = 'plain' | 'panda' | 'tiger' | 'mask' | 'patch' | 'blaze' | 'mane' | 'penguin' | 'owl' | 'frog' | 'bird';
/**
 * Runs the same drawing once per side, with `side` as the sign that mirrors positions and tilts.
 * `inner` is used by the kinds that show the inside of the ear and ignored by the others.
 */
function ears(ctx: Ctx, kind: Ears, fur: string, inner: string) {
  for (const side of [-1, 1]) {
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
          // Centred on the moved origin, which lies at y = 20. With a half height of 20 the ear
          // would just touch the top of the box if upright; the tilt brings it slightly lower.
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

export interface Animal {
  ears: Ears;
  coat?: Coat;
  fur: string;
  light?: string;
  eyes?: Eyes;
  mouth?: Mouth;
}
/**
 * `light` defaults to a paler `fur`, and it colours the mask, the blaze, the owl's rings and the
 * muzzle. Setting `fur` alone therefore gives a matching animal.
 */
export function animal(
  ctx: Ctx,
  { ears: earKind, coat = 'plain', fur, light = lighter(fur, 0.55), eyes: eyeKind = 'open', mouth: mouthKind = 'cat' }: Animal,
) {
  const shade = darker(fur, 0.16);
  if (coat === 'mane')
    for (let i = 0; i < 16; i++) at(ctx, 50, 55, () => oval(ctx, 0, -36, 9, 12, i % 2 ? '#b8622a' : '#c9732f'), { angle: i * 22.5 });
  oval(ctx, 50, 104, 32, 26, shade);
  ears(ctx, earKind, coat === 'panda' ? INK : fur, coat === 'panda' ? '#4a4955' : '#ffb9b0');
  if (coat === 'frog') for (const x of [33, 67]) disc(ctx, x, 32, 12, fur);
  // The gradient's centre (42, 40) is up and to the left of the head's own centre, which gives the
  // head its roundness.
  oval(ctx, 50, 56, 35, 31, radial(ctx, 42, 40, 58, lighter(fur, 0.18), [0.6, fur], shade));
  if (coat === 'tiger')
    for (const d of [-1, 1]) line(ctx, `M${50 + d * 33} 52L${50 + d * 23} 55M${50 + d * 32} 63L${50 + d * 23} 64`, INK, 3.4);
  if (coat === 'tiger') line(ctx, 'M50 27V36M41 29L43 36M59 29L57 36', INK, 3.4);
  if (coat === 'mask') shape(ctx, 'M16 60Q30 56 50 70Q70 56 84 60Q78 87 50 87Q22 87 16 60Z', light);
  // One-sided by intent of the numbers: the patch around (64, 50) lies under the eye at 65 and has
  // no partner on the left.
  if (coat === 'patch') oval(ctx, 64, 50, 12, 14, darker(fur, 0.3));
  if (coat === 'blaze') shape(ctx, 'M45 25Q50 23 55 25L62 66Q50 82 38 66Z', light);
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
  if (coat === 'panda') {
    for (const x of [37, 63]) {
      disc(ctx, x, 53, 4, '#ffffff');
      disc(ctx, x, 53.5, 2.6, INK);
    }
  } else eyes(ctx, eyeKind, 52, coat === 'owl' ? 14 : 15);
  // A beak replaces the muzzle, and the return keeps the nose and mouth below from being painted
  // over it.
  if (coat === 'owl' || coat === 'penguin' || coat === 'bird') {
    shape(ctx, 'M43 60Q50 56 57 60Q54 70 50 71Q46 70 43 60Z', down(ctx, 57, 71, '#ffc357', '#ee8b28'));
    cheeks(ctx, 64, 24);
    return;
  }
  if (earKind === 'pig') {
    oval(ctx, 50, 64, 11, 8, darker(fur, 0.12));
    for (const x of [46, 54]) oval(ctx, x, 64, 2, 3, darker(fur, 0.5));
    line(ctx, 'M45 76Q50 80 55 76', INK, 2.2);
  } else {
    // Muzzle first, then nose and glint. The nose ends at about 66, which leaves the mouth line at
    // 69 free beneath it.
    oval(ctx, 50, 68, 14, 11, fade(light, 0.9));
    oval(ctx, 50, 62.5, 5, 3.6, INK);
    oval(ctx, 48.6, 61.4, 1.6, 0.9, 'rgba(255,255,255,.7)');
    mouth(ctx, mouthKind, 69);
  }
  cheeks(ctx, 65, 25);
}
