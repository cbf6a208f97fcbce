import { MatchTypeString, Route } from '../../src/services/def/GameDef';
import { bonusTable } from '../matches/bonuses';
import { describePlan } from '../matches/plans';
import { number, text } from './fields';
import type { Handlers, PlayerCall } from './Call';
import type { Lobby } from './Lobby';
import { findMatch, type MatchConfig, MATCHES, signEntry, tourneyEntry } from './matches';
import { Refusal, RefusalCode } from './Refusal';

/** The match that a request names beside its body. */
function namedMatch({ request }: PlayerCall): MatchConfig {
  const match = findMatch(request.matchid, request.serverid);
  if (!match || !request.route.startsWith(`${match.type}.`)) throw new Refusal(RefusalCode.noSuchMatch, '该场次不存在或已关闭');
  if (match.type === MatchTypeString.fdtable) throw new Refusal(RefusalCode.badRequest, '好友房请用房间号加入');
  return match;
}

function listedMatch(fields: PlayerCall['fields']): MatchConfig {
  const match = MATCHES.find(({ id }) => id === number(fields, 'matchid'));
  if (!match) throw new Refusal(RefusalCode.noSuchMatch, '该场次不存在或已关闭');
  return match;
}

const playersIn = ({ tables, tournaments }: Lobby, match: MatchConfig) => (match.tournament ? tournaments : tables).playersIn(match);

export const matchRequests: Handlers<PlayerCall> = {
  'cproto.TouneyListReq': {
    service: 'tourney',
    handle({ lobby, player, fields, answer }) {
      const game = text(fields, 'game_type');
      const zone = text(fields, 'zone');
      // a game that isn't dealt yet has nothing on offer
      const offered = lobby.tables.deals(game) ? MATCHES : [];
      const listed = offered.filter(match => match.game === game && (!zone || match.zone === zone));
      answer('cproto.TouneyListAck', { tounreys: listed.map(match => tourneyEntry(match, playersIn(lobby, match))) });
      // only the hall asks for the list
      lobby.tables.goneToHall(player);
      lobby.tournaments.goneToHall(player);
    },
  },
  'cproto.SignListReq': {
    service: 'sign',
    handle({ fields, answer }) {
      const game = text(fields, 'game_type');
      const listed = MATCHES.filter(match => match.game === game && match.type !== MatchTypeString.fdtable);
      answer('cproto.SignListAck', { match_signs: listed.map(signEntry) });
    },
  },
  'cproto.MatchMetaReq': {
    service: 'tourney',
    handle({ lobby, fields, answer }) {
      const match = listedMatch(fields);
      const plan = match.tournament;
      answer('cproto.MatchMetaAck', {
        matchid: match.id,
        game_type: match.game,
        format_desc: plan ? describePlan(plan) : '四人同桌，一局定胜负，按本局积分排名。\n中途离开的，一分钟后才能再报名。',
        next_start_ts: plan ? lobby.tournaments.nextStart(match) : 0,
        schedule_period: plan?.period ? `每${plan.period / 60}分钟` : '',
        start_mode: plan?.period ? 'time' : 'full',
        start_players: plan?.players ?? 4,
      });
    },
  },
  'cproto.MatchBonusReq': {
    service: 'bonus',
    handle({ fields, answer }) {
      const match = listedMatch(fields);
      answer('cproto.MatchBonusAck', { matchid: match.id, game_type: match.game, ...bonusTable(match) });
    },
  },
  'cproto.MySignupReq': {
    service: 'tourney',
    handle({ lobby, player, answer }) {
      answer('cproto.MySignupAck', { entries: lobby.tournaments.signUpsOf(player.uid) });
    },
  },
  'cproto.RankListReq': {
    service: '*',
    handle(call) {
      call.answer('cproto.RankListAck', call.lobby.tournaments.ranking(call.player.uid, namedMatch(call)));
    },
  },
  'cproto.SignupReq': {
    service: '*',
    handle(call) {
      const match = namedMatch(call);
      const { player } = call;
      const { tables, tournaments } = call.lobby;
      const check = () => {
        // called away from his friends, he may come back to the contest as often as he likes
        if (!tournaments.isIn(player, match)) call.lobby.rooms.checkFree(player.uid);
        (match.tournament ? tournaments : tables).checkSignUp(player, match);
      };
      check();
      call.answer('cproto.SignupAck');
      if (match.tournament) tournaments.signUp(player, match);
      else tables.seat(player, match, check);
    },
  },
  'cproto.SignoutReq': {
    service: '*',
    handle(call) {
      const match = namedMatch(call);
      if (match.tournament) call.lobby.tournaments.signOut(call.player, match);
      else call.lobby.tables.leave(call.player);
      call.answer('cproto.SignoutAck', { reason: 0 });
    },
  },
  'cproto.ContinueReq': {
    service: 'island',
    handle(call) {
      const match = namedMatch(call);
      const { player, fields } = call;
      const { rooms, tables } = call.lobby;
      const goesOn = tables.isAt(player.uid, match);
      const check = () => {
        rooms.checkFree(player.uid);
        if (goesOn) tables.checkContinue(player, match, fields.confirm === true);
        else tables.checkSignUp(player, match);
      };
      check();
      call.answer('cproto.ContinueAck');
      tables.seat(player, match, check);
    },
  },
  'cproto.ExitMatchReq': {
    service: '*',
    handle(call) {
      if (call.request.route === Route.fdtable) return call.lobby.rooms.leave(call.player.uid);
      const match = namedMatch(call);
      if (match.tournament) call.lobby.tournaments.leave(call.player, match);
      else call.lobby.tables.leave(call.player);
      call.answer('cproto.ExitMatchAck');
    },
  },
};
