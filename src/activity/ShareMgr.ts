import { captureScreen } from '../framework/helpers/platform';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { settings } from '../framework/settings';
import { host, type ShareContent, type ShareOutcome } from '../host';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { isSignedIn } from '../services/account/isSignedIn';
import { SHARED_EVENT } from './def/ActivityDef';
import { type ShareParams, ShareTypeDef } from './def/ShareDef';

interface Card {
  /** What the link carries beside the type. */
  query?: (keyof ShareParams & ('invite_code' | 'gameid' | 'tableid' | 'send_id' | 'share_time'))[];
  content(params: ShareParams): ShareContent;
}

const { shareImage: imageUrl, shareImageId: imageUrlId } = settings;

const cards: Record<ShareTypeDef, Card> = {
  [ShareTypeDef.SHARE_DEFAULE]: { content: ({ shareUrl }) => ({ title: '', imageUrl: shareUrl }) },
  [ShareTypeDef.INVITE]: { query: ['invite_code'], content: () => ({ title: '邀请好友得京东卡', imageUrl, imageUrlId }) },
  [ShareTypeDef.SHARE_FRIEND_INVITE]: {
    query: ['gameid', 'tableid'],
    content: ({ shareTitle = '', shareUrl = imageUrl }) => ({ title: shareTitle, imageUrl: shareUrl, imageUrlId }),
  },
  [ShareTypeDef.SHARE_FRIEND_FIGHT]: {
    content: ({ shareTitle = 'Lunavo麻将，我的好友房战绩', shareUrl }) => ({ title: shareTitle, imageUrl: shareUrl }),
  },
  [ShareTypeDef.SHARE_TOURNAMENT_RESULT]: {
    content: ({ shareTitle = '麻将比赛战绩，快来围观！', shareUrl }) => ({ title: shareTitle, imageUrl: shareUrl }),
  },
  [ShareTypeDef.SHARE_GROUP]: {
    query: ['send_id', 'share_time'],
    content: ({ sharedata: { title = '分享金币红包，一起拆红包领金币！', uri = imageUrlId, url = imageUrl } = {} }) => ({
      title,
      imageUrl: url,
      imageUrlId: uri,
    }),
  },
};

/** A player who is back sooner has hardly shared anything, in ms. */
const SHORTEST_SHARE = 2000;

/** Shares the game, and tells the server once the player has done so or is back from it. */
export class ShareMgr {
  /** 0 for never. */
  private lastShare = 0;
  private isReportDue = false;

  /** `organisation` is the one that the player belongs to, 0 for none. */
  constructor(private readonly organisation: () => number) {}

  init(): void {
    host.on('show', () => this.onShow());
    sdkconst.msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.PlayerInfoAck), this, this.report);
  }

  shareAppMessage(type: ShareTypeDef, params: ShareParams = {}): void {
    const { query = [], content } = cards[type];
    const organisation = this.organisation();
    const pairs = [
      ['sharetype', type],
      ...query.map(key => [key, params[key] ?? '']),
      ...(organisation > 0 ? [['diy_org_id', organisation]] : []),
      ['invite_uid', sdkconst.userinfo.userId],
    ];
    const card = { ...content(params), query: pairs.map(pair => pair.join('=')).join('&') };
    void sdkconst.sdkMgr.channel.shareAppMessage(card).then(outcome => this.onOutcome(outcome));
    this.lastShare = Date.now();
  }

  /** With a picture of the screen's middle, where the platform can take one. */
  async cutToShareByType(type = ShareTypeDef.SHARE_DEFAULE, params: ShareParams = {}): Promise<void> {
    try {
      if (host.miniGame) params.shareUrl = await captureMiddle();
      this.shareAppMessage(type, params);
    } catch (error) {
      console.error('[ShareMgr] the screen could not be shared', error);
    } finally {
      params.cutcomplete?.();
      params.complete?.();
    }
  }

  /** A web page knows what came of it, and may stay in the player's sight all the while: then he never comes back to it. */
  private onOutcome(outcome: ShareOutcome): void {
    if (outcome !== 'shared' && outcome !== 'copied') return;
    this.isReportDue = true;
    this.report();
  }

  private onShow(): void {
    this.isReportDue ||= this.lastShare > 0 && Date.now() - this.lastShare > SHORTEST_SHARE;
    this.report();
  }

  /** The line is often lost while the player shares. */
  private report(): void {
    if (!this.isReportDue || !isSignedIn()) return;
    this.isReportDue = false;
    sdkconst.activitySystem.ActEventReq(SHARED_EVENT, '');
  }
}

/** As high as the screen, and a quarter wider than high. */
function captureMiddle(): Promise<string> {
  const { width = 0, height = 0 } = host.screen.canvas ?? {};
  const wide = (height * 5) / 4;
  return captureScreen((width - wide) / 2, 0, wide, height);
}
