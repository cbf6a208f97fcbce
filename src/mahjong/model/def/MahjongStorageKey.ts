/** Where the device keeps the table's settings. */
export const MahjongStorageKey = {
  /** Whether a double tap discards: one of the two values below, the first when unset. */
  DoubleClick: 'mahjong_double_click',
  /** Whether other players' discards are shown in large, too: one of the same values; on phones the first when unset. */
  BigDiscard: 'mahjong_big_discard',
  ValueOpen: '1',
  ValueClose: '0',
  /** Set once the tip on double taps has been shown. */
  ChangeDoubleClickTips: 'mahjong_change_double_click_tips',
  /** Set once the tip on held tiles has been shown. */
  HoldTips: 'mahjong_hold_tips',
} as const;
