import { honourPictures } from '../../pictures/honour';
import type { Picture } from '../../pipeline/atlas';
import type { Clip } from '../clip';
import type { Makers } from '../load';
import { Rig } from '../rig';
import { Scene } from '../scene';
import { glow, papers, rays, ring, spark, star } from './lights';
import { burst } from './particles';

const ranks = ['bronze', 'silver', 'gold', 'platinum', 'diamond', 'king'];
const TOP = 'mahjong_saint';
const starCounts = [1, 2, 3, 4, 5];

/** the pictures of the profile, shown larger */
const LARGE = { scaleX: 1.45, scaleY: 1.45 };
/** Where the badge, its label and its stars stand around the origin. */
const places = { stars: 128, badge: 24, label: -92 };

/**
 * A player rises by a star, a rank, or to the top. A skin shows the new rank; the program puts the old one into `badge_old`,
 * `label_old` and `stars_prev_rank`.
 */
function upgrade(): Rig {
  const rig = new Rig('honor_upgrade', 1.3);
  const drawn = new Map(honourPictures().map(picture => [picture.name, picture]));
  const picture = (name: string): Picture => {
    const found = drawn.get(name);
    if (!found) throw new Error(`there is no picture "${name}"`);
    return found;
  };
  const badge = (rank: string) => picture(`ui_honor_badge_${rank}`);
  const label = (rank: string) => picture(`ui_honor_label_${rank}`);
  const stars = (rank: string, count: number) => picture(`ui_honor_stars_${rank}_${count}`);

  const scenes = ['star_up', 'rank_up', 'max_rank_up', 'idle', 'max_idle'].map(name => new Scene(rig, name));
  const [starUp, rankUp, maxUp, idle, maxIdle] = scenes;
  for (const scene of [idle, maxIdle])
    scene
      .add('rays', rays('gold'), { y: places.badge, size: [620, 620] })
      .turn([0, 0], [4, 51.43, 'linear'])
      .alpha([0, 0.7], [2, 0.5], [4, 0.7]);
  light(starUp, 0.3, 1.7);
  light(rankUp, 0.75, 2.2);
  light(maxUp, 0.95, 2.8);

  rig.bone('old', 'root', LARGE);
  for (const [slot, part, y] of [
    ['stars_prev_rank', stars, places.stars],
    ['badge_old', badge, places.badge],
    ['label_old', label, places.label],
  ] as const) {
    rig.slot(slot, 'old');
    for (const rank of ranks) {
      if (part === stars) for (const count of starCounts) rig.attach(slot, stars(rank, count), { y }, 'default', `from_${rank}_s${count}`);
      else rig.attach(slot, (part as typeof badge)(rank), { y }, 'default', `from_${rank}`);
    }
  }
  rig.bone('new', 'root', LARGE);
  for (const [name, y] of Object.entries(places)) {
    rig.bone(name, 'new', { y });
    rig.slot(name, name, { shows: name });
  }
  for (const rank of [...ranks, TOP])
    for (const count of rank === TOP ? [0] : starCounts) {
      const skin = count ? `${rank}_s${count}` : rank;
      rig.attach('badge', badge(rank), {}, skin, 'badge');
      rig.attach('label', label(rank), {}, skin, 'label');
      if (count) rig.attach('stars', stars(rank, count), {}, skin, 'stars');
    }

  // a star: the badge stands, its stars are struck anew
  arrive(starUp.clip, 0, 0.32);
  burst(starUp, 'spark', [star, spark], { count: 12, start: 0.42, life: 0.9, from: [0, places.stars], reach: [190, 110], spin: 160 });
  // a rank: the old one trembles and goes out, the new one lands in its place
  leave(rankUp.clip, 0.75);
  arrive(rankUp.clip, 0.7, 1.05);
  burst(rankUp, 'star', [star, spark], { count: 16, start: 0.9, life: 1, reach: [290, 240], spin: 200, size: [0.7, 1.5] });
  leave(maxUp.clip, 0.95);
  arrive(maxUp.clip, 0.9, 1.25);
  burst(maxUp, 'star', [star, spark], { count: 18, start: 1.1, life: 1.2, reach: [330, 260], spin: 200, size: [0.8, 1.7] });
  burst(maxUp, 'paper', papers, {
    count: 20,
    start: 1.15,
    life: 1.5,
    reach: [420, 300],
    fall: 320,
    spread: 200,
    spin: 600,
    size: [0.9, 1.6],
    seed: 4,
  });
  for (const { clip } of [idle, maxIdle]) {
    clip.scale('badge', [0, 1], [2, 1.03], [4, 1]);
    clip.alpha('badge_old', [0, 0]).alpha('label_old', [0, 0]).alpha('stars_prev_rank', [0, 0]);
  }
  return rig;
}

/** Light that opens when the new rank lands, until the clip's end. */
function light(scene: Scene, impact: number, end: number) {
  scene
    .add('glow', glow('gold'), { y: places.badge, size: [560, 560] })
    .scale([0, 0.3], [impact, 0.5], [impact + 0.2, 1.1, 'out'], [end, 1])
    .alpha([0, 0.3], [impact, 0.6], [impact + 0.1, 1], [end, 0.5]);
  scene
    .add('rays', rays('gold'), { y: places.badge, size: [620, 620] })
    .scale([0, 0], [impact, 0.2], [impact + 0.35, 1.05, 'out'], [end, 1])
    .turn([0, -60], [end, 0, 'linear'])
    .alpha([0, 0], [impact, 1], [end, 0.7]);
  scene
    .add('ring', ring('gold'), { y: places.badge, size: [420, 420] })
    .scale([0, 0.2], [impact + 0.1, 0.3, 'step'], [impact + 0.6, 1.7, 'out'])
    .alpha([0, 0], [impact + 0.1, 1, 'step'], [impact + 0.6, 0]);
}
function leave(clip: Clip, until: number) {
  const shake = Array.from({ length: 9 }, (_, i): [number, number] => [0.2 + i * 0.05, i % 2 ? 3.5 : -3.5]);
  clip.turn('old', [0, 0], [0.15, 0], ...shake, [until, 0]);
  clip.scale('old', [0, 0], [0.15, 1.05, 'out'], [0.22, 1], [until - 0.12, 1.06], [until, 1.7, 'in']);
  for (const slot of ['badge_old', 'label_old', 'stars_prev_rank']) clip.alpha(slot, [0, 1], [until - 0.1, 1], [until, 0]);
}
/** The badge lands, its label unrolls, its stars are struck. */
function arrive(clip: Clip, badge: number, stars: number) {
  clip.scale(
    'badge',
    [0, badge ? 0 : 0.6],
    [badge, badge ? 2.8 : 0.6, 'step'],
    [badge + 0.18, 0.9, badge ? 'in' : 'out'],
    [badge + 0.28, 1.07, 'out'],
    [badge + 0.4, 1],
  );
  clip.scale('label', [0, [0, 1]], [badge + 0.2, [0, 1]], [badge + 0.42, [1.08, 1], 'out'], [badge + 0.5, 1]);
  clip.scale(
    'stars',
    [0, 0],
    [stars, 0],
    [stars + 0.01, 2.2, 'step'],
    [stars + 0.16, 0.92, 'in'],
    [stars + 0.28, 1.08, 'out'],
    [stars + 0.38, 1],
  );
}

export default { honor_upgrade: upgrade } satisfies Makers;
