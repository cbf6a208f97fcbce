import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import type { Answers } from '../../network/def/answers';
import type { MsgEnvelope } from '../../network/def/MsgEnvelope';
import type { ViewAnswer, ViewPayload } from '../../network/def/payloads';

export type AnswerName = keyof Answers;

/** Owns a set of server answers: subscribes them, applies them to the player's data and tells the views. */
export class BaseSystem {
  /** Subscribes the system's answers. Each system's constructor calls it. */
  init(): void {}

  /** Applies an answer as soon as it arrives, then tells the views, who get what `apply` returns. */
  protected hear<N extends ViewAnswer>(name: N, apply: (answer: Answers[N]) => ViewPayload<N>): void {
    // one name of many: the compiler can't follow it through the bus
    sdkconst.msgCenter.on(name as string, this, (envelope: MsgEnvelope<Answers[N]>) => {
      const payload = apply(envelope.data.ack);
      sdkconst.msgCenter.notify(convertMsg2ViewMsg(name) as string, payload);
    });
  }

  showToast(tips?: string | null, x?: number, y?: number): void {
    showToast(tips, x, y);
  }
}
