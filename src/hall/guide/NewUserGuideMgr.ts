import type { PopupOpenData } from '../../activity/ActivityWindow';
import { ActivityPopupMgr } from '../../activity/popups/ActivityPopupMgr';
import { openWindow } from '../../framework/helpers/openWindow';
import { sdkconst } from '../../framework/sdkconst';
import { UIStateType, type UIStateData } from '../../framework/ui/UIEnum';
import { MahjongUIEvent, UIEventIds } from '../../mahjong/model/def/MahjongUIEvent';

const GIFT = 'newUserGiftView.prefab';
const GUIDE = 'newUserForceGuideView.prefab';
/** What he got from it; closes right after it. */
const AWARD = 'CommonAwardTips.prefab';

/** How far a new player has been led. Marks are set, never cleared, until the program ends. */
export class NewUserGuideMgr {
  /** The gift for new players has been shown. */
  isNewUserGuide = false;
  /** The player is being led to his first game. */
  isForceGuide = false;
  private _returnedFromGame = false;
  /** The gift came by itself to who hasn't played yet, so that the way to the first game follows it. */
  private leadsOn = true;

  /** He has come back from a table and needs no more pointing. */
  get returnedFromGame(): boolean {
    return this._returnedFromGame;
  }

  init(): void {
    const { msgCenter } = sdkconst;
    msgCenter.on(UIStateType.Open, this, ({ prefabName }: UIStateData) => {
      if (prefabName === GIFT) {
        this.isNewUserGuide = true;
        const { fromWelfareCenter } = (sdkconst.uiManager.getUIDataByName(GIFT)?.inputParam.data ?? {}) as PopupOpenData;
        this.leadsOn = !fromWelfareCenter && !sdkconst.userinfo.exp;
      }
      if (prefabName === GUIDE) this.isForceGuide = true;
    });
    msgCenter.on(UIStateType.Close, this, ({ prefabName }: UIStateData) => {
      // the gift also closes when a table, the login scene or a window of the player's own choice opens
      const isFree = () => ActivityPopupMgr.getInstance().mayShow() && !sdkconst.uiManager.hasWindow([AWARD]);
      if (prefabName === GIFT && this.leadsOn && isFree()) openWindow('newUserForceGuideView.prefab');
    });
    for (const event of [MahjongUIEvent.EVENT_FROM_GAME, UIEventIds.EVENT_FROM_GAME])
      msgCenter.on(event, this, () => void (this._returnedFromGame = true));
  }
}
