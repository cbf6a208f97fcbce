import { sdkconst } from '../sdkconst';
import { LoadingCover } from './LoadingCover';
import { UIStateType } from './UIEnum';

/** How soon to look again whether what is on its way is there, in ms. */
const OPENING_RETRY = 300;

/**
 * Lets a window that comes by itself wait until the player has closed what he is looking at. What is still on its way comes first, because
 * it may close what it finds. The `pages` don't count before he has touched the screen: they have come by themselves, too.
 */
export class QuietMoment {
  private show = () => {};

  constructor(private readonly pages: readonly string[] = []) {}

  /** Takes the place of what has waited here before. */
  wait(show: () => void): void {
    this.stop();
    this.show = show;
    sdkconst.msgCenter.on(UIStateType.Close, this, this.look);
    this.look();
  }

  stop(): void {
    sdkconst.msgCenter.offAll(this);
    sdkconst.timer.clearAll(this);
  }

  private look(): void {
    const { timer, uiManager } = sdkconst;
    if (LoadingCover.isHeld || uiManager.isOpening) return void timer.once(OPENING_RETRY, this, this.look);
    if (uiManager.hasWindow(uiManager.isTouched ? [] : this.pages)) return;
    this.stop();
    this.show();
  }
}
