/** What only happens at the Harbin table. */
export const HarbinEvent = {
  /** The user is told the bao, or that it has changed. */
  KAN_BAO: 'harbin_kan_bao',
  /** He has seen it. */
  BAO_SEEN: 'harbin_bao_seen',
} as const;

declare module '../../model/def/MahjongEventPayloads' {
  interface MahjongEventPayloads {
    [HarbinEvent.KAN_BAO]: { tileId: number };
    [HarbinEvent.BAO_SEEN]: void;
  }
}
