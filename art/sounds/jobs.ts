import type { Job } from '../pipeline/job';

/** Loudness in LUFS: music lies below what happens. */
const target = { effect: -17, music: -20 };
const KILOBITS = 56;

const inputs = ['art/sounds/table.ts', 'art/sounds/loudness.ts', 'art/sounds/mp3.ts'];

const job = (bundle: string, kind: 'effect' | 'music', cost: number): Job => ({
  name: `${kind === 'music' ? 'music' : 'sounds'} ${bundle}`,
  bundle,
  inputs,
  cost,
  async run() {
    const [{ sounds }, { levelled }, { mp3 }, { RATE }] = await Promise.all([
      import('./table'),
      import('./loudness'),
      import('./mp3'),
      import('./synth'),
    ]);
    const rows = sounds.filter(row => row.bundle === bundle && row.kind === kind);
    if (!rows.length) throw new Error(`no ${kind} belongs to ${bundle}`);
    return rows.map(({ file, make }) => ({ path: file, data: mp3(levelled(make(), RATE, target[kind]), RATE, KILOBITS) }));
  },
});

export default [
  job('resources', 'effect', 1),
  job('module_hall_common', 'effect', 1),
  job('module_mahjong_audio', 'effect', 4),
  job('module_mahjong_emotion', 'effect', 2),
  job('module_hall_common', 'music', 8),
  job('module_mahjong_audio', 'music', 8),
];
