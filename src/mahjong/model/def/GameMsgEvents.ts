/** A view that animates holds the game-message queue with a bit of its own and lets go of it when it is done. */
export const GameMsgEvents = {
  /** with the hold bit */
  GAME_LOCK_MSG: 'game_lock_msg',
  /** with the hold bit */
  GAME_UNLOCK_MSG: 'game_unlock_msg',
} as const;
