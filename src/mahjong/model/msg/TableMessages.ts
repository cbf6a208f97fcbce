import { sdkconst } from '../../../framework/sdkconst';
import type { Answers } from '../../../network/def/answers';
import type { MahjongEventPayloads } from '../def/MahjongEventPayloads';
import type { MahjongData } from '../state/MahjongData';
import type { MahjongAckDao } from './MahjongAckDao';

/** Answers of an older table protocol. */
interface LegacyAnswers {
  qelmahjongmessage_ack_msg: { messagetype: unknown };
  qelmahjongconfirmexchangecount_ack_msg: object;
  qelmahjongexchangecount_ack_msg: { count: number };
}

type TableAnswers = Answers & LegacyAnswers;

/** One kind of answer from the table. */
export interface TableMessage<A, D extends MahjongData, Dao> {
  /** Brings the table's state up to date. */
  apply?(dao: Dao, data: D, answer: A): void;
  /** Tells the views what has happened. Left out while a table is rebuilt: they then read the state. */
  tell?(answer: A, data: D): void;
}

/** What every answer means at a table, by its full name. */
export type TableMessages<D extends MahjongData = MahjongData, Dao = MahjongAckDao<D>> = {
  readonly [N in keyof TableAnswers]?: TableMessage<TableAnswers[N], D, Dao>;
};

type Payload<E extends keyof MahjongEventPayloads> = MahjongEventPayloads[E];

/** Raises an event of the table. */
export function tell<E extends keyof MahjongEventPayloads>(
  event: E,
  ...[payload]: undefined extends Payload<E> ? [payload?: Payload<E>] : [payload: Payload<E>]
): void {
  sdkconst.msgCenter.notify(event as string, payload);
}
