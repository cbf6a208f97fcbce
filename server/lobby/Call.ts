import type { MessageName } from '../../src/network/def/ApiMsgEnum';
import type { Sent } from '../answers';
import type { ClientRequest, Connection, Fields } from '../transport/Connection';
import type { Lobby } from './Lobby';
import type { Player } from './Player';

/** One request on its way through the lobby. */
export interface Call {
  lobby: Lobby;
  connection: Connection;
  request: ClientRequest;
  fields: Fields;
  /** Answers this request; the fields in `beside` stand next to the answer, not inside it. */
  answer<N extends string>(name: N, fields?: Sent<N>, beside?: Fields): void;
}

export type PlayerCall = Call & { player: Player };
/** A request with the service that takes it; "*" for those that every match kind takes on its own route. */
export interface Handler<C> {
  service: string;
  handle(call: C): void | Promise<void>;
}
/** By the name of the request. */
export type Handlers<C> = Partial<Record<MessageName, Handler<C>>>;
