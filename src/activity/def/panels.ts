import type { MealPeriod } from './gameDay';

/** Item id to count. */
export type ItemMap = Record<string, number>;

/** What the windows of the activities read: the panels, and for claims the same with `items` (won) and `vals` (new totals). */
export interface Won {
  /** What was won, under one of these names. */
  items?: ItemMap;
  reward?: ItemMap;
  goods?: ItemMap;
  bonus_vals?: ItemMap;
  vals?: ItemMap;
}

export interface LuckySignState extends Won {
  count: number;
  left_count: number;
  next_action: 'free' | 'video' | '';
}

export interface MealCheckinPanel extends Won, Record<Exclude<MealPeriod, 'none'>, number> {}

export interface SevenSignDay {
  base: number;
  video: number;
  recharge: number;
}

export interface SevenSignPanel extends Won {
  today_weekday: number;
  days: SevenSignDay[];
  /** One bit for each of `SIGN_MILESTONES`. */
  milestone_mask: number;
  signed_days: number;
  /** Claims are answered with the panel as a whole. */
  panel?: SevenSignPanel;
}

export interface LuckyWheelPanel extends Won {
  wheel: { items: ItemMap }[];
  prize_records: { nickname: string; items: ItemMap }[];
  goal: number;
  cur_count: number;
  match_rem: number;
  video_rem: number;
}

export interface DailyTaskRecord {
  task_id: number;
  name: string;
  progress: number;
  target: number;
  claimed: boolean;
  rewards: ItemMap;
}

export interface DailyTaskPanel extends Won {
  tasks: DailyTaskRecord[];
}

export interface NewbieTask {
  day: number;
  task_id: number;
  progress: number;
  goal: number;
  granted: boolean;
  rewards: ItemMap;
  points: number;
}

export interface NewbieBonusPanel {
  day: number;
  points: number;
  /** Seconds; 0 when the welfare is over. */
  expire_at: number;
  tasks: NewbieTask[];
  milestones: { rewards: ItemMap }[];
}

export interface GiftPackage {
  id: number;
  purchased: boolean;
  /** What it holds, under either name. */
  vals?: ItemMap;
  items?: ItemMap;
}

/** Special gift packs and the one-yuan gift. */
export interface GiftPackPanel {
  packages: GiftPackage[];
}

export interface BankruptPanelAck extends GiftPackPanel {
  active: boolean;
  remaining_seconds?: number;
  /** seconds */
  trigger_time?: number;
  last_trigger_time?: number;
}

export interface PiggyBankPanel {
  target: number;
  progress: number;
  can_purchase: boolean;
  current_package: number;
}

export interface NewUserGiftPanel extends Won {
  claimed: boolean;
  rewards: ItemMap;
  /** How long the look that comes with it can be worn. */
  deco_days: number;
}

export interface NewUserLoginPanel extends Won {
  /** 1 to 7 */
  day: number;
  claimed: boolean;
  rewards: ItemMap;
}

export interface InviteGiftPanel extends Won {
  /** Friends who are paid for; without it any number. */
  max?: number;
  /** For each friend. */
  rewards: ItemMap;
  friends: { uid: string; nickname: string; avatar: string; received: boolean }[];
}

/** The player's own packet, or that of a card's sender. */
export interface RedPacketPanel extends Won {
  status: RedPacketStatus;
  shared?: boolean;
  sender_uid?: string;
}

export enum RedPacketStatus {
  CLOSED = 0,
  CAN_OPEN = 1,
  /** 3 is one that was opened on an earlier visit. */
  OPENED = 2,
}
