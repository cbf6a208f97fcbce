import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import type { Answers } from '../../network/def/answers';
import type { MsgEnvelope } from '../../network/def/MsgEnvelope';

export type AnswerName = keyof Answers;

/** Owns a set of server answers: subscribes them, applies them to the player's data and tells the views. */
export class BaseSystem {
  /** Subscribes the system's answers. Each system's constructor calls it. */
  init(): void {}

  /** Applies an answer as soon as it arrives, then tells the views, who get what `apply` returns. */
  protected hear<N extends AnswerName>(name: N, apply: (answer: Answers[N]) => unknown): void {
    sdkconst.msgCenter.on(name, this, (envelope: MsgEnvelope<Answers[N]>) => {
      const payload = apply(envelope.data.ack);
      sdkconst.msgCenter.notify(convertMsg2ViewMsg(name), payload);
    });
  }

  showToast(tips?: string | null, x?: number, y?: number): void {
    showToast(tips, x, y);
  }
}
