export interface PrefabModule {
  /** Brings the prefab's code, which may lie in a part of the program that isn't there yet. */
  load(): Promise<{ default: unknown }>;
  /** Files that its node tree names; they are fetched with it, so that a window shows complete. */
  uses: string[];
}

/** Prefab file name -> where its code is. Generated. */
export type PrefabModules = Record<string, PrefabModule>;
