import { sdkconst } from '../framework/sdkconst';

/** Lets one request through until its answer has come, so that a double tap doesn't buy, exchange or redeem twice. */
export class RequestGate {
  private closedUntil = 0;

  /** After `timeout` ms the next one may pass without an answer. */
  constructor(private readonly timeout: number) {}

  /** False while another request is on its way. */
  pass(): boolean {
    const now = sdkconst.timer.currTimer;
    if (now < this.closedUntil) return false;
    this.closedUntil = now + this.timeout;
    return true;
  }

  /** The answer or a refusal has come. */
  open(): void {
    this.closedUntil = 0;
  }
}

/** The same for what is paid with money: closed until the server has answered the order, however long that takes. */
export class OrderGate extends RequestGate {
  override pass(): boolean {
    return !sdkconst.paySystem.isOrdering && super.pass();
  }
}
