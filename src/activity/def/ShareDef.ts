/** What a player shares; the card's link carries the number. */
export enum ShareTypeDef {
  SHARE_DEFAULE = 0,
  /** The game, with the player's invitation code. */
  INVITE = 1,
  /** A friend-room table. */
  SHARE_FRIEND_INVITE = 2,
  /** The result of a friend room. */
  SHARE_FRIEND_FIGHT = 3,
  SHARE_TOURNAMENT_RESULT = 4,
  /** A red packet for a group. */
  SHARE_GROUP = 5,
}

/** What a share is about; each type reads its own. */
export interface ShareParams {
  shareTitle?: string;
  /** Address or file of the picture. */
  shareUrl?: string;
  invite_code?: string;
  gameid?: string | number;
  tableid?: string | number;
  send_id?: string | number;
  share_time?: string | number;
  sharedata?: { title?: string; uri?: string; url?: string };
  /** The screen has been captured, or could not be: hidden buttons may come back. */
  cutcomplete?(): void;
  complete?(): void;
}
