/** What the build wrote down about the asset files. Folder names, stems and bundles are referred to by number. */
export interface AssetTables {
  bundleList: string[];
  /** Per bundle: numbers of the bundles it builds on, and its priority. */
  bundleData: [deps: number[], priority: number][];
  pathList: string[];
  /** File name -> bundle number, path in numbers, and 1 for a frame inside an atlas (then the path is the atlas's). */
  data: Record<string, [bundle: number, path: number[], isFrame: 0 | 1]>;
}

export interface ResUnit {
  /** The bundle that holds the file. */
  name: string;
  /** Inside the bundle, without extension. */
  path: string;
  /** True for a frame inside an atlas; `path` is the atlas's then. */
  isPlist: boolean;
}

interface BundleUnit {
  priority: number;
  /** Names of the bundles that this one builds on. */
  bundleList: string[];
}

export interface AssetIndex extends AssetTables {
  /** Bundle name -> the names of its files. */
  bundleResMap: Record<string, string[]>;
  resUnitCache: Record<string, ResUnit>;
  bundleUnitCache: Record<string, BundleUnit>;
  getResUnit(file: string): ResUnit | null;
  getDependBundle(bundle: string): BundleUnit;
  getBundleResList(bundle: string): string[];
}

const dictionary = <T>(entries: Record<string, T> = {}): Record<string, T> => Object.assign(Object.create(null), entries);

function listBundles({ bundleList, data }: AssetTables): Record<string, string[]> {
  const lists = dictionary<string[]>();
  for (const file in data) (lists[bundleList[data[file][0]]] ??= []).push(file);
  return lists;
}

/** Records are built once and shared: callers only read them. */
export function createAssetIndex(tables: AssetTables): AssetIndex {
  const { bundleList, bundleData, pathList } = tables;
  const data = dictionary(tables.data);
  const bundleResMap = listBundles(tables);
  const resUnitCache = dictionary<ResUnit>();
  const bundleUnitCache = dictionary<BundleUnit>();

  return {
    bundleList,
    bundleData,
    pathList,
    data,
    bundleResMap,
    resUnitCache,
    bundleUnitCache,

    getResUnit(file) {
      const known = resUnitCache[file];
      if (known) return known;
      const entry = data[file];
      if (!entry) {
        console.error(`${file} is not exist in res_map!`);
        return null;
      }
      const [bundle, path, isFrame] = entry;
      return (resUnitCache[file] = {
        name: bundleList[bundle],
        path: path.map(segment => pathList[segment]).join('/'),
        isPlist: Boolean(isFrame),
      });
    },

    getDependBundle(bundle) {
      const known = bundleUnitCache[bundle];
      if (known) return known;
      const [deps, priority] = bundleData[bundleList.indexOf(bundle)] ?? [[], 1];
      return (bundleUnitCache[bundle] = { priority, bundleList: deps.map(dep => bundleList[dep]) });
    },

    getBundleResList: bundle => bundleResMap[bundle] ?? [],
  };
}
