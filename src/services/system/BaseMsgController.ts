import type { Callback } from '../../framework/event/Handler';
import { sdkconst } from '../../framework/sdkconst';

/** Called on the running controller with the table's state and the answer that came inside a table message. */
export type TableMsgHandler = Callback;

/** Registers a table's messages in the queue and turns the table's hold events into holds of the queue. */
export class BaseMsgController {
  init(): void {
    this.registerMsgHandle();
    this.addEvent();
  }

  addMsgHandle(name: string, handler: TableMsgHandler): void {
    sdkconst.msgQueue.addMsgHandle(name, handler);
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

  /** Adds the table's handlers; `unRegisterMsgHandle` takes them away again. */
  registerMsgHandle(): void {}

  unRegisterMsgHandle(): void {}

  /** Subscribes the hold events; `removeEvent` drops listeners, timers and what they keep. */
  addEvent(): void {}

  removeEvent(): void {}

  Stop(): void {}
}
