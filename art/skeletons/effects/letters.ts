import { ramps, type RampName } from '../../palette';
import type { Picture } from '../../pipeline/atlas';
import { down, fade, word } from '../../pipeline/draw';

/** One character of a big word: lit face, white edge, deep rim. Its picture is a square of 1.3 times its size. */
export function letter(char: string, size: number, tone: RampName = 'gold', rim: RampName = tone): Picture {
  const { light, mid, deep } = ramps[tone];
  const dark = rim === 'gold' ? '#7a2413' : ramps[rim].lip;
  const side = Math.round(size * 1.3);
  const half = side / 2;
  return {
    name: `${char}_${size}_${tone}_${rim}`,
    size: [side, side],
    draw(ctx) {
      const face = down(ctx, half - size * 0.46, half + size * 0.46, '#ffffff', [0.22, light], [0.55, mid], deep);
      word(ctx, char, half, half + size * 0.035, { size, fill: dark, lines: [[fade(dark, 0.85), size * 0.2]] });
      word(ctx, char, half, half, {
        size,
        fill: face,
        lines: [
          [dark, size * 0.17],
          ['#fff8e2', size * 0.075],
        ],
      });
    },
  };
}

/** A whole word as one picture, for slots whose word the program chooses. */
export function wholeWord(name: string, text: string, size: number, tone: RampName = 'gold'): Picture {
  const letters = [...text].map(char => letter(char, size, tone));
  const step = size * 0.98;
  const side = letters[0].size[0];
  return {
    name,
    size: [Math.ceil(side + step * (letters.length - 1)), side],
    draw(ctx) {
      for (const one of letters) {
        one.draw(ctx);
        ctx.translate(step, 0);
      }
    },
  };
}
