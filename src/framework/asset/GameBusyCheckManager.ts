import { sdkconst } from '../sdkconst';

const CHECK_INTERVAL = 1000;
/** With fewer frames a second the device has its hands full. */
const IDLE_FRAMES = 30;

/** Tells once a second whether the app has time to spare. */
export class GameBusyCheckManager {
  static readonly IS_BUSSY = 'game_is_bussy';
  static readonly IS_NOT_BUSSY = 'game_is_not_bussy';

  private frames = 0;

  init(): void {
    sdkconst.timer.frameLoop(1, this, this.countFrame);
    sdkconst.timer.loop(CHECK_INTERVAL, this, this.check);
  }

  private countFrame(): void {
    this.frames++;
  }

  private check(): void {
    const isIdle = this.frames >= IDLE_FRAMES;
    this.frames = 0;
    sdkconst.msgCenter.notify(isIdle ? GameBusyCheckManager.IS_NOT_BUSSY : GameBusyCheckManager.IS_BUSSY);
  }
}
