import { attempt } from '../attempt';
import type { HostFiles, HostStorage } from '../Host';
import { fetchFile } from '../http';

/** Texts in the browser's local storage. A browser that refuses it (private windows, full storage) loses them with the page. */
export function localTexts(): HostStorage {
  const unsaved = new Map<string, string>();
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
  return {
    userFolder: '',
    readBytes: async path => new Uint8Array(await (await fetchFile(path)).arrayBuffer()),
    readText: async path => (await fetchFile(path)).text(),
    list: async () => [],
    remove: async () => {},
  };
}
