import { palette } from '../../palette';
import type { Picture } from '../../pipeline/atlas';
import { at, box, down, word } from '../../pipeline/draw';
import { drawFace, FACE, suitLetters } from '../../pictures/tiles/faces';

const honours: Record<string, [text: string, color: string]> = {
  E: ['東', '#1c2430'],
  S: ['南', '#1c2430'],
  W: ['西', '#1c2430'],
  N: ['北', '#1c2430'],
  F: ['發', '#0b7a4b'],
  Z: ['中', '#c62d28'],
};

/** A small tile as it lies on the table, seen from the front: 5w, 1t, 9b; winds E S W N; dragons Z F P; `?` lies face down. */
function tile(code: string): Picture {
  if (!/^([1-9][wtb]|[ESWNFZP?])$/.test(code)) throw new Error(`"${code}" is no tile`);
  const [w, h] = [56, 80];
  return {
    name: `tile_${code === '?' ? 'back' : code}`,
    size: [w, h],
    draw(ctx) {
      box(ctx, 1, 6, w - 2, h - 7, 8, down(ctx, 40, h, palette.jade, palette.jadeDeep));
      if (code === '?')
        return box(ctx, 1, 1, w - 2, h - 10, 8, down(ctx, 0, h, '#7ce8bf', palette.jade, palette.jadeDeep), '#ffffff55', 1.5);
      box(ctx, 1, 1, w - 2, h - 8, 8, palette.ivoryDeep);
      box(ctx, 1, 1, w - 2, h - 11, 8, down(ctx, 0, h, '#ffffff', [0.3, palette.ivory], '#f3ead6'));
      const suit = suitLetters[code[1]];
      if (suit !== undefined)
        at(ctx, 7, 5, () => {
          ctx.scale((w - 14) / FACE.width, (h - 20) / FACE.height);
          drawFace(ctx, suit, Number(code[0]) - 1);
        });
      else if (code === 'P') box(ctx, 12, 12, w - 24, h - 33, 4, undefined, '#1d4b93', 4);
      else word(ctx, honours[code][0], w / 2, (h - 9) / 2, { size: 42, family: code === 'Z' ? 'brush' : 'serif', fill: honours[code][1] });
    },
  };
}

/** `5w 5w Z`; `111b` is three times 1b, `123b` a run. */
export function tiles(codes: string): Picture[] {
  const found = codes
    .split(' ')
    .filter(Boolean)
    .flatMap(code => (/^\d+[wtb]$/.test(code) ? [...code.slice(0, -1)].map(rank => rank + code.slice(-1)) : [...code]));
  const made = new Map<string, Picture>();
  return found.map(code => made.get(code) ?? made.set(code, tile(code)).get(code)!);
}
