import type { Callback } from '../../../framework/event/Handler';
import { sdkconst } from '../../../framework/sdkconst';
import type { Answers } from '../../../network/def/answers';
import { ApiMsgEnum } from '../../../network/def/ApiMsgEnum';
import type { BaseMsgController } from '../../../services/system/BaseMsgController';
import { GameMsgEvents } from '../def/GameMsgEvents';
import type { MahjongData } from '../state/MahjongData';
import { HoldWatchdog } from './HoldWatchdog';
import type { MahjongAckDao } from './MahjongAckDao';
import { mahjongReq } from './MahjongReq';
import type { TableMessages } from './TableMessages';

/** Connects one table with the message queue: answers come in, requests go out, animating views hold the queue. */
export class MahjongBaseMsgController<
  D extends MahjongData = MahjongData,
  Dao extends MahjongAckDao<D> = MahjongAckDao<D>,
> implements BaseMsgController {
  private readonly names: string[] = [];
  private readonly watchdog = new HoldWatchdog(bit => this.resumeMsg(bit));

  constructor(
    private readonly messages: TableMessages<D, Dao>,
    private readonly ackDao: Dao,
  ) {}

  init(): void {
    this.registerMsgHandle();
    this.addEvent();
  }

  Stop(): void {
    this.watchdog.stop();
    sdkconst.msgQueue.reset();
  }

  registerMsgHandle(): void {
    for (const [name, { apply }] of Object.entries(this.messages)) {
      this.addMsgHandle(name, (data: D, answer: never) => apply?.(this.ackDao, data, answer));
    }
    this.addMsgHandle(ApiMsgEnum.AnimationAck, (data: D, { requestid }: Answers['pbbase.AnimationAck']) => {
      if (!data.isInHistory) mahjongReq.sendMahjongAnimationReq(data.selfSeat, requestid);
    });
  }

  addMsgHandle(name: string, handler: Callback): void {
    sdkconst.msgQueue.addMsgHandle(name, handler);
    this.names.push(name);
  }

  removeMsgHandle(name: string): void {
    sdkconst.msgQueue.removeMsgHandler(name);
  }

  pauseMsg(bit: number): void {
    sdkconst.msgQueue.pauseMsg(bit);
  }

  resumeMsg(bit: number): void {
    sdkconst.msgQueue.resumeMsg(bit);
  }

  unRegisterMsgHandle(): void {
    for (const name of this.names.splice(0)) this.removeMsgHandle(name);
  }

  addEvent(): void {
    this.watchdog.start();
    sdkconst.msgCenter.on(GameMsgEvents.GAME_LOCK_MSG, this, this.lock);
    sdkconst.msgCenter.on(GameMsgEvents.GAME_UNLOCK_MSG, this, this.unlock);
  }

  removeEvent(): void {
    sdkconst.msgCenter.offAll(this);
    this.watchdog.stop();
  }

  private lock(bit: number): void {
    if (!bit) return console.warn('a view holds the message queue without naming its bit');
    this.watchdog.taken(bit);
    this.pauseMsg(bit);
  }

  private unlock(bit: number): void {
    if (!bit) return console.warn('a view lets go of the message queue without naming its bit');
    this.watchdog.released(bit);
    this.resumeMsg(bit);
  }
}
