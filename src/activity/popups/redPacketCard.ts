import { showToast } from '../../framework/helpers/toast';
import { isWx } from '../../framework/helpers/platform';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { time } from '../../framework/timer/ZorvTime';
import { host } from '../../host';
import { typedRequest } from '../../network/ReqEnvelope';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { ActivityDataService, type ActivityPanelEventData } from '../ActivityDataService';
import { ActivityId } from '../def/ActivityDef';
import { RedPacketStatus } from '../def/panels';
import { waitFor } from '../../framework/event/waitFor';

/** What the card carries by which a player shared his red packet. */
export interface ShareQuery {
  /** The sender's user id. */
  send_id?: string;
  share_time?: string;
}

/** With what the app was opened or brought back. */
export type ShowOptions = ShareQuery & { query?: ShareQuery };

/** The card by which the player has come; undefined when he came another way. */
export function findCard(options?: ShowOptions): ShareQuery | undefined {
  if (options?.send_id) return options;
  if (options?.query) return options.query;
  if (isWx()) {
    try {
      const { query } = host.enterOptions();
      if (query?.send_id) return query;
    } catch (error) {
      console.warn('[ActivityPopupMgr] the way into the game is unknown', error);
    }
  }
  return sdkconst.sdkMgr.channel.getLanchOption()?.query;
}

function isOfToday(shared: string | undefined): boolean {
  if (!shared) return true;
  const moment = Number(shared);
  return time.isToday(Number.isNaN(moment) ? Date.parse(shared) : moment < 1e12 ? moment * 1000 : moment);
}

/** Asks whether a card's packet can still be opened. A player who has had his packet today is told. */
export function checkCard(card: ShareQuery | undefined, done: (status: RedPacketStatus) => void): void {
  const sender = String(card?.send_id ?? '');
  if (!sender || !isOfToday(card?.share_time)) return done(RedPacketStatus.CLOSED);
  const question = typedRequest(ApiMsgEnum.RedpacketRcvPanelReq, { sender_uid: sender });
  const ask = () => ActivityDataService.getInstance().requestActivityPanel(ActivityId.SHARE_RED_PACKET, question);
  // the line is often lost in the background, and what was asked with it
  const asker = {};
  sdkconst.msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.PlayerInfoAck), asker, ask);
  let status = RedPacketStatus.CLOSED;
  waitFor<ActivityPanelEventData>(
    ActivityDataService.getActPanelAckEventForActivity(ActivityId.SHARE_RED_PACKET),
    ({ panelPayload }) => {
      status = Number(panelPayload.status);
      return status === RedPacketStatus.CAN_OPEN;
    },
    answer => {
      sdkconst.msgCenter.offAll(asker);
      if (!answer && status >= RedPacketStatus.OPENED) showToast('今日红包已领取');
      done(status);
    },
  );
  ask();
}
