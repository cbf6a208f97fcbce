/*
 * Makes one job per bundle, which synthesises the bundle's sounds, levels them and encodes them as
 * MP3.
 */
import type { Job } from '../pipeline/job';

const LOUDNESS = -17;
/**
 * Must stay at or above 1.45 bits a sample, or `mp3` throws: 32000 samples a second need 46.4.
 */
const KILOBITS = 56;

const inputs = ['art/sounds/table.ts', 'art/sounds/loudness.ts', 'art/sounds/mp3.ts'];

const job = (bundle: string, cost: number): Job => ({
  name: `sounds ${bundle}`,
  bundle,
  inputs,
  cost,
  // Loads the synthesiser only when a job runs, so listing the jobs stays cheap.
  async run() {
    const [{ sounds }, { levelled }, { mp3 }, { RATE }] = await Promise.all([
      import('./table'),
      import('./loudness'),
      import('./mp3'),
      import('./synth'),
    ]);
    const rows = sounds.filter(row => row.bundle === bundle);
    if (!rows.length) throw new Error(`no sound belongs to ${bundle}`);
    return rows.map(({ file, make }) => ({ path: file, data: mp3(levelled(make(), RATE, LOUDNESS), RATE, KILOBITS) }));
  },
});

export default [job('resources', 1), job('module_hall_common', 1), job('module_mahjong_audio', 4), job('module_mahjong_emotion', 2)];
