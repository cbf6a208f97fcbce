import { ActivityPopupMgr } from '../activity/popups/ActivityPopupMgr';
import { organisationOf, positive, readDiyScene } from '../channel/diyScene';
import { openWindow } from '../framework/helpers/openWindow';
import { isWx } from '../framework/helpers/platform';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { settings } from '../framework/settings';
import { StorageUtil } from '../framework/utils/StorageUtil';
import { host, type LaunchOptions } from '../host';
import { LOGIN_ANSWERS } from '../network/def/answerGroups';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { EventId } from '../network/def/EventDef';
import { isSignedIn } from '../services/account/isSignedIn';
import { GameType, GameUtil } from '../services/def/GameDef';
import { StorageKeyDef } from '../services/def/StorageKeyDef';

/** Storage key, with a room's number behind it: the player has been there by the page's link. Another window may have another room's. */
const LINKED_ROOM = 'linked_room_';

/** Takes the player where the link or the card led that he came with. */
export class LauchMgr {
  private isFirstLaunch = true;
  /** Where the player wants to go as soon as he is signed in. */
  private waiting: LaunchOptions | null = null;
  /** The link for whose room the server has been asked, until it refuses it or calls the player to a table. */
  private asked: LaunchOptions | null = null;

  init(): void {
    host.on('show', options => this.onShow(options));
    sdkconst.msgCenter.on(EventId.START_CLIENT_ACK, this, this.settleLink);
    sdkconst.msgCenter.on(ApiMsgEnum.ErrorAck, this, () => (this.asked = null));
    sdkconst.msgCenter.on(EventId.NET_STATE_CHANGE, this, this.askAgain);
    // a line that was lost in the background is there again
    for (const login of LOGIN_ANSWERS) sdkconst.msgCenter.on(convertMsg2ViewMsg(login), this, this.followSoon);
    if (isWx()) sdkconst.sdkMgr.channel._shareData.onShareAppClickCb = () => this.defaultCard();
  }

  /** Runs with every hall; the options of the start count in the first one. */
  setLaunchOptions(): void {
    if (this.isFirstLaunch) this.waiting ??= readLaunch();
    this.isFirstLaunch = false;
    // he may come from the link's room, and have tapped the link once more while the table was opening
    this.settleLink();
    this.followSoon();
  }

  /** The app has come back to the front. Who has to sign in first is led on from the hall. */
  onShow(options: LaunchOptions): void {
    const { tableid, scene } = options.query;
    if (sdkconst.sceneManager.getCurSceneData()?.isGameScene || !(tableid || scene)) return;
    this.waiting = options;
    if (!this.isFirstLaunch) this.followWaiting();
  }

  /** The organisation that the player belongs to, 0 for none. */
  getDiyOrgId(): number {
    const stored = parseInt(StorageUtil.getLocalData(StorageKeyDef.DiyOrgId, '0'));
    if (stored > 0) return stored;
    if (!isWx()) return 0;
    return organisationOf(host.enterOptions().query);
  }

  /** The player came for an organisation's match: nothing else is to distract him. */
  isDiyMatch(): boolean {
    return isWx() && Boolean(host.enterOptions().query.scene);
  }

  /** A line that died in the background takes the first question and no answer comes. */
  private askAgain(): void {
    this.waiting ??= this.asked;
    this.asked = null;
  }

  /** A hall that is just opening closes what it finds open; and after a sign-in the server names the table where he belongs. */
  private followSoon(): void {
    sdkconst.timer.frameOnce(1, this, this.followWaiting);
  }

  private followWaiting(): void {
    if (!this.waiting || this.isFirstLaunch || !isSignedIn()) return;
    // another table comes first, such as one whose hand he hasn't finished: the link waits for the next hall
    if (!ActivityPopupMgr.getInstance().isPlayerFree() || sdkconst.msgQueue.has(ApiMsgEnum.StartClientAck)) return;
    const options = this.waiting;
    this.waiting = null;
    this.follow(options);
  }

  /** Anybody can write a link: one that leads nowhere is ignored. */
  private follow(options: LaunchOptions): void {
    const { tableid, scene } = options.query;
    const table = positive(tableid);
    if (table) {
      this.asked = options;
      sdkconst.matchSystem.reqQueryTableinfo(table);
    }
    const target = scene ? readDiyScene(scene) : null;
    const game = target ? GameUtil.GameTypeString2Type(target.game) : GameType.UNKNOWN;
    if (!target?.match || game === GameType.UNKNOWN) return;
    sdkconst.game.GameType = game;
    openWindow('matchview.prefab', { isDiyMatch: true, signup_id: target.match });
  }

  /** The server has called him to a table, perhaps the one that a link leads to: that link has done its work. */
  private settleLink(): void {
    this.asked = null;
    const table = sdkconst.userMatch.startMatchinfo?.tableid;
    if (!table) return;
    if (table === positive(this.waiting?.query.tableid)) this.waiting = null;
    if (table === positive(sdkconst.sdkMgr.channel.getLanchOption()?.query.tableid)) StorageUtil.setLocalData(LINKED_ROOM + table, '1');
  }

  /** What the platform's own share menu sends. */
  private defaultCard() {
    const { shareImage: imageUrl, shareImageId: imageUrlId } = settings;
    const query = `diy_org_id=${this.getDiyOrgId()}&invite_uid=${sdkconst.userinfo.userId}`;
    return { title: '跟Mirel一起搓麻将，就差你了', imageUrl, imageUrlId, query };
  }
}

/** A page that is loaded anew still has its link. It leads back to no room where the player has been: if he belongs there, the server calls him. */
function readLaunch(): LaunchOptions | null {
  const options = sdkconst.sdkMgr.channel.getLanchOption();
  return options?.isReturn && StorageUtil.getLocalData(LINKED_ROOM + options.query.tableid, '') ? null : options;
}
