/**
 * What a test can make the server do wrong. The object stays inside the process that started the server;
 * no message from the network reaches it.
 */
export class Faults {
  /** Milliseconds that every answer waits. */
  delay = 0;
  /** Answers to these messages (full names, "*" for all) never leave the server. */
  readonly drop = new Set<string>();
  /** Requests with these names are refused with the code given. */
  readonly refuse = new Map<string, { code: number; message: string }>();
  /** New sockets are closed at once. */
  closed = false;
}
