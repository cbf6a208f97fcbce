import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { LOGIN_ANSWERS } from '../network/def/answerGroups';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';

/** Sold, to be paid, refused, or lost with the old line: after each of these the order is no longer on its way. */
const ORDER_ENDS = [ApiMsgEnum.PurchaseAck, ApiMsgEnum.NeedPayAck, ApiMsgEnum.ErrorAck, ...LOGIN_ANSWERS].map(convertMsg2ViewMsg);
/** In ms. After so long a dead line has been noticed; until then nobody knows whether what was ordered over it is paid. */
export const ANSWER_TIMEOUT = 12_000;
/** What a player reads who taps again before the answer has come. */
export const IN_HAND = '正在处理，请稍候';

/** Lets one request through until its answer has come, so that a double tap doesn't buy, exchange, redeem or sit down twice. */
export class RequestGate {
  private closedUntil = 0;

  /** After `timeout` ms the next one may pass without an answer. */
  constructor(private readonly timeout: number) {}

  /** Another request is on its way. */
  get isClosed(): boolean {
    return sdkconst.timer.currTimer < this.closedUntil;
  }

  /** False while it is closed. */
  pass(): boolean {
    if (this.isClosed) return false;
    this.closedUntil = sdkconst.timer.currTimer + this.timeout;
    return true;
  }

  /** The answer or a refusal has come. */
  open(): void {
    this.closedUntil = 0;
  }
}

/** The same for what is bought. It hears the answer itself, and stays closed while an order for money is being made. */
export class OrderGate extends RequestGate {
  override get isClosed(): boolean {
    return sdkconst.paySystem.isOrdering || super.isClosed;
  }

  override pass(): boolean {
    if (!super.pass()) return false;
    for (const event of ORDER_ENDS) sdkconst.msgCenter.on(event, this, this.open);
    return true;
  }

  override open(): void {
    super.open();
    for (const event of ORDER_ENDS) sdkconst.msgCenter.off(event, this, this.open);
  }
}
