import { getItemDisplayName } from '../../src/services/def/ItemDef';
import { listDecorations, takeOff, wear } from './decorations';
import { number } from './fields';
import type { Handlers, PlayerCall } from './Call';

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
  'cproto.DecoInfoReq': {
    service: 'account',
    handle({ lobby, player, fields, answer }) {
      answer('cproto.DecoInfoAck', { items: listDecorations(player, number(fields, 'category'), lobby.activities.now) });
    },
  },
  'cproto.EquipDecoReq': {
    service: 'account',
    handle({ lobby, player, fields, answer }) {
      wear(player, number(fields, 'category'), number(fields, 'deco_id'), lobby.activities.now);
      lobby.save(player);
      answer('cproto.EquipDecoAck', { equipped: player.equipped });
    },
  },
  'cproto.UnequipDecoReq': {
    service: 'account',
    handle({ lobby, player, fields, answer }) {
      takeOff(player, number(fields, 'category'), lobby.activities.now);
      lobby.save(player);
      answer('cproto.UnequipDecoAck', { equipped: player.equipped });
    },
  },
  'cproto.CsTokenReq': {
    service: 'account',
    handle({ player, answer }) {
      answer('cproto.CsTokenAck', { identifier: player.uid, nickname: player.nickname, avatar: player.avatar, h5_url: '' });
    },
  },
};
