import type { Callbacks, PlatformError } from './MiniGameApi';

/** Turns the platform's callbacks into a promise. */
export function ask<T>(call: (callbacks: Callbacks<T>) => void): Promise<T> {
  return new Promise((success, failed) => {
    call({ success, fail: ({ errMsg }: PlatformError) => failed(new Error(errMsg ?? 'the platform refused')) });
  });
}
