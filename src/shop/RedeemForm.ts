import { sdkconst } from '../framework/sdkconst';
import { phoneFault, receiverFault, type RedeemKind, redeemKindOf } from './def/RedeemDef';
import { RequestGate } from '../services/RequestGate';

/** What the player has typed. The window keeps it until the order is answered. */
export interface RedeemEntries {
  phone: string;
  /** Typed again, for goods that are sent to the phone. */
  phoneAgain?: string;
  name?: string;
  address?: string;
}

/** Orders an item for the player's phone or address. */
export class RedeemForm {
  readonly kind: RedeemKind;
  private readonly gate = new RequestGate(Infinity);

  constructor(
    private readonly itemId: number,
    private readonly amount: number,
  ) {
    this.kind = redeemKindOf(itemId) ?? 'parcel';
  }

  /** Sends the order. Returns what the player has to correct first; empty when nothing. */
  submit({ phone, phoneAgain = '', name = '', address = '' }: RedeemEntries): string {
    const number = phone.trim();
    const receiver = { name: name.trim(), address: address.trim() };
    const fault = phoneFault(number) || (this.kind === 'parcel' ? receiverFault(receiver) : '');
    if (fault) return fault;
    if (this.kind === 'card' && phoneAgain.trim() !== number) return '两次输入的手机号不一致';
    if (this.amount <= 0) return '道具数量不足';
    if (!this.gate.pass()) return '';
    const items = { [this.itemId]: this.amount };
    if (this.kind === 'card') sdkconst.accountSystem.VirtOrdSubmitReq(number, items);
    else sdkconst.accountSystem.PhysOrdSubmitReq(number, receiver.name, receiver.address, items);
    return '';
  }

  /** The order was refused, or never answered: the player may try again. */
  onRefused(): void {
    this.gate.open();
  }
}
