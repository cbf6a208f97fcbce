import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './assets.ts';

export const LICENCE_FILE = 'licences.txt';

/** Whose work ships inside the game; what these packages build on comes along. */
const SHIPPED = ['pixi.js', '@esotericsoftware/spine-pixi-v8', 'fflate', '@expo-google-fonts/zcool-kuaile', '@expo-google-fonts/fredoka'];

interface Manifest {
  version: string;
  dependencies?: Record<string, string>;
}

/** The licence texts that have to go with every copy of the game. */
export function licenceTexts(): string {
  const texts: string[] = [];
  const packages = new Set(SHIPPED);
  for (const name of packages) {
    const folder = join(root, 'node_modules', name);
    if (name.startsWith('@types/') || !existsSync(folder)) continue;
    const { version, dependencies = {} } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8')) as Manifest;
    for (const dependency of Object.keys(dependencies)) packages.add(dependency);
    const files = readdirSync(folder).filter(file => /^licen[cs]e/i.test(file));
    const own = files.map(file => readFileSync(join(folder, file), 'utf8').trim()).join('\n\n');
    // a package may leave the text to those of its maker that it builds on
    const kin = Object.keys(dependencies).filter(other => other.startsWith(`${name.split('/')[0]}/`));
    texts.push(`${name} ${version}\n\n${own || kin.map(other => `Under the licence of ${other}.`).join('\n')}`);
  }
  return texts.join(`\n\n${'-'.repeat(80)}\n\n`) + '\n';
}
