/** What the table and the hall tell each other. */
export const MahjongUIEvent = {
  /** { bShow }: the table's info bar shows or hides */
  REFRESH_GAME_PROMOTION: 'hall_refresh_game_promotion',
  /** { value: true }: the player leaves a table and the hall opens a match list */
  EVENT_ENTER_MATCHVIEW: 'hall_event_enter_matchview',
  EVENT_EXIT_MATCHVIEW: 'hall_event_exit_matchview',
  /** the player has come back from a table */
  EVENT_FROM_GAME: 'hall_event_from_game',
  /** "jbc", "bsc" or "dds" */
  MATCH_SELECT_ZONE: 'hall_match_select_zone',
} as const;

/** Further names between result windows, friend rooms and the hall. */
export const UIEventIds = {
  /** true while a revive window shows */
  ON_SHOW_REVIVE_PANEL: 'ui_on_show_revive_panel',
  EVENT_FROM_GAME: 'ui_event_from_game',
} as const;
