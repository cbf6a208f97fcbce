import { sdkconst } from '../../framework/sdkconst';
import { time } from '../../framework/timer/ZorvTime';
import { LocalStorageUtil } from '../../framework/utils/LocalStorageUtil';
import { ActivityMgr } from '../ActivityMgr';
import { ActivityId, ActivityStatus } from '../def/ActivityDef';
import type { ActBrief } from '../rules/ActivityRule';

/** The end of the last offer that was shown: it tells one bankruptcy from the next. */
const SHOWN = 'bankrupt_gift_shown';

const currentOffer = () => ActivityMgr.getInstance().getActBrief(ActivityId.BANKRUPT_GIFT);

export function isBankruptGiftOnSale(brief = currentOffer()): brief is ActBrief {
  if (!brief || !sdkconst.userinfo.userId) return false;
  if (brief.status === ActivityStatus.NOT_ACTIVATED || brief.status === ActivityStatus.FULLY_CLAIMED) return false;
  return brief.end_ts === '' || Number(brief.end_ts) * 1000 > time.getCurrentServerTime();
}

/** Packs are on sale that the player hasn't been shown yet. */
export function isBankruptGiftPending(brief = currentOffer()): brief is ActBrief {
  return isBankruptGiftOnSale(brief) && LocalStorageUtil.getWithUID(SHOWN, '') !== brief.end_ts;
}

export function markBankruptGiftShown(): void {
  const brief = currentOffer();
  if (brief) LocalStorageUtil.setWithUID(SHOWN, brief.end_ts);
}
