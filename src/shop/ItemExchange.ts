import { showToast } from '../framework/helpers/toast';
import { sdkconst } from '../framework/sdkconst';
import { isMeant } from '../framework/ui/meant';
import { SignDataManager } from '../services/match/SignDataManager';
import type { ExchangeRule } from './def/RedeemDef';
import type { BackpackEntry } from './bag';
import { IN_HAND, RequestGate } from '../services/RequestGate';

const wholeNumber = (value: unknown): number => Math.max(0, Math.floor(Number(value)) || 0);

/** An exchange as its window shows it: how much the player has, and how many steps of the rule he has chosen. */
export class ItemExchange {
  /** Items to give that the player holds. */
  count = 0;
  /** Steps chosen. */
  current = 0;
  // without an answer nobody knows what is left, so nothing but an answer or the backpack allows a second try
  private readonly gate = new RequestGate(Infinity);
  /** What the exchange on its way costs: the player may choose anew meanwhile. */
  private spent = 0;
  /** The backpack that counts has been asked for. */
  private isChecking = false;

  constructor(readonly rule: ExchangeRule) {}

  /** Begins anew with what the player holds. */
  start(count: unknown): void {
    this.isChecking = false;
    this.spent = 0;
    this.gate.open();
    this.count = wholeNumber(count);
    this.choose(1);
  }

  get maxSteps(): number {
    const { step, maxSteps } = this.rule;
    const affordable = Math.floor(this.count / step);
    return maxSteps ? Math.min(maxSteps, affordable) : affordable;
  }

  /** Items that the choice costs. */
  get cost(): number {
    return this.current * this.rule.step;
  }

  /** Items that the choice brings. */
  get gain(): number {
    return this.current * this.rule.gain;
  }

  /** 0 to 1, for a slider. */
  get progress(): number {
    return this.maxSteps > 0 ? this.current / this.maxSteps : 0;
  }

  get canExchange(): boolean {
    return this.current > 0;
  }

  get canSub(): boolean {
    return this.current > 0;
  }

  /** Also where only the limit of the rule stands against it: a tap then says so. */
  get canAdd(): boolean {
    return this.current < this.maxSteps || this.isAtLimit;
  }

  /** The player could pay for more than he may exchange at a time. */
  get isAtLimit(): boolean {
    const { step, maxSteps } = this.rule;
    return maxSteps > 0 && this.current >= maxSteps && this.count >= (maxSteps + 1) * step;
  }

  choose(steps: number): void {
    this.current = Math.min(wholeNumber(steps), this.maxSteps);
  }

  slide(progress: number): void {
    this.choose(Math.round(progress * this.maxSteps));
  }

  /** Asks for the exchange, once until it is answered. */
  exchange(): void {
    if (!this.canExchange || !isMeant()) return;
    if (!this.gate.pass()) {
      // after the answer only the bag is being counted
      if (!this.isChecking) showToast(IN_HAND);
      return;
    }
    // a bag that was asked for before doesn't tell what this leaves
    this.isChecking = false;
    this.spent = this.cost;
    sdkconst.accountSystem.ExchangeReq(this.rule.from, this.rule.to, this.spent);
  }

  /** At the view event of "cproto.ExchangeAck". */
  onExchanged(): void {
    this.setCount(this.count - this.spent);
    this.check();
  }

  /** After a new sign-in, which an exchange may have been lost before or its answer: looks what is left. */
  check(): void {
    this.isChecking = true;
    sdkconst.accountSystem.BackpackReq();
  }

  /** At the view event of "cproto.BackpackAck". Only lowers what is shown: an older answer may still be on its way. */
  onBackpack(items: readonly BackpackEntry[]): void {
    if (!this.isChecking) return;
    this.isChecking = false;
    this.gate.open();
    const { from } = this.rule;
    // a currency is told with the purse, and the backpack may leave it out
    const held = items.find(({ item_id }) => item_id === from)?.amount ?? SignDataManager.instance.getPlayerItemCount(from);
    if (held <= this.count) this.setCount(held);
  }

  /** At the view event of "cproto.ErrorAck". */
  onRefused(): void {
    this.gate.open();
  }

  private setCount(count: number): void {
    this.count = wholeNumber(count);
    this.choose(Math.max(1, this.current));
  }
}
