import { director } from '../../engine';
import type { Callback } from '../../framework/event/Handler';
import { GameConfig } from '../../framework/GameConfig';
import { sdkconst } from '../../framework/sdkconst';
import { AnyTypeUrlPrefix, ApiMsgEnum, messageNameOf } from '../../network/def/ApiMsgEnum';
import type { Answer, MsgEnvelope } from '../../network/def/MsgEnvelope';
import { logNetRecv } from '../../network/NetMessageLog';

declare module '../../framework/sdkconst' {
  interface Services {
    msgQueue: MsgQueue;
  }
}

/** Notified after everything that piled up was applied at once: views rebuild themselves from the table's state. */
export const MsgProcessForStackFinish = 'MsgProcessForStackFinish';

declare module '../../framework/event/payloads' {
  interface EventPayloads {
    [MsgProcessForStackFinish]: void;
  }
}

const isMessage = (envelope: MsgEnvelope, name: string) => envelope?.data?.ack?.['@type'] === AnyTypeUrlPrefix + name;

const nameOf = (answer: Answer) => messageNameOf(answer['@type']);

const innerAnswer = (answer: Answer) => (answer.msg as { ack?: Answer } | undefined)?.ack;

/**
 * Puts the messages that drive a table in one order and hands out one in each frame that has time for it, so that the views can keep up.
 * Views that animate hold it with a bit; a reconnect's history is taken in one frame.
 */
export class MsgQueue {
  private pending: MsgEnvelope[] = [];
  private readonly handlers = new Map<string, Callback>();
  private holdBitValue = 0;
  private paused = false;

  init(): void {
    this.reset();
    this.startSchedule();
  }

  startSchedule(): void {
    sdkconst.timer.frameLoop(1, this, this.step);
  }

  /** What comes meanwhile waits, whoever holds the queue or lets go of it. */
  stopSchedule(): void {
    sdkconst.timer.clear(this, this.step);
  }

  /** Forgets the table's messages and holds. A start answer stays: it leads to the next table. */
  reset(): void {
    this.pending = this.pending.filter(envelope => isMessage(envelope, ApiMsgEnum.StartClientAck)).slice(-1);
    this.forceResume();
  }

  forceResume(): void {
    this.holdBitValue = 0;
    this.paused = false;
  }

  /** Appends a message. An immediate one is handled now, ahead of all others and in spite of holds. */
  pushMsg(envelope: MsgEnvelope, immediate = false): void {
    const answer = envelope?.data?.ack;
    const inner = answer && innerAnswer(answer);
    logNetRecv('<===RecvMessage(Queue):', envelope, answer && nameOf(answer), inner && nameOf(inner));
    if (immediate) this.process(envelope, false);
    else this.pending.push(envelope);
  }

  /** A message of this name is still to be handed out. */
  has(name: string): boolean {
    return this.pending.some(envelope => isMessage(envelope, name));
  }

  /** Holds the queue. Without a bit it stays held until any `resumeMsg`. */
  pauseMsg(bits = 0): void {
    if (bits) {
      this.holdBitValue |= bits;
      this.log('pauseMsg', bits, this.holdBitValue);
    }
    this.paused = !bits || this.holdBitValue > 0;
  }

  /** Lets go of a bit; without one, of everything. */
  resumeMsg(bits = 0): void {
    if (!bits) return this.forceResume();
    this.holdBitValue &= ~bits;
    this.log('resumeMsg', bits, this.holdBitValue);
    if (this.holdBitValue === 0) this.paused = false;
  }

  /**
   * One handler a name. Outer messages reach it with their envelope; a table's inner ones are called on the running
   * message controller with the table's state and the inner answer.
   */
  addMsgHandle(name: string, handler: Callback): void {
    this.handlers.set(name, handler);
  }

  removeMsgHandler(name: string): void {
    this.handlers.delete(name);
  }

  /** Applies everything that piled up while the app was in the background, without playing it back. A history still on its way stays. */
  msgProcessForStack(): void {
    const begun = this.lastOf(ApiMsgEnum.HisBeginAck);
    const stack = this.pending.splice(0, begun > this.lastOf(ApiMsgEnum.HisEndAck) ? begun : this.pending.length);
    if (GameConfig.OpenLog) console.warn('_msgProcessForStack count=', stack.length);
    this.replay(stack);
    this.forceResume();
    // the views may hold what comes next, for something that they still have to show
    if (stack.length > 0) sdkconst.msgCenter.notify(MsgProcessForStackFinish);
  }

  private step(): void {
    if (this.paused || this.pending.length === 0 || director.isFrameFull) return;
    if (isMessage(this.pending[0], ApiMsgEnum.HisBeginAck)) this.takeHistory();
    else this.process(this.pending.shift()!, false);
  }

  /**
   * The history of the running hand waits until it is complete. The line may break before that: the rest never comes, and the server
   * sends the player to his table anew.
   */
  private takeHistory(): void {
    const end = this.lastOf(ApiMsgEnum.HisEndAck);
    if (end >= 0) this.replay(this.pending.splice(0, end + 1));
    else this.pending.splice(0, Math.max(0, this.lastOf(ApiMsgEnum.StartClientAck)));
  }

  /** Place of the newest message of this name, -1 without one. */
  private lastOf(name: string): number {
    return this.pending.findLastIndex(envelope => isMessage(envelope, name));
  }

  private replay(envelopes: MsgEnvelope[]): void {
    for (const envelope of envelopes) this.process(envelope, true);
  }

  /** A handler that fails costs its own message and none behind it. */
  private process(envelope: MsgEnvelope, isReplay: boolean): void {
    try {
      this.dispatch(envelope, isReplay);
    } catch (error) {
      console.error('msgProcess failed:', envelope.msgType, error);
    }
  }

  private dispatch(envelope: MsgEnvelope, isReplay: boolean): void {
    if (!envelope?.data) return console.warn('msgProcess invalid msg:', envelope);
    const answer = envelope.data.ack;
    if (!answer) return console.warn('msgProcess invalid ack:', envelope);
    const name = nameOf(answer);
    if (name === ApiMsgEnum.TableMsgAck) this.dispatchTableMessage(answer, isReplay);
    else this.handlers.get(name)?.(envelope);
  }

  private dispatchTableMessage(answer: Answer, isReplay: boolean): void {
    const inner = innerAnswer(answer);
    if (!inner) return console.warn('msgProcess invalid msg:', answer.msg);
    const name = nameOf(inner);
    const handler = this.handlers.get(name);
    if (!handler) return console.warn('msgProcess no handle function for msg type:', name);
    const system = sdkconst.gameSystemMgr.curGameSystem;
    if (!system?.gameData) return console.warn('msgProcess no table for msg type:', name);
    handler.call(system.msgController, system.gameData, inner);
    if (!isReplay) system.handleMsg(name, inner);
  }

  private log(...values: unknown[]): void {
    if (GameConfig.OpenLog) console.log('[MsgQueue]', ...values);
  }
}
