import { ProjectDef } from '../../src/mahjong/model/games/ProjectDef';
import { GameUtil, MatchTypeString } from '../../src/services/def/GameDef';
import { isOnOffer, withDefaults } from '../rules/roomOptions';
import type { Fields } from '../transport/Connection';
import { number, text } from './fields';
import type { FriendRoom, RoomPlan } from './FriendRoom';
import type { Handlers, PlayerCall } from './Call';
import { findMatch } from './matches';
import { Refusal, RefusalCode } from './Refusal';

/** Texts of the rules are shown to everybody in the room. */
const LONGEST_TEXT = 200;
const SEATS = 4;

const numbersIn = (fields: unknown): [string, number][] =>
  Object.entries((fields ?? {}) as Fields).filter((entry): entry is [string, number] => typeof entry[1] === 'number');

/** What the maker asks for, as far as the game has it on offer. */
function planOf({ lobby, request, fields }: PlayerCall): RoomPlan {
  const match = findMatch(request.matchid, request.serverid);
  const game = GameUtil.GameTypeString2Type(match?.game ?? '');
  if (match?.type !== MatchTypeString.fdtable || !ProjectDef.isOpenFd(game) || !lobby.tables.deals(match.game))
    throw new Refusal(RefusalCode.notOpen, '这个玩法还不能开好友房');
  const table = ProjectDef.getRuleConfig(game)!;
  const hands = number(fields, 'game_count');
  const { player_count: playerCount = SEATS } = Object.fromEntries(numbersIn(fields.match_config));
  const known = withDefaults(table, {});
  const chosen = [...numbersIn(fields.properties), ['jushu', hands] as const, ['player_count', playerCount] as const];
  const rules = Object.fromEntries(chosen.filter(([name]) => Object.hasOwn(known, name)));
  const desn = text(fields, 'desn');
  const isSeated = 'player_count' in known || playerCount === SEATS;
  if (!isSeated || !isOnOffer(table, rules) || desn.length > LONGEST_TEXT)
    throw new Refusal(RefusalCode.badRequest, '房间规则有误，请重新选择');
  return { match, hands, playerCount, rules, desn };
}

/** Nobody sits at two tables. */
function leaveOthers({ lobby, player }: PlayerCall): void {
  lobby.tournaments.checkFree(player.uid);
  lobby.tables.checkFree(player.uid);
  lobby.tables.leave(player);
}

const roomFields = ({ number: tableid, plan: { desn, rules } }: FriendRoom) => ({ tableid, desn, properties: rules });

export const roomRequests: Handlers<PlayerCall> = {
  'cproto.CreateRoomReq': {
    service: 'fdtable',
    handle(call) {
      const plan = planOf(call);
      leaveOthers(call);
      const room = call.lobby.rooms.create(call.player, plan);
      call.answer('cproto.CreateRoomAck', roomFields(room));
      room.sendStart(call.player.uid);
    },
  },
  'cproto.FDTableMatchReq': {
    service: 'tourney',
    handle({ lobby, connection, player, fields, answer }) {
      const room = lobby.rooms.find(player, number(fields, 'tableid'), connection.address);
      answer('cproto.FDTableMatchAck', { tableid: room.number, game_type: room.plan.match.game, match_type: room.plan.match.type });
    },
  },
  'cproto.JoinRoomReq': {
    service: 'fdtable',
    handle(call) {
      const { lobby, connection, player, fields, answer } = call;
      leaveOthers(call);
      const room = lobby.rooms.join(player, number(fields, 'tableid'), connection.address);
      answer('cproto.JoinRoomAck', roomFields(room));
      room.sendStart(player.uid);
    },
  },
  'cproto.CancelRoomReq': {
    service: 'fdtable',
    handle({ lobby, connection, player, fields, answer }) {
      const room = lobby.rooms.find(player, number(fields, 'tableid'), connection.address);
      room.checkCancel(player.uid);
      answer('cproto.CancelRoomAck', { tableid: room.number });
      room.leave(player.uid);
    },
  },
};
