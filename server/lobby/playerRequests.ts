import { AVATAR_FRAME_DISPLAY, DecoCategory, DecoState, MJ_TABLE_DISPLAY, MJ_TILE_BACK_DISPLAY } from '../../src/services/def/DecoDef';
import { EnumItem, getItemDisplayName } from '../../src/services/def/ItemDef';
import { VIP_LEVEL_POINTS } from '../../src/services/def/VipDef';
import type { Player } from './Accounts';
import { number } from './fields';
import type { Handlers, PlayerCall } from './Lobby';
import { Refusal, RefusalCode } from './Refusal';

const DECORATIONS: Record<number, readonly { id: number }[]> = {
  [DecoCategory.AVATAR_FRAME]: AVATAR_FRAME_DISPLAY,
  [DecoCategory.MJ_TABLE]: MJ_TABLE_DISPLAY,
  [DecoCategory.MJ_TILE_BACK]: MJ_TILE_BACK_DISPLAY,
};
/** The one decoration of each category that everybody owns. */
const DEFAULT_DECORATION = 1;

function wear(player: Player, category: number, decoration: number): void {
  if (!DECORATIONS[category]) throw new Refusal(RefusalCode.badRequest, '没有这个装扮');
  if (decoration !== DEFAULT_DECORATION) throw new Refusal(RefusalCode.badRequest, '尚未拥有该装扮');
  player.equipped[category] = decoration;
}

/** By level, from 0. This server gives no rewards for them. */
const VIP_LEVELS = [0, ...VIP_LEVEL_POINTS].map((points, level) => ({ level, vals: {}, condition: { [EnumItem.VIP]: points } }));

/** What the hall asks about the player's belongings and news. */
export const playerRequests: Handlers<PlayerCall> = {
  'cproto.BackpackReq': {
    service: 'account',
    handle({ player, answer }) {
      const items = Object.entries(player.items).map(([id, amount]) => ({
        item_id: Number(id),
        amount,
        category: 0,
        name: getItemDisplayName(Number(id)),
        desc: '',
      }));
      answer('cproto.BackpackAck', { items });
    },
  },
  'cproto.LoginNoticeReq': {
    service: 'account',
    handle({ answer }) {
      answer('cproto.LoginNoticeAck', { notices: [] });
    },
  },
  'cproto.DecoInfoReq': {
    service: 'account',
    handle({ player, fields, answer }) {
      const category = number(fields, 'category');
      const items = (DECORATIONS[category] ?? []).map(({ id }, sort) => ({
        id,
        category,
        is_default: id === DEFAULT_DECORATION,
        sort,
        state: player.equipped[category] === id ? DecoState.EQUIPPED : id === DEFAULT_DECORATION ? DecoState.UNLOCKED : DecoState.LOCKED,
        expire_at: 0,
      }));
      answer('cproto.DecoInfoAck', { items });
    },
  },
  'cproto.EquipDecoReq': {
    service: 'account',
    handle({ player, fields, answer }) {
      wear(player, number(fields, 'category'), number(fields, 'deco_id'));
      answer('cproto.EquipDecoAck', { equipped: player.equipped });
    },
  },
  'cproto.UnequipDecoReq': {
    service: 'account',
    handle({ player, fields, answer }) {
      wear(player, number(fields, 'category'), DEFAULT_DECORATION);
      answer('cproto.UnequipDecoAck', { equipped: player.equipped });
    },
  },
  // This server sells nothing, exchanges nothing and has nobody to write to; the hall's windows show that as they would elsewhere.
  'cproto.ShopReq': {
    service: 'account',
    handle({ fields, answer }) {
      answer('cproto.ShopAck', { shop_type: number(fields, 'shop_type'), shop_info: '[]' });
    },
  },
  'cproto.ExchangeRateReq': {
    service: 'account',
    handle({ fields, answer }) {
      answer('cproto.ExchangeRateAck', { fromid: number(fields, 'fromid'), toid: number(fields, 'toid'), base: 0, bonus: 0 });
    },
  },
  'cproto.MemberInfoReq': {
    service: 'account',
    handle({ answer }) {
      answer('cproto.MemberInfoAck', { type: 0, expire_time: 0, types: [] });
    },
  },
  'cproto.VipConfigReq': {
    service: 'account',
    handle({ answer }) {
      answer('cproto.VipConfigAck', { config: JSON.stringify({ vip_levels: VIP_LEVELS }) });
    },
  },
  'cproto.CsTokenReq': {
    service: 'account',
    handle({ player, answer }) {
      answer('cproto.CsTokenAck', { identifier: player.uid, nickname: player.nickname, avatar: player.avatar, h5_url: '' });
    },
  },
  'cproto.ActsListReq': {
    service: 'activity',
    handle({ answer }) {
      answer('cproto.ActsListAck', { red_dot: false, acts: [] });
    },
  },
};
