import { darker, disc, down, lighter, line, oval, radial, shape, type Ctx } from '../../pipeline/draw';
import { eyes, cheeks, mouth, type Eyes, type Mouth } from './features';

type Hair = 'short' | 'fringe' | 'bob' | 'bun' | 'tails' | 'curly' | 'long' | 'spiky' | 'bald' | 'side' | 'braids' | 'quiff';
export interface Person {
  hair: Hair;
  tone: string;
  skin?: string;
  shirt: string;
  eyes?: Eyes;
  mouth?: Mouth;
  beard?: boolean;
}
export function person(
  ctx: Ctx,
  { hair, tone, skin = '#ffd9b8', shirt, eyes: eyeKind = 'open', mouth: mouthKind = 'smile', beard }: Person,
) {
  const dark = darker(tone, 0.25);
  // what hangs behind the head
  if (hair === 'long') shape(ctx, 'M19 50Q17 16 50 16Q83 16 81 50Q82 78 86 96H14Q18 78 19 50Z', dark);
  if (hair === 'bob') shape(ctx, 'M18 52Q16 18 50 18Q84 18 82 52Q84 74 78 80H22Q16 74 18 52Z', dark);
  if (hair === 'tails') for (const x of [12, 88]) oval(ctx, x, 56, 11, 20, dark, undefined, 0, x < 50 ? 0.3 : -0.3);
  if (hair === 'braids')
    for (const x of [19, 81]) for (let i = 0; i < 4; i++) oval(ctx, x + (x < 50 ? -i : i), 58 + i * 10, 7, 6.4, i % 2 ? tone : dark);
  if (hair === 'bun') disc(ctx, 50, 15, 12, dark);
  if (hair === 'curly')
    for (let i = 0; i < 12; i++) disc(ctx, 50 + Math.cos(i * 0.52 + 2.9) * 32, 46 + Math.sin(i * 0.52 + 2.9) * 30, 11, dark);
  shape(ctx, 'M12 108Q14 85 40 83H60Q86 85 88 108Z', down(ctx, 83, 104, lighter(shirt, 0.15), shirt));
  shape(ctx, 'M40 76H60V86Q50 95 40 86Z', darker(skin, 0.14));
  for (const x of [22, 78]) disc(ctx, x, 57, 6, darker(skin, 0.06));
  shape(ctx, 'M22 50Q22 24 50 24Q78 24 78 50Q78 84 50 84Q22 84 22 50Z', radial(ctx, 44, 44, 50, lighter(skin, 0.3), skin));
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
  if (beard) shape(ctx, 'M24 60Q30 68 40 66Q50 63 60 66Q70 68 76 60Q74 90 50 91Q26 90 24 60Z', down(ctx, 60, 90, tone, lighter(tone, 0.2)));
  cheeks(ctx, 64, 21);
  mouth(ctx, mouthKind, 70);
}
