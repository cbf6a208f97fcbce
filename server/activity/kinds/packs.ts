import { ActivityId, ActivityStatus, BANKRUPT_GIFT_DURATION } from '../../../src/activity/def/ActivityDef';
import { EnumItem } from '../../../src/services/def/ItemDef';
import type { Activity, Items } from '../Activity';

interface Pack {
  product: string;
  items: Items;
}

const pack = (product: string, coins: number, sycee = 0): Pack => ({
  product,
  items: { [EnumItem.COIN]: coins, ...(sycee && { [EnumItem.SYCEE]: sycee }) },
});

/** Packs are numbered from 1 in their order. */
const placeOf = (packs: readonly Pack[], product: string) => packs.findIndex(entry => entry.product === product);

const DISCOUNTS = [pack('act_discount_1_6', 10_000), pack('act_discount_2_30', 40_000), pack('act_discount_3_98', 120_000)];
const ICE_BREAKER = [pack('act_icebreaker_1_1', 10_000, 10)];
/** Who buys one gets no relief, so even the smallest holds far more than that gives away, and more than the shop for the same money. */
const RESCUES = [pack('act_bankrupt_1_6', 20_000), pack('act_bankrupt_2_30', 80_000), pack('act_bankrupt_3_128', 360_000)];

/** How a pack that can be bought once is told to the client. */
const shown = (packs: readonly Pack[], bought: readonly number[]) =>
  packs.map(({ items }, index) => ({ id: index + 1, purchased: bought.includes(index + 1), vals: items }));

type Shelf = { bought: number[] };

/** A shelf of packs, each sold once until it is filled again. */
const shelf = (id: ActivityId, name: string, wire: string, packs: readonly Pack[], renewed?: 'daily'): Activity<Shelf> => ({
  id,
  name,
  wire,
  renewed,
  begin: () => ({ bought: [] }),
  status: ({ state }) => (state.bought.length < packs.length ? ActivityStatus.PARTIALLY_CLAIMED : ActivityStatus.FULLY_CLAIMED),
  panel: ({ state }) => ({ packages: shown(packs, state.bought) }),
  products: packs.map(({ product }) => product),
  sells: ({ state }, wanted) => (state.bought.includes(wanted) ? undefined : packs[wanted - 1]?.product),
  sold({ state }, product) {
    const place = placeOf(packs, product);
    if (!state.bought.includes(place + 1)) state.bought.push(place + 1);
    return { pack: place + 1, items: packs[place]!.items };
  },
});

export const specialGiftpack = shelf(ActivityId.SPECIAL_GIFTPACK, '特惠礼包', 'Discount', DISCOUNTS, 'daily');
export const iceBreaker = shelf(ActivityId.ICE_BREAKER, '一元礼包', 'Icebreaker', ICE_BREAKER);

interface Rescue extends Shelf {
  /** ms; 0 when the player never went broke */
  triggered: number;
}

const isOffered = ({ state, now }: { state: Rescue; now: number }) => now < state.triggered + BANKRUPT_GIFT_DURATION;
const rescueShelf = shelf(ActivityId.BANKRUPT_GIFT, '破产礼包', 'Bankrupt', RESCUES);

/** For a limited time after a player has lost all he needs to play. */
export const bankruptGift: Activity<Rescue> = {
  ...rescueShelf,
  begin: () => ({ triggered: 0, bought: [] }),
  status: visit => (isOffered(visit) ? rescueShelf.status(visit) : ActivityStatus.NOT_ACTIVATED),
  endsAt: ({ state }) => state.triggered + BANKRUPT_GIFT_DURATION,
  panel: visit => ({
    active: isOffered(visit),
    ...rescueShelf.panel(visit),
    remaining_seconds: Math.max(0, Math.ceil((visit.state.triggered + BANKRUPT_GIFT_DURATION - visit.now) / 1000)),
    trigger_time: Math.floor(visit.state.triggered / 1000),
  }),
  sells: (visit, wanted) => (isOffered(visit) ? rescueShelf.sells!(visit, wanted) : undefined),
  wentBroke(visit) {
    if (!isOffered(visit)) Object.assign(visit.state, { triggered: visit.now, bought: [] });
  },
};

/** The bank fills with every hand, and is opened with money. The first one is small. */
const BANKS = [
  { product: 'act_piggybank_1_6', target: 12_000 },
  { product: 'act_piggybank_2_18', target: 45_000 },
];
const SAVED_A_HAND = 600;

export const piggyBank: Activity<{ saved: number; bank: number }> = {
  id: ActivityId.PIGGY_BANK,
  name: '存钱罐',
  wire: 'PiggyBank',
  begin: () => ({ saved: 0, bank: 1 }),
  status: ({ state: { saved, bank } }) =>
    saved >= BANKS[bank - 1]!.target ? ActivityStatus.PARTIALLY_CLAIMED : ActivityStatus.NOT_ACTIVATED,
  panel({ state: { saved, bank } }) {
    const { target } = BANKS[bank - 1]!;
    return { target, progress: saved, can_purchase: saved >= target, current_package: bank };
  },
  products: BANKS.map(({ product }) => product),
  sells: ({ state: { saved, bank } }, wanted) =>
    wanted === bank && saved >= BANKS[bank - 1]!.target ? BANKS[bank - 1]!.product : undefined,
  sold({ state }, product) {
    const place = BANKS.findIndex(bank => bank.product === product);
    if (state.bank === place + 1) Object.assign(state, { saved: 0, bank: BANKS.length });
    return { pack: place + 1, items: { [EnumItem.COIN]: BANKS[place]!.target } };
  },
  handPlayed({ state }) {
    state.saved = Math.min(state.saved + SAVED_A_HAND, BANKS[state.bank - 1]!.target);
  },
};
