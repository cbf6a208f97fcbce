import { MatchTypeString } from '../../src/services/def/GameDef';
import { number, text } from './fields';
import type { Handlers, PlayerCall } from './Lobby';
import { findMatch, type MatchConfig, MATCHES, signEntry, tourneyEntry } from './matches';
import { Refusal, RefusalCode } from './Refusal';

/** The coin match that a request names beside its body. */
function coinMatch({ request }: PlayerCall): MatchConfig {
  const match = findMatch(request.matchid, request.serverid);
  if (!match || !request.route.startsWith(`${match.type}.`)) throw new Refusal(RefusalCode.noSuchMatch, '该场次不存在或已关闭');
  if (match.type !== MatchTypeString.island) throw new Refusal(RefusalCode.notOpen, '该玩法暂未开放');
  return match;
}

function listedMatch(fields: PlayerCall['fields']): MatchConfig {
  const match = MATCHES.find(({ id }) => id === number(fields, 'matchid'));
  if (!match) throw new Refusal(RefusalCode.noSuchMatch, '该场次不存在或已关闭');
  return match;
}

export const matchRequests: Handlers<PlayerCall> = {
  'cproto.TouneyListReq': {
    service: 'tourney',
    handle({ lobby, fields, answer }) {
      const game = text(fields, 'game_type');
      const zone = text(fields, 'zone');
      const listed = MATCHES.filter(match => match.game === game && (!zone || match.zone === zone));
      answer('cproto.TouneyListAck', { tounreys: listed.map(match => tourneyEntry(match, lobby.tables.playersIn(match))) });
    },
  },
  'cproto.SignListReq': {
    service: 'sign',
    handle({ fields, answer }) {
      const game = text(fields, 'game_type');
      const coinRooms = MATCHES.filter(match => match.game === game && match.type === MatchTypeString.island);
      answer('cproto.SignListAck', { match_signs: coinRooms.map(signEntry) });
    },
  },
  'cproto.MatchMetaReq': {
    service: 'tourney',
    handle({ fields, answer }) {
      const match = listedMatch(fields);
      answer('cproto.MatchMetaAck', { matchid: match.id, game_type: match.game, format_desc: match.name, start_players: 4 });
    },
  },
  'cproto.MatchBonusReq': {
    service: 'bonus',
    handle({ fields, answer }) {
      const match = listedMatch(fields);
      answer('cproto.MatchBonusAck', { matchid: match.id, game_type: match.game });
    },
  },
  'cproto.FDTableMatchReq': {
    service: 'tourney',
    handle() {
      throw new Refusal(RefusalCode.noSuchMatch, '房间不存在或已解散');
    },
  },
  // Coin rooms start at once, so that there is never a sign-up waiting for its start.
  'cproto.MySignupReq': {
    service: 'tourney',
    handle({ answer }) {
      answer('cproto.MySignupAck', { entries: [] });
    },
  },
  'cproto.SignupReq': {
    service: '*',
    handle(call) {
      const match = coinMatch(call);
      const check = () => call.lobby.tables.checkSignUp(call.player, match);
      check();
      call.answer('cproto.SignupAck');
      call.lobby.tables.seat(call.player, match, check);
    },
  },
  'cproto.SignoutReq': {
    service: '*',
    handle(call) {
      coinMatch(call);
      call.lobby.tables.leave(call.player);
      call.answer('cproto.SignoutAck', { reason: 0 });
    },
  },
  'cproto.ContinueReq': {
    service: 'island',
    handle(call) {
      const match = coinMatch(call);
      const check = () => call.lobby.tables.checkContinue(call.player, match, call.fields.confirm === true);
      check();
      call.answer('cproto.ContinueAck');
      call.lobby.tables.seat(call.player, match, check);
    },
  },
  'cproto.ExitMatchReq': {
    service: '*',
    handle(call) {
      coinMatch(call);
      call.lobby.tables.leave(call.player);
      call.answer('cproto.ExitMatchAck');
    },
  },
};
