import { execFile } from 'node:child_process';
import { promisify } from 'node:util';
import { root } from '../../scripts/assets';
import type { Bench } from './Bench';

const bench: Bench = {
  name: 'The mini-game package',
  async run() {
    const { stdout } = await promisify(execFile)(process.execPath, ['--import', 'tsx', 'scripts/build-minigame.ts'], { cwd: root });
    const [, main, whole] = /main part ([\d.]+ MB).* ([\d.]+ MB)$/m.exec(stdout)!;
    return { 'main part (aim: at most 3 MB)': main!, 'with its subpackages': whole! };
  },
};
export default bench;
