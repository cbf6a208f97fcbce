/** The renderer's own part of the runtime; set with the renderer. */
export const drawing = { load: async (): Promise<unknown> => null };

/** The skeleton runtime is large, and the first screens do without it. It comes with the first skeleton. */
export async function loadRuntime(): Promise<typeof import('./SkeletonAsset')> {
  const [runtime] = await Promise.all([import('./SkeletonAsset'), drawing.load()]);
  return runtime;
}
