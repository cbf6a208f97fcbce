import type { HostStorage } from '../Host';
import type { MiniGameApi } from './MiniGameApi';

/** The platform's storage throws when it is full or broken; the game goes on without the value then. */
export function platformTexts(platform: MiniGameApi): HostStorage {
  const attempt = <T>(action: () => T, otherwise: T): T => {
    try {
      return action();
    } catch (error) {
      console.warn('The storage failed:', error);
      return otherwise;
    }
  };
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
