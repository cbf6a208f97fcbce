import { host } from '../../host';
import { showToast } from './toast';

/** Puts a text on the device's clipboard, and says so. */
export function copyText(text: string): void {
  host.copyText(text).then(
    () => showToast('复制成功'),
    () => showToast('复制失败，请手动记下'),
  );
}
