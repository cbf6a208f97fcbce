import { PayChannel } from '../../src/services/def/PayDef';

export interface StorePurchase {
  channel: PayChannel;
  orderId: string;
}

/** What the server asks the stores. */
export interface PaymentStore {
  /** What a receipt was given for; undefined for one that the store doesn't know. */
  find(receipt: string): StorePurchase | undefined;
  /** Tells of every order that was paid, again and again until it has been handed over. Stores with receipts leave that to the client. */
  onPaid(listener: (orderId: string) => void): void;
}

const WITH_RECEIPTS = [PayChannel.HONOR, PayChannel.HUAWEI, PayChannel.APPLE];

/**
 * Stands in for all stores. Only the process that runs the server can pay here, so a receipt from the network is good only if a
 * test has paid for it. No money moves.
 */
export class TestStore implements PaymentStore {
  private readonly purchases = new Map<string, StorePurchase>();
  private listener: (orderId: string) => void = () => {};

  /** Pays for an order. Returns the receipt. */
  pay(channel: PayChannel, orderId: string): string {
    const receipt = `receipt-${this.purchases.size + 1}-${orderId}`;
    this.purchases.set(receipt, { channel, orderId });
    if (!WITH_RECEIPTS.includes(channel)) this.listener(orderId);
    return receipt;
  }

  find(receipt: string): StorePurchase | undefined {
    return this.purchases.get(receipt);
  }

  onPaid(listener: (orderId: string) => void): void {
    this.listener = listener;
    for (const { channel, orderId } of this.purchases.values()) if (!WITH_RECEIPTS.includes(channel)) listener(orderId);
  }
}
