import { readFileSync } from 'node:fs';
import type { Job } from '../pipeline/job';

const TABLE = 'module_mahjong_audio';

/** Which sounds of the game a recording is for. `npm run music` makes the recordings. */
const uses: [recording: string, bundle: string, sounds: string[]][] = [
  ['bg_lobby', 'module_music', ['bg_lobby']],
  ['bg_normal', 'module_music', ['bg_normal']],
  ['reward', 'module_hall_common', ['reward']],
  ['win', TABLE, ['m_basewin']],
  ['win_self', TABLE, ['hu_zimo']],
  ['fan_small', TABLE, ['hu_effect_rob', 'sound_jiehu']],
  ['fan_middle', TABLE, ['sound_qingyisest', 'sound_qingyisezimo', 'sound_duogen', 'ma_1_3']],
  ['fan_big', TABLE, ['sound_32fan', 'ma_4_8']],
  ['result_win', TABLE, ['result_win']],
  ['result_lose', TABLE, ['result_lose']],
];

export default uses.map(([recording, bundle, sounds]): Job => ({
  name: `music ${recording}`,
  bundle,
  inputs: ['art/music/jobs.ts', `art/music/${recording}.mp3`],
  run() {
    const data = readFileSync(new URL(`${recording}.mp3`, import.meta.url));
    return sounds.map(sound => ({ path: `${sound}.mp3`, data }));
  },
}));
