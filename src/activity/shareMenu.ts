import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { time } from '../framework/timer/ZorvTime';
import { host, type LaunchOptions, type ShareContent } from '../host';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { isSignedIn } from '../services/account/isSignedIn';
import { type ShareParams, ShareTypeDef } from './def/ShareDef';

/* The platform's own menu, from which a player shares without a button of the game. */

export const ShareEvent = { SHARE_SUCCESS: 'share_success', SHARE_FAIL: 'share_fail', SHARE_COMPLETE: 'share_complete' } as const;

type Shared = [type: ShareTypeDef, params: ShareParams, back: LaunchOptions];

declare module '../framework/event/payloads' {
  interface EventPayloads {
    [ShareEvent.SHARE_SUCCESS]: Shared;
    [ShareEvent.SHARE_FAIL]: LaunchOptions;
    /** After either of them. */
    [ShareEvent.SHARE_COMPLETE]: Shared;
  }
}

/** These count only when the player was away for so long, in s. */
const TIMED = [ShareTypeDef.SHARE_DEFAULE, ShareTypeDef.SHARE_TOURNAMENT_RESULT];
const MIN_SUCCESS_TIME = 3;

const TOO_SOON = {
  title: '分享失败',
  content: '请真实分享给更多群好友，\n您的分享是支持作者创造产品的最大动力！',
  showCancel: false,
  confirmText: '确定',
};

let forget = () => {};

/** The player shares this from the menu. `ShareEvent` tells whether it counts, as soon as he is back and signed in. */
export function onShareMenuClick(type: ShareTypeDef, params: ShareParams = {}): void {
  forget();
  const { msgCenter, sdkMgr } = sdkconst;
  const at = time.getCurrentSecond();
  let back: LaunchOptions | undefined;

  const judge = () => {
    if (!back || !isSignedIn()) return;
    forget();
    if (TIMED.includes(type) && time.getCurrentSecond() - at < MIN_SUCCESS_TIME) {
      sdkMgr.channel.showModal(TOO_SOON);
      msgCenter.notify(ShareEvent.SHARE_FAIL, back);
    } else msgCenter.notify(ShareEvent.SHARE_SUCCESS, [type, params, back]);
    msgCenter.notify(ShareEvent.SHARE_COMPLETE, [type, params, back]);
  };
  const onShow = (options: LaunchOptions) => {
    back = options;
    judge();
  };
  const signedIn = convertMsg2ViewMsg(ApiMsgEnum.PlayerInfoAck);
  host.on('show', onShow);
  msgCenter.on(signedIn, judge, judge);
  forget = () => {
    host.off('show', onShow);
    msgCenter.off(signedIn, judge, judge);
  };
}

/** Has the menu offer this until the returned function is called. */
export function setShareMenuCallback(content: ShareContent): () => void {
  const { _shareData } = sdkconst.sdkMgr.channel;
  const before = _shareData.onShareAppClickCb;
  _shareData.onShareAppClickCb = () => content;
  return () => void (_shareData.onShareAppClickCb = before);
}

/** Has the platform write on a friend room's card how many have come to it. Without an activity it does so no longer. */
export function checkUpdatableMessage(activityId = ''): void {
  const parameterList = [
    { name: 'member_count', value: '1' },
    { name: 'room_limit', value: '4' },
  ];
  const card = activityId && { withShareTicket: true, activityId, templateInfo: { parameterList } };
  host.miniGame?.updateShareMenu?.({ isUpdatableMessage: activityId !== '', ...card });
}
