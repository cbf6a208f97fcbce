import { tween } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { time } from '../../../framework/timer/ZorvTime';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { palette } from '../../../framework/ui/palette';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongSoundDef } from '../../model/def/MahjongSoundDef';
import type { CountDownListener, TableClockWidget } from '../widgets';
import type { tree } from './tableClock.prefab';

const SIDES = [0, 1, 2, 3] as const;
/** Sides in the order of play, which runs anticlockwise. */
const TURNS = [MahjongDef.Side.SIDE_BOTTOM, MahjongDef.Side.SIDE_RIGHT, MahjongDef.Side.SIDE_OPPOSITE, MahjongDef.Side.SIDE_LEFT];
const DEFAULT_SECONDS = 8;
/** The last seconds of the user's turn are red and can be heard. */
const WARNING_SECONDS = 5;
const LIT = palette.redInk;

const handTime = (): number => currentTable()?.handTime.now() ?? time.getCurrentServerTime();

/** Shows whose turn it is and how long it lasts. */
export class TableClock extends BaseComponent<typeof tree> implements TableClockWidget {
  private listener: CountDownListener = {};
  private side: number = MahjongDef.Side.SIDE_UNKNOW;
  private seconds = 0;
  /** In ms of the hand's time; 0 while nothing runs. */
  private endsAt = 0;
  private shown = -1;
  private warns = true;

  setOnCountDownListener(listener: CountDownListener): void {
    this.listener = listener;
  }

  /** The side of the east wind; the others follow in the order of play. */
  setWindEast(side: number): void {
    const east = TURNS.indexOf(side as (typeof TURNS)[number]);
    for (const own of SIDES) {
      const steps = (TURNS.indexOf(own) - Math.max(0, east) + TURNS.length) % TURNS.length;
      const wind = this.parts[`wind${own}`];
      wind.file = `wind_${steps}.png`;
      wind.node.active = true;
    }
  }

  setCurrentSide(side: number): void {
    this.side = side;
    for (const own of SIDES) {
      const { node } = this.parts[`light${own}`];
      const isLit = own === side;
      this.parts[`wind${own}`].node.color = isLit ? LIT : palette.soft;
      if (isLit === node.active) continue;
      node.stopAllActions();
      node.active = isLit;
      node.opacity = 255;
      if (isLit)
        tween(node)
          .to(0.7, { opacity: 150 }, { easing: 'sineInOut' })
          .to(0.7, { opacity: 255 }, { easing: 'sineInOut' })
          .repeatForever()
          .start();
    }
  }

  setClockStartCount(seconds: number): void {
    this.seconds = seconds > 0 ? seconds : DEFAULT_SECONDS;
  }

  setIsPlayWarning(isOn: boolean): void {
    this.warns = isOn;
    if (!isOn) this.parts.redWarning.node.active = false;
  }

  startCount(): void {
    this.warns = true;
    this.shown = -1;
    this.endsAt = handTime() + this.seconds * 1000;
    this.update();
    this.listener.onCountDownStart?.();
  }

  /** Nothing is to be done for a while: the light stays, the seconds go. */
  stop(): void {
    const wasRunning = this.endsAt !== 0;
    this.halt();
    this.parts.countdown.string = this.parts.lastSeconds.string = '';
    if (wasRunning) this.listener.onCountDownFinish?.();
  }

  /** Nobody's turn any more. */
  cancel(): void {
    const wasRunning = this.endsAt !== 0;
    this.clear();
    if (wasRunning) this.listener.onCountDownCancel?.();
  }

  override reset(): void {
    this.clear();
  }

  override update(): void {
    if (!this.endsAt) return;
    const left = Math.max(0, Math.ceil((this.endsAt - handTime()) / 1000));
    if (left === this.shown) return;
    this.shown = left;
    this.showSeconds(left);
    if (left > 0) return;
    this.halt();
    this.listener.onCountDownTimeOut?.(this.side);
  }

  private showSeconds(left: number): void {
    const { countdown, lastSeconds, redWarning } = this.parts;
    const isUrgent = left <= WARNING_SECONDS;
    countdown.string = isUrgent ? '' : left;
    lastSeconds.string = isUrgent ? left : '';
    const warns = isUrgent && left > 0 && this.warns && this.side === MahjongDef.Side.SIDE_BOTTOM;
    redWarning.node.active = warns;
    if (!warns) return;
    sdkconst.audioMgr.playEffect(MahjongSoundDef.GAME_CLOCK);
    for (const { node } of [redWarning, lastSeconds]) node.stopAllActions();
    redWarning.node.opacity = 255;
    tween(redWarning.node).to(0.8, { opacity: 60 }, { easing: 'sineIn' }).start();
    lastSeconds.node.scale = 1.25;
    tween(lastSeconds.node).to(0.22, { scale: 1 }, { easing: 'sineOut' }).start();
  }

  private halt(): void {
    this.endsAt = 0;
    this.parts.redWarning.node.active = false;
  }

  private clear(): void {
    this.halt();
    this.setCurrentSide(MahjongDef.Side.SIDE_UNKNOW);
    this.parts.countdown.string = this.parts.lastSeconds.string = '';
  }
}
