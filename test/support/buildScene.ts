import { build } from 'vite';

/** The code of a scene and all that it imports as one script, to run on any page or in a worker. */
export async function buildScene(entry: string): Promise<string> {
  const lib = { entry, formats: ['iife' as const], name: 'scene' };
  const made = await build({ configFile: false, logLevel: 'warn', build: { write: false, lib } });
  const [{ output }] = made as Extract<typeof made, unknown[]>;
  return output[0].code;
}
