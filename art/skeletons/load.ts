import type { Entry } from './catalog';
import type { Rig } from './rig';

export type Makers = Record<string, () => Rig>;

export async function make({ name, source }: Entry): Promise<Rig> {
  const makers = ((await import(`./${source}.ts`)) as { default: Makers }).default;
  if (!makers[name]) throw new Error(`art/skeletons/${source}.ts makes no "${name}"`);
  return makers[name]();
}
