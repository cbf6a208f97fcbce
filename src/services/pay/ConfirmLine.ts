import { sdkconst } from '../../framework/sdkconst';
import { ApiMsgEnum, type MessageName } from '../../network/def/ApiMsgEnum';
import type { PayLink } from './PayLink';

/** Something that a store has taken money for and still counts as unfinished. */
export interface Purchase {
  orderId: string;
  /** What the store knows it by: a purchase token or a transaction id. */
  receipt: string;
}

/** What a refusal means: credited long ago, of no use to send again for this player, or worth another try. */
export type Verdict = 'credited' | 'hopeless' | 'again';

/** What differs between the stores whose purchases the client brings to the server. */
export interface Store<P extends Purchase> {
  name: string;
  request: MessageName;
  fields(purchase: P): Record<string, unknown>;
  judge(refusal: string): Verdict;
  /** Tells the store that the goods have been handed over. It forgets the purchase then, so nothing else may call this. */
  finish(purchase: P): void;
  /** After a hopeless refusal. The purchase stays unfinished at the store. */
  onHopeless?(): void;
  /** ms between an answer and the next request */
  pause: number;
  /** Purchases given up are left alone until the next sign-in, even if the store reports them again. */
  leavesGivenUp: boolean;
}

const MAX_ATTEMPTS = 12;
const ANSWER_TIMEOUT = 5000;
/** ms until the second request; each further pause is twice as long. */
const RETRY_DELAY = 800;
const LONGEST_RETRY_DELAY = 60_000;

/**
 * Brings the purchases of one store to the server, one at a time, until it says that they are credited. Only then is a purchase
 * finished at the store; until then the store keeps it and reports it again.
 */
export class ConfirmLine<P extends Purchase> {
  private current: P | null = null;
  private readonly waiting: P[] = [];
  /** Requests for the current purchase so far. */
  private attempts = 0;
  private isSending = false;
  private isPausing = false;
  private readonly credited = new Set<string>();
  /** By receipt, until the next sign-in. */
  private readonly givenUp = new Map<string, P>();
  /** Receipts that are hopeless, each with the player for whom the server refused it: it may belong to another one. */
  private readonly refusedFor = new Map<string, string>();
  /** Requests of this connection whose answers may still come. */
  private readonly unanswered: { id: number; purchase: P }[] = [];

  constructor(
    private readonly store: Store<P>,
    private readonly link: PayLink,
  ) {}

  /** Whether a purchase is still on its way to the server. */
  get isBusy(): boolean {
    return this.current !== null || this.waiting.length > 0;
  }

  /** The player has paid for something that the server will not credit. */
  get isRefused(): boolean {
    return [...this.refusedFor.values()].includes(sdkconst.userinfo.userId);
  }

  add(purchase: P): void {
    const { receipt } = purchase;
    if (this.credited.has(receipt)) return this.store.finish(purchase);
    if (this.refusedFor.get(receipt) === sdkconst.userinfo.userId || (this.store.leavesGivenUp && this.givenUp.has(receipt))) return;
    if (this.current?.receipt === receipt || this.waiting.some(other => other.receipt === receipt)) return;
    this.givenUp.delete(receipt);
    this.waiting.push(purchase);
  }

  /** After a sign-in the server may be well again. */
  takeUpAgain(): void {
    const purchases = [...this.givenUp.values()];
    this.givenUp.clear();
    for (const purchase of purchases) this.add(purchase);
  }

  flush(): void {
    if (this.isSending || this.isPausing) return;
    if (this.attempts >= MAX_ATTEMPTS) this.giveUp();
    this.current ??= this.waiting.shift() ?? null;
    if (!this.current || !this.link.isOpen) return;
    const purchase = this.current;
    this.attempts++;
    this.isSending = true;
    const { request, fields } = this.store;
    const id = this.link.send(request, fields(purchase), ({ reason, detail }) => this.onRefused(id, `${reason} ${detail}`));
    this.unanswered.push({ id, purchase });
    sdkconst.timer.once(ANSWER_TIMEOUT, this, this.onSilence);
  }

  /** Flushes soon, if there is anything to bring. */
  retrySoon(): void {
    if (this.isBusy) sdkconst.timer.once(RETRY_DELAY, this, this.flush);
  }

  /**
   * The server has credited a purchase, but doesn't say which. A response has its request's id. A push has none, and may come late
   * or twice: it only gives reason to ask for the order.
   */
  onCredited(requestId: number): void {
    const purchase = requestId ? this.takeRequest(requestId) : null;
    if (purchase) this.finish(purchase);
    else if (!requestId && this.current) this.link.send(ApiMsgEnum.QueryOrderReq, { order_id: this.current.orderId }, () => {});
  }

  onOrderPaid(orderId: string): void {
    if (this.current?.orderId === orderId) this.finish(this.current);
  }

  /** Nothing that was sent before will be answered any more. */
  onConnectionLost(): void {
    this.unanswered.length = 0;
    this.stopWaiting();
  }

  private takeRequest(requestId: number): P | null {
    const at = this.unanswered.findIndex(({ id }) => id === requestId);
    return at < 0 ? null : this.unanswered.splice(at, 1)[0].purchase;
  }

  private onRefused(requestId: number, reason: string): void {
    const purchase = this.takeRequest(requestId);
    if (!purchase) return;
    const verdict = this.store.judge(reason);
    if (verdict === 'credited') return this.finish(purchase);
    if (purchase !== this.current) return;
    this.stopWaiting();
    if (verdict === 'again' && this.attempts < MAX_ATTEMPTS) return this.retryLater();
    if (verdict === 'again') this.giveUp();
    else {
      this.refusedFor.set(purchase.receipt, sdkconst.userinfo.userId);
      this.drop();
      this.store.onHopeless?.();
    }
    this.goOn();
  }

  private finish(purchase: P): void {
    const { receipt } = purchase;
    this.credited.add(receipt);
    const at = this.waiting.findIndex(other => other.receipt === receipt);
    if (at >= 0) this.waiting.splice(at, 1);
    const isCurrent = this.current?.receipt === receipt;
    if (isCurrent) this.drop();
    this.store.finish(purchase);
    if (isCurrent) this.goOn();
  }

  private onSilence(): void {
    this.isSending = false;
    this.retryLater();
  }

  private retryLater(): void {
    const delay = Math.min(RETRY_DELAY * 2 ** (this.attempts - 1), LONGEST_RETRY_DELAY);
    sdkconst.timer.once(delay, this, this.flush);
  }

  private giveUp(): void {
    console.error(`[PaySystem] ${this.store.name}: a purchase could not be confirmed and stays with the store`);
    if (this.current) this.givenUp.set(this.current.receipt, this.current);
    this.drop();
  }

  private drop(): void {
    this.current = null;
    this.attempts = 0;
    this.stopWaiting();
    sdkconst.timer.clear(this, this.flush);
  }

  private stopWaiting(): void {
    this.isSending = false;
    sdkconst.timer.clear(this, this.onSilence);
  }

  private goOn(): void {
    if (!this.store.pause) return this.flush();
    this.isPausing = true;
    sdkconst.timer.once(this.store.pause, this, this.endPause);
  }

  private endPause(): void {
    this.isPausing = false;
    this.flush();
  }
}
