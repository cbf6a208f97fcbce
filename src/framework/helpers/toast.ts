import { sdkconst } from '../sdkconst';
import { ZORV_COMMON_UI } from '../ui/UIEnum';

/** Shows a short text over everything else; nothing for an empty text or a value that is none. */
export function showToast(tips: unknown, x?: number, y?: number): void {
  if (typeof tips === 'string' && tips)
    sdkconst.uiSystem.openUI(ZORV_COMMON_UI.UI_ToastView, { data: { tips, x, y }, notUseLoading: true });
}
