/** Hold bits of the message queue itself; the table adds its own. Each is a single bit up to 2^30. */
export enum HoldMsg {
  /** While the player signs in: a start answer waits until the scene after the login scene is open. */
  START_CLIENT_ACK_MSG_INIT = 1 << 20,
}
