import { sdkconst } from '../framework/sdkconst';
import { time } from '../framework/timer/ZorvTime';

/** What the cards carry by which players share an activity. */
export const ActivityShareParamMgr = {
  /** The player's red packet, open to whoever comes by the card today. */
  getRedPacketParams: () => ({ send_id: sdkconst.userinfo.userId, share_time: String(time.getCurrentServerTime()) }),
};
