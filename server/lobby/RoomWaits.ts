/** How long a friend room waits, in seconds. */
export const RoomWaits = {
  /** For more friends, once everybody who is there is ready. */
  friends: 10,
  /** The same while its maker is alone: time enough to send the number and have it typed in. */
  firstFriend: 180,
  /** Before the first hand, for somebody who is away. The maker may be sending the number. */
  seat: 60,
  makersSeat: 600,
  /** Between two hands, for somebody who is away. */
  nextHand: 30,
  /** The same for somebody who is there and doesn't get ready. */
  silent: 60,
} as const;
