/** An answer of the server: its fields, with "@type" naming the message. */
export type Answer = { '@type'?: string } & Record<string, unknown>;

/** How every server message reaches its listeners on the event bus. */
export interface MsgEnvelope<A = Answer> {
  /** Always false in a published envelope. */
  err: boolean;
  /** Kind of framed message: a response or a push. */
  type: number;
  /** Request id of a response, else 0. */
  id: number;
  route: string;
  /** The message's body. What stands beside `ack` is as received. */
  data: { ack: A } & Record<string, unknown>;
  /** Full name, such as "cproto.LoginAck". */
  msgType: string;
}
