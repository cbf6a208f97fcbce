import { SHARED_EVENT } from '../../src/activity/def/ActivityDef';
import { number } from '../lobby/fields';
import type { Handlers, PlayerCall } from '../lobby/Call';
import { claimVipReward, memberInfo, memberProduct, VIP_LEVELS } from './membership';

/** What a client asks about activities, membership and VIP levels. */
export const activityRequests: Handlers<PlayerCall> = {
  'cproto.ActsListReq': {
    service: 'activity',
    handle({ lobby, player, answer }) {
      lobby.relieve(player);
      answer('cproto.ActsListAck', lobby.activities.list(player));
    },
  },
  'cproto.ActPanelReq': {
    service: 'activity',
    handle({ lobby, player, fields, answer }) {
      answer('cproto.ActPanelAck', lobby.activities.panel(player, fields.activity_id, fields.req));
    },
  },
  'cproto.ActRewardReq': {
    service: 'activity',
    handle({ lobby, player, fields, answer }) {
      answer('cproto.ActRewardAck', lobby.activities.claim(player, fields.activity_id, fields.req));
    },
  },
  'cproto.ActEventReq': {
    service: 'activity',
    handle({ lobby, player, fields, answer }) {
      if (fields.event_id === SHARED_EVENT) lobby.activities.shared(player);
      answer('cproto.ActEventAck');
    },
  },
  'cproto.LoginNoticeReq': {
    service: 'account',
    handle({ lobby, answer }) {
      answer('cproto.LoginNoticeAck', { notices: lobby.notices });
    },
  },
  'cproto.MemberInfoReq': {
    service: 'account',
    handle({ lobby, player, answer }) {
      answer('cproto.MemberInfoAck', memberInfo(player, lobby.activities.now));
    },
  },
  'cproto.BuyMemberReq': {
    service: 'account',
    handle({ lobby, player, fields, answer }) {
      answer('cproto.NeedPayAck', lobby.activities.needPay(memberProduct(player, number(fields, 'type'), lobby.activities.now)));
    },
  },
  'cproto.VipConfigReq': {
    service: 'account',
    handle({ answer }) {
      answer('cproto.VipConfigAck', { config: JSON.stringify({ vip_levels: VIP_LEVELS }) });
    },
  },
  'cproto.VipRewardReq': {
    service: 'account',
    handle({ lobby, player, fields, answer }) {
      const level = number(fields, 'vip_level');
      const rewards = claimVipReward(player, level);
      lobby.activities.give(player, rewards);
      answer('cproto.VipRewardAck', { vip_level: level, rewards });
    },
  },
};
