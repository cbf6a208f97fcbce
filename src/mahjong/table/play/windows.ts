import { openWindow } from '../../../framework/helpers/openWindow';
import type { Openable, OpenData } from '../../../framework/ui/openData';

/** Opens a window over the table without a cover. */
export function openAtTable<N extends string>(name: N & Openable<N>, data?: OpenData<N>): void {
  openWindow<string>(name, data, { notUseLoading: true });
}
