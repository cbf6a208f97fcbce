import type { Rig } from './rig';

export type Makers = Record<string, () => Rig>;

/** Draws nothing yet: the rig knows its pictures. */
export async function make({ name, source }: { name: string; source: string }): Promise<Rig> {
  const makers = ((await import(/* @vite-ignore */ `./${source}.ts`)) as { default: Makers }).default;
  if (!makers[name]) throw new Error(`art/skeletons/${source}.ts makes no "${name}"`);
  return makers[name]();
}
