import { sdkconst } from '../sdkconst';

/** ms that a player needs to see what has come under his finger */
const NOTICED = 700;
/** Taps that follow each other within so many ms come in one go. */
const ONE_GO = 400;
/** ms after which even a player who taps on and on means what he sees */
const LONGEST_BURST = 2000;

/** A clock that was set back has nothing under way. */
function isWithin(ms: number, moment: number): boolean {
  const passed = sdkconst.timer.currTimer - moment;
  return passed >= 0 && passed < ms;
}

/** Knows which taps were meant for what they hit. The view manager has the one that counts. */
export class TapGuard {
  private changedAt = 0;
  private strayAt = 0;

  /** Something has come or gone: the finger may be on its way to what was there before. */
  screenChanged(): void {
    this.changedAt = sdkconst.timer.currTimer;
  }

  isMeant(): boolean {
    const isBurst = isWithin(ONE_GO, this.strayAt) && isWithin(LONGEST_BURST, this.changedAt);
    const isStray = isBurst || isWithin(NOTICED, this.changedAt);
    if (isStray) this.strayAt = sdkconst.timer.currTimer;
    else this.screenChanged();
    return !isStray;
  }
}

/** For what comes and goes inside a view; views tell of themselves. */
export const screenChanged = (): void => sdkconst.uiManager.taps.screenChanged();

/**
 * For taps that cost coins, money or a seat. False for one that was meant for what stood here before, and for all but the first of a
 * burst; such a tap is to do nothing.
 */
export const isMeant = (): boolean => sdkconst.uiManager.taps.isMeant();
