import { ActivityId, ActivityStatus } from '../../../src/activity/def/ActivityDef';
import { RedPacketStatus } from '../../../src/activity/def/panels';
import { EnumItem } from '../../../src/services/def/ItemDef';
import { giveDecorations } from '../../lobby/decorations';
import { text } from '../../lobby/fields';
import { type Activity, addItems, type Items, nothingToClaim, type Visit } from '../Activity';

const coins = (count: number): Items => ({ [EnumItem.COIN]: count });

const BEACH_LOOK = 2;

/** Coins, and a look for a day. */
export const newUserGift: Activity<{ claimed: boolean }> = {
  id: ActivityId.NEW_USER_GIFT,
  name: '新手礼包',
  wire: 'NewUserGift',
  begin: () => ({ claimed: false }),
  status: ({ state }) => (state.claimed ? ActivityStatus.FULLY_CLAIMED : ActivityStatus.CAN_CLAIM_REWARD),
  panel: ({ state }) => ({ claimed: state.claimed, rewards: coins(1000), deco_days: 1 }),
  claims: {
    'cproto.NewUserGiftReq'({ player, state, now }) {
      if (state.claimed) throw nothingToClaim('新手礼包已领取');
      state.claimed = true;
      giveDecorations(player, BEACH_LOOK, 1, now);
      return coins(1000);
    },
  },
};

const LOGIN_COINS = [300, 400, 500, 600, 700, 800, 1000];

/** A gift on each of a player's first seven days, double after a video. */
export const newUserLogin: Activity<{ firstDay: number; claimedDay: number }> = {
  id: ActivityId.NEW_USER_LOGIN,
  name: '新手登录礼',
  wire: 'NewUserLogin',
  begin: day => ({ firstDay: day, claimedDay: 0 }),
  status({ state, day }) {
    if (day - state.firstDay >= LOGIN_COINS.length) return ActivityStatus.NOT_ACTIVATED;
    return state.claimedDay === day ? ActivityStatus.FULLY_CLAIMED : ActivityStatus.CAN_CLAIM_REWARD;
  },
  panel: ({ state, day }) => ({
    day: day - state.firstDay + 1,
    claimed: state.claimedDay === day,
    rewards: coins(LOGIN_COINS[day - state.firstDay] ?? 0),
  }),
  claims: {
    'cproto.NewUserLoginReq'({ state, day }, { action }) {
      const reward = LOGIN_COINS[day - state.firstDay];
      if (!reward || state.claimedDay === day) throw nothingToClaim('今日登录礼已领取');
      state.claimedDay = day;
      return coins(action === 'video' ? reward * 2 : reward);
    },
  },
};

const INVITED_FRIENDS = 5;
/** For each friend. The card with which he was invited promises a gift card. */
const INVITE_REWARD: Items = { ...coins(2000), [EnumItem.JD_CARD_1]: 1 };

interface Invitations {
  friends: { uid: string; received: boolean }[];
}

/** Pays for each friend who came with the player's invitation. */
export const inviteGift: Activity<Invitations> = {
  id: ActivityId.INVITE_GIFT,
  name: '邀请有礼',
  wire: 'InviteGift',
  begin: () => ({ friends: [] }),
  status({ state: { friends } }) {
    if (friends.some(friend => !friend.received)) return ActivityStatus.CAN_CLAIM_REWARD;
    return friends.length === INVITED_FRIENDS ? ActivityStatus.FULLY_CLAIMED : ActivityStatus.PARTIALLY_CLAIMED;
  },
  panel: ({ state, find }) => ({
    max: INVITED_FRIENDS,
    rewards: INVITE_REWARD,
    friends: state.friends.map(({ uid, received }) => {
      const { nickname = '', avatar = '' } = find(uid) ?? {};
      return { uid, nickname, avatar, received };
    }),
  }),
  claims: {
    'cproto.InviteRewardReq'({ state }) {
      const waiting = state.friends.filter(friend => !friend.received);
      if (waiting.length === 0) throw nothingToClaim('还没有可以领取的邀请奖励');
      const rewards: Items = {};
      for (const friend of waiting) {
        friend.received = true;
        addItems(rewards, INVITE_REWARD);
      }
      return rewards;
    },
  },
};

/** A friend has registered with the player's invitation. False when it pays for no more. */
export function friendJoined({ state }: Visit<Invitations>, friend: string): boolean {
  const isPaidFor = state.friends.length < INVITED_FRIENDS;
  if (isPaidFor) state.friends.push({ uid: friend, received: false });
  return isPaidFor;
}

interface PacketDay {
  shared: boolean;
  opened: boolean;
}

const PACKET = { least: 50, most: 200 };
/** A packet opens for who comes by the card of another player, or by his own once he has shared it that day. */
function packetStatus({ player, state, find }: Visit<PacketDay>, sender: unknown): RedPacketStatus {
  if (state.opened) return RedPacketStatus.OPENED;
  const isOpen = sender === player.uid ? state.shared : typeof sender === 'string' && find(sender) !== undefined;
  return isOpen ? RedPacketStatus.CAN_OPEN : RedPacketStatus.CLOSED;
}

/** One packet a day. */
export const shareRedPacket: Activity<PacketDay> = {
  id: ActivityId.SHARE_RED_PACKET,
  name: '分享红包',
  wire: 'Redpacket',
  renewed: 'daily',
  begin: () => ({ shared: false, opened: false }),
  status({ state }) {
    if (state.opened) return ActivityStatus.FULLY_CLAIMED;
    return state.shared ? ActivityStatus.CAN_CLAIM_REWARD : ActivityStatus.PARTIALLY_CLAIMED;
  },
  panel: visit => ({ status: packetStatus(visit, visit.player.uid), shared: visit.state.shared }),
  questions: {
    'cproto.RedpacketRcvPanelReq'(visit, fields) {
      const sender_uid = text(fields, 'sender_uid');
      return { status: packetStatus(visit, sender_uid), sender_uid };
    },
  },
  claims: {
    'cproto.RedpacketRcvReq'(visit, { sender_uid, action }) {
      const status = packetStatus(visit, sender_uid);
      if (status !== RedPacketStatus.CAN_OPEN)
        throw nothingToClaim(status === RedPacketStatus.OPENED ? '今日红包已领取' : '红包还不能拆开');
      visit.state.opened = true;
      const amount = PACKET.least + Math.floor(visit.random() * (PACKET.most - PACKET.least + 1));
      return coins(action === 'video' ? amount * 2 : amount);
    },
  },
  shared: ({ state }) => void (state.shared = true),
};
