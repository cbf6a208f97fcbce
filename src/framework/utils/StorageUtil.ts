import { host } from '../../host';

/** Local storage by plain keys. Values come back as the text they were stored in. */
export class StorageUtil {
  static getLocalData(key: string): string | undefined;
  static getLocalData<T>(key: string, fallback: T): string | T;
  static getLocalData<T>(key: string, fallback?: T): string | T | undefined {
    return host.storage.get(key) ?? fallback;
  }

  static setLocalData(key: string, value: string | number | boolean): void {
    host.storage.set(key, String(value));
  }

  static getLocalData_Json<T extends object>(key: string): T | null {
    try {
      const value: unknown = JSON.parse(host.storage.get(key) ?? 'null');
      return typeof value === 'object' ? (value as T | null) : null;
    } catch {
      return null;
    }
  }

  static setLocalData_Json(key: string, value: object): void {
    host.storage.set(key, JSON.stringify(value));
  }
}
