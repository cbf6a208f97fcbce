/** Prefab file name -> its code, which may lie in a part of the program that isn't there yet. Generated. */
export type PrefabModules = Record<string, () => Promise<{ default: unknown }>>;
