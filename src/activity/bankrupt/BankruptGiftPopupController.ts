import { sdkconst } from '../../framework/sdkconst';
import { UIStateType } from '../../framework/ui/UIEnum';
import type { BankruptGift } from '../../services/activity/popups';
import { ActivityPopupMgr } from '../popups/ActivityPopupMgr';
import { openPopup, type OpenPopup } from '../popups/openPopup';
import { isBankruptGiftPending, markBankruptGiftShown } from './pending';

const WINDOW = 'activity_bankrupt_gift.prefab';

/** With what the gift's window is opened here. */
export interface BankruptGiftOpenData {
  fromBankruptFlow: true;
  bankruptPopupScene: 'game' | 'hall';
  /** Coins that it takes to go on at the player's table. */
  needed?: number;
}

/** Offers the gift packs once for each bankruptcy: at the result of the hand to who asks for coins there, or else in the hall. */
export class BankruptGiftPopupController implements BankruptGift {
  private static instance: BankruptGiftPopupController | null = null;
  private current: OpenPopup | null = null;
  private onHallDone: (() => void) | null = null;

  static getInstance(): BankruptGiftPopupController {
    return (this.instance ??= new BankruptGiftPopupController());
  }

  resetRound(): void {
    if (this.current) sdkconst.uiManager.hideByName(WINDOW);
  }

  tryShowPendingInGame(needed: number): boolean {
    if (!this.isPending()) return false;
    this.show('game', needed);
    return true;
  }

  tryShowPendingOnHall(done: () => void): boolean {
    if (!this.isPending() || !ActivityPopupMgr.getInstance().mayShow()) return false;
    this.onHallDone = done;
    this.showInHall();
    return true;
  }

  /** An offer lies over nothing that the player is looking at. */
  private showInHall(): void {
    this.stopWaiting();
    if (sdkconst.uiManager.hasWindow()) sdkconst.msgCenter.on(UIStateType.Close, this, this.showInHall);
    else if (ActivityPopupMgr.getInstance().mayShow()) this.show('hall');
    else this.endHallFlow();
  }

  private stopWaiting(): void {
    sdkconst.msgCenter.off(UIStateType.Close, this, this.showInHall);
  }

  private endHallFlow(): void {
    const done = this.onHallDone;
    this.onHallDone = null;
    done?.();
  }

  cancelHallFlow(): void {
    this.stopWaiting();
    this.onHallDone = null;
  }

  private isPending(): boolean {
    return !this.current && sdkconst.assetManager.has(WINDOW) && isBankruptGiftPending();
  }

  private show(bankruptPopupScene: BankruptGiftOpenData['bankruptPopupScene'], needed?: number): void {
    markBankruptGiftShown();
    const data: BankruptGiftOpenData = { fromBankruptFlow: true, bankruptPopupScene, needed };
    this.current = openPopup(WINDOW, data, () => {
      this.current = null;
      this.endHallFlow();
    });
  }
}
