import type { Picture } from '../../pipeline/atlas';
import { dice } from '../../pipeline/draw';
import type { Key } from '../clip';
import type { ActorOptions, Scene } from '../scene';

export interface Burst extends Pick<ActorOptions, 'blend'> {
  count: number;
  /** seconds from the start of the clip */
  start: number;
  /** seconds that one piece lives */
  life: number;
  /** how far they fly: across and up */
  reach: [x: number, y: number];
  from?: [x: number, y: number];
  /** how far they have fallen at their end */
  fall?: number;
  size?: [min: number, max: number];
  /** degrees a piece turns at most */
  spin?: number;
  /** degrees of the fan they fly in; 360 is all around, 90 straight up */
  spread?: number;
  seed?: number;
}

/** Pieces fly out of one point, slow down and fade. */
export function burst(scene: Scene, key: string, pictures: Picture[], options: Burst) {
  const { count, start, life, reach, from = [0, 0], fall = 0, size = [0.6, 1.2], spin = 0, spread = 360, seed = 1, blend } = options;
  const random = dice(seed * 97 + count);
  for (let i = 0; i < count; i++) {
    const share = (i + random() * 0.8) / count;
    const angle = ((spread === 360 ? share * 360 : 90 + (share - 0.5) * spread) * Math.PI) / 180;
    const way = 0.55 + random() * 0.45;
    const begin = start + random() * 0.08;
    const end = begin + life * (0.75 + random() * 0.25);
    const x = Math.cos(angle) * reach[0] * way;
    const y = Math.sin(angle) * reach[1] * way;
    const big = size[0] + random() * (size[1] - size[0]);
    const piece = scene.add(`${key}${i}`, pictures[i % pictures.length], { x: from[0], y: from[1], blend });
    const turning = begin + (end - begin) * 0.55;
    piece.move(
      [begin, [0, 0]],
      ...(fall
        ? ([
            [turning, [x * 0.85, y], 'out'],
            [end, [x, y - fall], 'in'],
          ] as Key<[number, number]>[])
        : ([[end, [x, y], 'out']] as Key<[number, number]>[])),
    );
    piece.scale([0, 0], [begin, 0, 'step'], [begin + 0.1, big, 'out'], [turning, big], [end, fall ? big * 0.8 : 0, 'in']);
    if (spin) piece.turn([begin, random() * 360], [end, random() * 360 + spin * (random() > 0.5 ? 1 : -1), 'linear']);
    if (fall) piece.alpha([0, 1], [end - life * 0.25, 1], [end, 0, 'linear']);
  }
}

export interface Rain {
  count: number;
  start: number;
  /** the last piece has landed by then */
  end: number;
  /** seconds from top to bottom */
  life: number;
  /** the area they fall through, around the skeleton's origin */
  area: [width: number, height: number];
  size?: [min: number, max: number];
  spin?: number;
  /** sideways way from top to bottom */
  drift?: number;
  /** the clip repeats without a gap: it always rains, and `end` is the clip's length */
  loop?: boolean;
  seed?: number;
}

/** Pieces fall through an area. */
export function rain(scene: Scene, key: string, pictures: Picture[], options: Rain) {
  const { count, start, end, life, area, size = [0.7, 1.2], spin = 0, drift = 0, loop = false, seed = 1 } = options;
  const random = dice(seed * 131 + count);
  for (let i = 0; i < count; i++) {
    const turn = (0.5 + i * 0.7549) % 1;
    const x = (((i * 0.5698 + random() * 0.1) % 1) - 0.5) * area[0];
    const big = size[0] + random() * (size[1] - size[0]);
    const sway = drift * (0.6 + random() * 0.8);
    const angle = random() * 360;
    const spun = spin * (random() > 0.5 ? 1 : -1);
    const piece = scene.add(`${key}${i}`, pictures[i % pictures.length], {
      x,
      y: area[1] / 2,
      scaleX: big,
      scaleY: big,
      rotation: spin ? angle : 0,
    });
    const fallen = (share: number): [number, number] => [sway * share, -area[1] * share];
    if (loop) {
      // it is somewhere on its way when the clip starts, begins anew at the top, and ends where it started
      const trip = end / Math.max(1, Math.round(end / life));
      const way: Key<[number, number]>[] = [[0, fallen(turn), 'linear']];
      const light: Key<number>[] = [[0, Math.min(1, turn * 8, (1 - turn) * 8), 'linear']];
      for (let top = (1 - turn) * trip; top < end; top += trip) {
        way.push([top, fallen(1), 'linear'], [top, fallen(0), 'step']);
        light.push([Math.max(0, top - trip / 8), 1, 'linear'], [top, 0, 'linear'], [Math.min(end, top + trip / 8), 1, 'linear']);
      }
      piece.move(...way, [end, fallen(turn), 'linear']).alpha(...light.sort((a, b) => a[0] - b[0]));
      if (spin) piece.turn([0, 0], [end, Math.round(spun / 360 || 1) * 360, 'linear']);
      continue;
    }
    const own = life * (0.8 + random() * 0.4);
    const begin = start + Math.max(0, end - start - own) * turn;
    const stop = Math.min(end, begin + own);
    piece.move([begin, [0, 0]], [stop, fallen(1), 'linear']);
    piece.alpha([0, 0], [begin, 0, 'step'], [begin + 0.08, 1, 'linear'], [stop - own * 0.2, 1], [stop, 0, 'linear']);
    if (spin) piece.turn([begin, 0], [stop, spun, 'linear']);
  }
}
