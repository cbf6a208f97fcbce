import type { GameEffects } from '../../effects/def/GameEffects';
import { FanTable } from './FanTable';
import { BY_KONG, type KongMoneyNames } from './kongMoney';

/** How a game's table looks and sounds where it differs from the others by a value only. */
export interface GameLook {
  readonly fans: FanTable;
  readonly effects: GameEffects;
  /** What the fans' pictures beside the final scores begin with; the fan's slot follows. */
  readonly badges: string;
  /** Fans that contain a kind held four times. Where they are named, all other such kinds count as roots. */
  readonly rootFans?: readonly number[];
  readonly kongMoney: KongMoneyNames;
  /** Heard with the fan of a win. */
  readonly winSound: string;
  /** Whether it is heard, once, when several win on one discard. */
  readonly soundsForSeveral: boolean;
  /** Said when the user's tiles for the exchange go. */
  readonly exchangeVoice?: string;
  /** Win modes whose effect is shown at the winner, not at the discarder. */
  readonly modesAtWinner: readonly number[];
  /** ms for which the open hands are seen before the final scores. */
  readonly handsShown: number;
  /** ms for which the final scores are seen. */
  readonly finalScoresShown: number;
  /** ms that a score change takes. */
  readonly scoresShown: number;
  /** The wall is counted from this length on. */
  readonly longestWall: number;
  /** Players may read who has paid whom. */
  readonly hasScoreFlow: boolean;
}

const COMMON: GameLook = {
  fans: new FanTable([]),
  effects: {},
  badges: 'cdxl_txt_',
  kongMoney: BY_KONG,
  winSound: 'm_basewin.mp3',
  soundsForSeveral: true,
  modesAtWinner: [],
  handsShown: 1300,
  finalScoresShown: 2500,
  scoresShown: 1300,
  longestWall: 67,
  hasScoreFlow: true,
};

/** The common look with what a game has of its own. Its fans bring their effects and pictures along. */
export function gameLook({ fans = COMMON.fans, effects, ...own }: Partial<GameLook>): GameLook {
  const names = { prefix: 'cdxl_fanxing_', slots: fans.slots };
  return { ...COMMON, ...own, fans, effects: { toCommon: fans.effects, names, ...effects } };
}
