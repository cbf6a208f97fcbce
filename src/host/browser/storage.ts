import type { HostFiles, HostStorage } from '../Host';

/** Texts in the browser's local storage. A browser that refuses it (private windows, full storage) loses them with the page. */
export function localTexts(): HostStorage {
  const unsaved = new Map<string, string>();
  const attempt = <T>(action: () => T, otherwise: T): T => {
    try {
      return action();
    } catch (error) {
      console.warn('Local storage is not available:', error);
      return otherwise;
    }
  };
  return {
    get: key => unsaved.get(key) ?? attempt(() => localStorage.getItem(key), null),
    set(key, value) {
      const isSaved = attempt(() => (localStorage.setItem(key, value), true), false);
      if (isSaved) unsaved.delete(key);
      else unsaved.set(key, value);
    },
    remove(key) {
      unsaved.delete(key);
      attempt(() => localStorage.removeItem(key), undefined);
    },
    clear() {
      unsaved.clear();
      attempt(() => localStorage.clear(), undefined);
    },
    keys: () => [...new Set([...unsaved.keys(), ...attempt(() => Object.keys(localStorage), [])])],
  };
}

/** A page reads files from its site and has no folder of its own. */
export function localFiles(): HostFiles {
  const read = async (path: string) => {
    const answer = await fetch(path);
    if (!answer.ok) throw new Error(`the server answered ${answer.status}`);
    return answer;
  };
  return {
    userFolder: '',
    readBytes: async path => new Uint8Array(await (await read(path)).arrayBuffer()),
    readText: async path => (await read(path)).text(),
    list: async () => [],
    remove: async () => {},
  };
}
