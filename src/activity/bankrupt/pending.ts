import { sdkconst } from '../../framework/sdkconst';
import { time } from '../../framework/timer/ZorvTime';
import { LocalStorageUtil } from '../../framework/utils/LocalStorageUtil';
import { ActivityMgr } from '../ActivityMgr';
import { ActivityId, ActivityStatus } from '../def/ActivityDef';
import { dayOf } from '../def/gameDay';
import type { ActBrief } from '../rules/ActivityRule';

/** The last offer that was shown. */
const SHOWN = 'bankrupt_gift_shown';

/** Its end tells one bankruptcy from the next; an offer without an end is shown once a day. */
const nameOf = ({ end_ts }: ActBrief) => String(Number(end_ts) || dayOf(time.getCurrentServerTime()));

const currentOffer = () => ActivityMgr.getInstance().getActBrief(ActivityId.BANKRUPT_GIFT);

export function isBankruptGiftOnSale(brief = currentOffer()): brief is ActBrief {
  if (!brief || !sdkconst.userinfo.userId) return false;
  if (brief.status === ActivityStatus.NOT_ACTIVATED || brief.status === ActivityStatus.FULLY_CLAIMED) return false;
  const end = Number(brief.end_ts);
  return !end || end * 1000 > time.getCurrentServerTime();
}

/** Packs are on sale that the player hasn't been shown yet. */
export function isBankruptGiftPending(brief = currentOffer()): brief is ActBrief {
  return isBankruptGiftOnSale(brief) && LocalStorageUtil.getWithUID(SHOWN, '') !== nameOf(brief);
}

export function markBankruptGiftShown(): void {
  const brief = currentOffer();
  if (isBankruptGiftOnSale(brief)) LocalStorageUtil.setWithUID(SHOWN, nameOf(brief));
}
