import { openWindow } from './openWindow';

/** Shows a short text over everything else; nothing for an empty text or a value that is none. */
export function showToast(tips: unknown, x?: number, y?: number): void {
  if (typeof tips === 'string' && tips) openWindow('toastView.prefab', { tips, x, y }, { notUseLoading: true });
}
