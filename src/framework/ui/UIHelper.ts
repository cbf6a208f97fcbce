import { sdkconst } from '../sdkconst';
import { LoadingCover } from './LoadingCover';
import type { LoadingData } from './UIEnum';

/** Longest time that a cover stays when its opener doesn't say. */
const LONGEST_MS = 20_000;

/** The framework's loading cover for work that isn't the opening of a view. */
export const UIHelper = {
  showLoading(data: LoadingData): void {
    LoadingCover.hold(UIHelper);
    sdkconst.timer.once(data.delayTime && data.delayTime >= 1000 ? data.delayTime : LONGEST_MS, UIHelper, UIHelper.hideLoading);
  },

  hideLoading(): void {
    sdkconst.timer.clear(UIHelper, UIHelper.hideLoading);
    LoadingCover.release(UIHelper);
  },
};
