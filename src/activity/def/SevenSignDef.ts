import { EnumItem } from '../../services/def/ItemDef';

type Reward = Record<number, number>;

const coins = (count: number): Reward => ({ [EnumItem.COIN]: count });

/** What signing in pays, Monday first. A claim after a video or a payment pays the same again. */
export const SIGN_REWARDS: readonly Reward[] = [50, 100, 150, 200, 300, 500, 1000].map(coins);

/** The boxes for days signed in a week; the place in the list is the box's bit in `milestone_mask`. */
export const SIGN_MILESTONES: readonly { days: number; reward: Reward }[] = [
  { days: 2, reward: coins(200) },
  { days: 3, reward: coins(500) },
  { days: 5, reward: coins(1000) },
  { days: 6, reward: { [EnumItem.SYCEE]: 2 } },
];
