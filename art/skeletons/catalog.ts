/** Which file draws which skeleton, and the bundle it belongs to. Kept free of imports, so that asking costs nothing. */
export interface Entry {
  /** file stem of the three files */
  name: string;
  bundle: string;
  /** module below this folder whose default export holds a maker under that name */
  source: string;
}

const from = (source: string, bundle: string, ...names: string[]): Entry[] => names.map(name => ({ name, bundle, source }));

export const catalog: Entry[] = [
  ...from('host/hall', 'module_hallscene', 'hall_host'),
];
