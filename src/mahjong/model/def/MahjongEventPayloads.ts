import type { Answers } from '../../../network/def/answers';
import { GameMsgEvents as Hold } from './GameMsgEvents';
import { type ClientRequestPayload, type DiscardPayload, type DiscardRequestPayload, MahjongEventDef as Event } from './MahjongEventDef';
import { MahjongUIEvent as Hall, UIEventIds as Window } from './MahjongUIEvent';

/** A view that rebuilds the table in this stage raises the event again. */
type Recovery = { isRecovery: true } | undefined;

/** What the table's events carry; void for nothing. */
export interface MahjongEventPayloads {
  // --- the hand

  [Event.MJE_GAME_BEGIN]: void;
  [Event.MJE_INIT_DEALER]: void;
  /** the user's tiles as dealt */
  [Event.MJE_TIDY_TILES]: { tiles: readonly number[] };
  [Event.MJE_ACTION_DRAWING]: { seat: number; tileId: number };
  [Event.MJE_ACTION_DISCARD]: DiscardPayload;
  [Event.MJE_ACTION_CHI]: { seat: number; ting: boolean };
  [Event.MJE_ACTION_PENG]: { seat: number; discardSeat: number; tileId: number; ting: boolean; jiama?: boolean };
  /** `gangType` is a `KonType` */
  [Event.MJE_ACTION_GANG]: { seat: number; tileId: number; gangType: number };
  [Event.MJE_ACTION_TING]: { seat: number; tileId: number };
  [Event.MJE_ACTION_WIN]: Answers['pbmj.MJHuAck'];
  /** with the seat when a view asks for the buttons again */
  [Event.MJE_SERVER_REQUEST_ACTION]: { seat: number } | undefined;
  [Event.MJE_SCORE_CHANGE]: Answers['pbmj.MJScoreChangeAck'];
  [Event.MJE_PLAYER_REFRESH_SCORE]: void;
  [Event.MJE_TRUST_PLAY]: { userId: string | number | undefined; trust: boolean };
  [Event.MJE_RESULT]: Answers['pbmj.MJResultAck'];
  [Event.MJE_BANKRUPT_RESULT]: Answers['pbbase.BankruptAck'];
  [Event.MJE_CALLDATA_NOTIFY]: void;
  [Event.REFRESH_SUGGEST_FAN]: void;
  /** the message's type */
  [Event.MJE_MESSAGE_NOTIFY]: unknown;

  // --- tile exchange and missing suit

  [Event.MJE_EXCHANGECOUNT_CONFIRM]: void;
  [Event.MJE_EXCHANGECOUNT_RESULT]: void;
  [Event.MJE_EXCHANGE_SELECTE]: Recovery;
  [Event.MJE_EXCHANGE_SELECTE_OVER]: { seat: number; isRecovery?: boolean };
  /** a `SwapType` */
  [Event.MJE_EXCHANGE_RESULT]: { exchangetype: number };
  [Event.MJE_VIEW_EXCHANGE_ANIM_END]: void;
  [Event.MJE_VIEW_UNSELECT_EXCHANGE]: void;
  [Event.MJE_FIXMISSING]: Recovery;
  [Event.MJE_FIXMISSING_RESULT]: void;
  [Event.MJE_DISCARD_RESULT]: void;

  // --- between the views and the play view

  [Event.MJE_CLIENT_REQUEST_ACTION]: ClientRequestPayload;
  /** nothing for the selected tile */
  [Event.GAME_REQUEST_DISCARD]: DiscardRequestPayload | undefined;
  /** the client request's id */
  [Event.REQUEST_ACTION_END]: string | number;
  [Event.GAME_CLEAN_HINT]: void;
  [Event.GAME_CLEAN_OPERATION]: void;
  /** tiles of a meld about to be chosen */
  [Event.GAME_DEAL_MELD_OPERATION]: { tiles: readonly number[] } | undefined;
  [Event.CLAEN_PLAYERCARD_NOTIFY]: void;
  /** where the tile stands in the world, and its size */
  [Event.GAME_MIYAN_ACTION]: { x: number; y: number; scale: number };
  [Event.GAME_MIYAN_ACTION_END]: void;
  [Event.END_GAME_DOUBLECLICK_TIP]: object;
  [Event.GAME_TINGPAITIP_STATE]: { pos: { x: number; y: number } };
  [Event.REFRESH_TINGVIEW]: void;

  // --- how the table looks

  /** see `MahjongHintDef` */
  [Event.GAME_HINT_MSG]: { hintType: number };
  /** whether the tile counter shows */
  [Event.GAME_JIPAIQI_STATE]: boolean;
  [Event.MJE_SHOW_TOTAL_SCORE]: { show: boolean };
  [Event.REFRESH_MAHJONG_TILE]: void;
  /** true: the faces only, false: everything */
  [Event.REFRESH_PLAYVIEW]: boolean;
  [Event.MJE_UPDATE_TABLE_BACKGROUND]: void;
  [Event.UPDATE_HEAD]: { headId?: string | number };
  [Event.GAME_REFRESH_TILE_START]: void;
  [Event.CUSTOM_MATCH_CLEAR]: void;
  [Event.GAME_SEND_EMOJI]: void;
  [Event.HIDE_EMOTIONSEND]: void;

  // --- results

  [Event.GAME_LAND_RESULT_OPEN]: void;
  [Event.GAME_SETTLEMENT_DISPLAY_READY]: { prefabName: string };
  [Event.HIDE_MATCH_WAIT]: void;
  [Event.SHOW_EXIT_BTN]: void;
  [Event.START_RELIVE_PANEL]: void;
  /** status 0 for a revive that worked */
  [Event.RELIVE_RESULT]: { seat: number; status: number };

  // --- holds of the message queue: the bit

  [Hold.GAME_LOCK_MSG]: number;
  [Hold.GAME_UNLOCK_MSG]: number;

  // --- between the table and the hall

  /** whether the table's info bar shows */
  [Hall.REFRESH_GAME_PROMOTION]: { bShow: boolean };
  /** the player leaves a table and the hall opens a match list */
  [Hall.EVENT_ENTER_MATCHVIEW]: { value: true };
  [Hall.EVENT_EXIT_MATCHVIEW]: void;
  [Hall.EVENT_FROM_GAME]: void;
  [Hall.MATCH_SELECT_ZONE]: 'jbc' | 'bsc' | 'dds';
  /** true while a revive window shows */
  [Window.ON_SHOW_REVIVE_PANEL]: boolean;
  [Window.EVENT_FROM_GAME]: void;
}

declare module '../../../framework/event/payloads' {
  interface EventPayloads extends MahjongEventPayloads {}
}
