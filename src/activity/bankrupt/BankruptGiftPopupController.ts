import { HALL_PAGES } from '../../framework/helpers/isInHall';
import { sdkconst } from '../../framework/sdkconst';
import { QuietMoment } from '../../framework/ui/QuietMoment';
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
  private readonly moment = new QuietMoment(HALL_PAGES);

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
    // he may have found it himself meanwhile
    this.moment.wait(() => (this.isPending() && ActivityPopupMgr.getInstance().mayShow() ? this.show('hall') : this.endHallFlow()));
    return true;
  }

  private endHallFlow(): void {
    const done = this.onHallDone;
    this.onHallDone = null;
    done?.();
  }

  cancelHallFlow(): void {
    this.moment.stop();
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
