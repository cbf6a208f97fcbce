declare module '../../framework/sdkconst' {
  interface Services {
    /** There once the activities are registered. */
    bankruptGift?: BankruptGift;
    activityPopups?: ActivityPopups;
  }
}

/** The gift for a player who has just lost everything. */
export interface BankruptGift {
  /** A hand begins: an offer that is still open gives way. */
  resetRound(): void;
  /** Shows a waiting gift to a player who needs so many coins to go on from the result of a hand; false when none waits. */
  tryShowPendingInGame(needed: number): boolean;
  /** True when a gift waits and is shown now; `done` runs when its window has closed. */
  tryShowPendingOnHall(done: () => void): boolean;
  cancelHallFlow(): void;
}

/** Notices and activities that want to be seen in the hall, one after another. */
export interface ActivityPopups {
  checkAndShowPopups(): void;
  cancelPendingLoginNotice(): void;
}
