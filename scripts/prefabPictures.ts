// Prints as JSON which files every prefab shows at first, so that they can be fetched before its code has run. Part of every build.
import { filesOf, Prefab } from '../src/engine';
import { assetSource } from '../src/engine/core/assetSource';
import { prefabs } from '../src/generated/prefabs';
import { init } from '../src/app/init';

/** A set of tiles or a cloth; which one, the player chooses. */
const CHOSEN = /^face_\d+_/;

// only their names are wanted
assetSource.current = null;
for (const channel of ['log', 'info', 'warn'] as const) console[channel] = () => {};
init();

const shown: Record<string, string[]> = {};
for (const [name, load] of Object.entries(prefabs)) {
  const { default: prefab } = await load();
  if (!(prefab instanceof Prefab)) continue;
  try {
    shown[name] = filesOf(prefab.build()).filter(file => !CHOSEN.test(file));
  } catch (error) {
    console.error(`The pictures of ${name} come only when it opens: it can't be built beforehand (${(error as Error).message})`);
  }
}
process.stdout.write(JSON.stringify(shown), () => process.exit());
