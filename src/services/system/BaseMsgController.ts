/** What connects a running table with the message queue, as the game system sees it. */
export interface BaseMsgController {
  /** Registers the table's messages and hears its hold events. */
  init(): void;
  unRegisterMsgHandle(): void;
  /** Drops the listeners, timers and what they keep. */
  removeEvent(): void;
  Stop(): void;
}
