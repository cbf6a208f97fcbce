import type { PayChannel, WxProductId } from '../../src/services/def/PayDef';
import type { Fields } from '../transport/Connection';

/** All that is kept of a player, in one record. */
export interface Player {
  uid: string;
  account: string;
  /** Salt and derived key, both in hexadecimal. */
  password: { salt: string; key: string };
  /** Digests of the tokens handed out last, the newest at the end. */
  tokens: string[];
  nickname: string;
  avatar: string;
  mainGame: string;
  /** Item id to amount. */
  items: Record<string, number>;
  /** Decoration category to decoration id. */
  equipped: Record<string, number>;
  /** What he was given besides the default ones, with the end in ms, 0 for ever. See `decorations.ts`. */
  decorations?: Record<string, number>;
  membership?: Membership;
  /** What each activity remembers of him, by its id. */
  activities?: Record<string, ActivityRecord>;
  /** Coin room to the hands played there. */
  handsPlayed?: Record<number, number>;
  /** Those that aren't paid yet. */
  orders?: Order[];
  /** What he has bought and got while he was away, until he signs in. */
  arrived?: Arrival[];
  /** How his last tournament ended, until he has seen it in the hall. */
  diploma?: { answer: Diploma; isTold: boolean };
  /** Contest to the fee paid for it, while it is played. See `stakes.ts`. */
  stakes?: Record<number, number>;
  /** How a hand ended that went on without him, until he is in the hall again. */
  missed?: { name: string; fields: Fields };
  /** Coins won and lost in the coin-room hand that is being played, as long as it isn't over for him. See `stakes.ts`. */
  openHand?: number;
}

/** An activity's state of one player, as it is stored. */
export interface ActivityRecord {
  /** Day or week that the state belongs to; 0 for a lasting one. */
  span: number;
  state: unknown;
}

export interface Membership {
  type: number;
  /** ms */
  until: number;
  /** Day of the last daily reward, see `dayOf`. */
  rewardedDay: number;
}

/** Stands with its player until it is paid, and from then on in a record of its own: see `Shop`. */
export interface Order {
  /** Begins with the player's uid. */
  id: string;
  product: WxProductId;
  channel: PayChannel;
  /** Coin goods that the sycee is turned into at once; 0 for none. */
  coinGoods: number;
  /** ms */
  createdAt: number;
  /** ms. Set when the goods are handed over, which happens once. */
  paidAt?: number;
}

/** Goods that came without their buyer, as he is told of them. */
export interface Arrival {
  order_id: string;
  reason: string;
  items: Record<string, number>;
}

/** How a tournament ended for a player. */
export interface Diploma {
  rank: number;
  score: number;
  bonus: Record<number, number>;
  name: string;
}
