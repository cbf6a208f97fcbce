import { attempt } from '../attempt';
import type { HostStorage } from '../Host';
import type { MiniGameApi } from './MiniGameApi';

/** Texts in the platform's storage. */
export function platformTexts(platform: MiniGameApi): HostStorage {
  return {
    get(key) {
      // A missing key gives an empty text here, so that only the list of keys tells it from a stored one.
      const value = attempt(() => platform.getStorageSync(key), '');
      if (typeof value === 'string' && value !== '') return value;
      if (value !== '' && value !== undefined && value !== null) return JSON.stringify(value);
      return attempt(() => platform.getStorageInfoSync().keys, []).includes(key) ? '' : null;
    },
    set: (key, value) => attempt(() => platform.setStorageSync(key, value), undefined),
    remove: key => attempt(() => platform.removeStorageSync(key), undefined),
    clear: () => attempt(() => platform.clearStorageSync(), undefined),
    keys: () => attempt(() => platform.getStorageInfoSync().keys, []),
  };
}
