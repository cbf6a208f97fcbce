/**
 * Where the built page keeps the art: for a file, for all files of one stem ("hall/ui") or of one voice, the hash of what they hold
 * and the kind of file that it travels in.
 */
export type PackedFiles = Record<string, string>;

/** The path without its extension; a sheet's frames share their picture's. */
export const stemOf = (file: string): string => file.replace(/(\.plist)?\.\w+$/, '');

/** Whose line a sound is: a voice has a folder of its own below "voices", or a beginning that its files share. Null for other sounds. */
export function voiceOf(file: string): string | null {
  const [voice] = /^.*\/voices\/.+(?=\/)/.exec(file) ?? /^.*\/voices\/.+(?=_)/.exec(file) ?? [];
  return voice ?? null;
}

/** The path of a file, named by its path before packing; inside a pack its name follows after "#". Null for what isn't packed. */
export function placeOf(packed: PackedFiles, file: string): string | null {
  const at = (key: string, stem = key) => (Object.hasOwn(packed, key) ? `${stem}-${packed[key]}` : null);
  const stem = stemOf(file);
  const alone = at(file, stem);
  if (alone) return alone;
  const pack = at(voiceOf(file) ?? stem);
  return pack && `${pack}#${file.slice(file.lastIndexOf('/') + 1)}`;
}
