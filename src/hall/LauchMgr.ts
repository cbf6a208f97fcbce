import { openWindow } from '../framework/helpers/openWindow';
import { ZorvUtil } from '../framework/helpers/ZorvUtil';
import { sdkconst } from '../framework/sdkconst';
import { settings } from '../framework/settings';
import { StorageUtil } from '../framework/utils/StorageUtil';
import { host, type LaunchOptions } from '../host';
import { GameUtil } from '../services/def/GameDef';
import { StorageKeyDef } from '../services/def/StorageKeyDef';

/** What the code of an organisation's match carries: game, match and organisation, joined by "_". */
function readScene(scene: string): { game: string; match: number; organisation: number } | null {
  const [game, match, organisation] = scene.split('_');
  return organisation === undefined ? null : { game: game!, match: Number(match), organisation: parseInt(organisation) || 0 };
}

/** Takes the player where the link or the card led that he came with. */
export class LauchMgr {
  private isFirstLaunch = true;

  init(): void {
    host.on('show', options => this.onShow(options));
    if (ZorvUtil.isWx()) sdkconst.sdkMgr.channel._shareData.onShareAppClickCb = () => this.defaultCard();
  }

  /** Runs with every hall; only the first one counts. */
  setLaunchOptions(): void {
    if (!this.isFirstLaunch) return;
    this.isFirstLaunch = false;
    this.follow(sdkconst.sdkMgr.channel.getLanchOption());
  }

  /** The app has come back to the front. */
  onShow(options: LaunchOptions): void {
    if (!sdkconst.sceneManager.getCurSceneData()?.isGameScene) this.follow(options);
  }

  /** The organisation that the player belongs to, 0 for none. */
  getDiyOrgId(): number {
    const stored = parseInt(StorageUtil.getLocalData(StorageKeyDef.DiyOrgId, '0'));
    if (stored > 0) return stored;
    if (!ZorvUtil.isWx()) return 0;
    const { scene, diy_org_id } = host.enterOptions().query;
    return scene ? (readScene(scene)?.organisation ?? 0) : parseInt(diy_org_id ?? '') || 0;
  }

  /** The player came for an organisation's match: nothing else is to distract him. */
  isDiyMatch(): boolean {
    return ZorvUtil.isWx() && Boolean(host.enterOptions().query.scene);
  }

  private follow(options: LaunchOptions | null): void {
    const { tableid, scene } = options?.query ?? {};
    if (tableid) sdkconst.matchSystem.reqQueryTableinfo(parseInt(tableid));
    const target = scene && readScene(scene);
    if (!target) return;
    sdkconst.game.GameType = GameUtil.GameTypeString2Type(target.game);
    openWindow('matchview.prefab', { isDiyMatch: true, signup_id: target.match });
  }

  /** What the platform's own share menu sends. */
  private defaultCard() {
    const { shareImage: imageUrl, shareImageId: imageUrlId } = settings;
    const query = `diy_org_id=${this.getDiyOrgId()}&invite_uid=${sdkconst.userinfo.userId}`;
    return { title: '跟Mirel一起搓麻将，就差你了', imageUrl, imageUrlId, query };
  }
}
