import { answer, flag, freeObject, list, map, noDefault, number, record, text } from './schema';

const tourneyEntry = record({
  /** sent as `matchid` in requests about it */
  id: number,
  name: text,
  game_type: text,
  match_type: text,
  serverid: text,
  /** service fee */
  diamond: number,
  /** players online */
  online: number,
  zone: text,
});

/** The player's standing in a tournament stage. */
const stageInfo = record({
  rank: number,
  player_count: number,
  round: number,
  rounds: list(record({ format: text, count: number, games: number })),
  group: text,
  result: number,
  remain_tables: number,
  win_count: number,
  lose_count: number,
  name: text,
});

/** "fee", or a bound on an item's amount: "gt", "ge", "lt", "le", "eq". */
const condition = record({ cond_type: text, cond_vals: map(number) });
const conditionGroup = record({ name: text, conds: list(condition) });

/** One satisfied group of `sign_conds` is enough to sign up. */
const matchSign = answer({
  game_type: text,
  matchid: noDefault(number),
  sign_conds: list(conditionGroup),
  cont_conds: list(conditionGroup),
  carry_max: number,
});

const bonusLevel = record({ cond: number, bonus: map(number) });
const bonusRow = record({ cond: number, bonus_vals: map(number), cond_max: number });
const mySignup = noDefault(record({ server_type: text, server_id: text, match_id: number, game_type: text, next_start_ts: number }));
const rankRow = record({ rank: number, uid: text, nickname: text, score: number, result: number });
const room = answer({ tableid: number, desn: text, properties: freeObject });
const bare = answer({});

/** Answers about tournaments, sign-up, friend rooms and the life of a table. */
export const matchAnswers = {
  /** The list's field is spelled like this on the wire. */
  'cproto.TouneyListAck': answer({ tounreys: list(tourneyEntry) }),
  'cproto.MatchMetaAck': answer({
    matchid: number,
    game_type: text,
    format_desc: text,
    next_start_ts: number,
    schedule_period: text,
    start_mode: text,
    start_players: number,
  }),
  'cproto.MySignupAck': answer({ entries: list(mySignup) }),
  'cproto.SignListAck': answer({ match_signs: list(matchSign) }),
  'cproto.MatchSignAck': matchSign,
  'cproto.SignupAck': bare,
  'cproto.SignoutAck': answer({ reason: number }),
  /** seconds until the match starts */
  'cproto.SignupRemindAck': answer({ remain_sec: number }),
  'cproto.MatchBonusAck': answer({
    matchid: number,
    game_type: text,
    bonus_type: text,
    desn: text,
    win_bonus: map(number),
    bonus: list(bonusRow),
  }),
  'cproto.BonusRewardAck': answer({
    cond: number,
    bonus_type: text,
    bonus: map(number),
    next_cond: number,
    next_bonus: map(number),
    bonus_levels: list(bonusLevel),
  }),
  'cproto.KnockoutCutoffAck': answer({ cutoff_count: number, player_count: number, remain_tables: number, stage_id: number }),

  'cproto.CreateRoomAck': room,
  'cproto.JoinRoomAck': room,
  'cproto.CancelRoomAck': answer({ tableid: number }),
  'cproto.FDTableMatchAck': answer({ tableid: number, game_type: text, match_type: text }),

  'cproto.StartClientAck': answer({
    match_type: text,
    game_type: text,
    server_id: text,
    match_id: number,
    /** 0 while no table is assigned */
    table_id: number,
    /** decimal text, like every score the server sends as text */
    score_base: text,
    tax: text,
    stage_info: stageInfo,
  }),
  'cproto.EnterGameAck': answer({
    tableid: number,
    game_count: number,
    cur_game_count: number,
    player_count: number,
    property: text,
    creator: text,
    desn: text,
    fdproperty: map(number),
    /** Base64 of the JSON of what emotions cost */
    emote_conf: text,
  }),
  'cproto.TablePlayerAck': answer({
    uid: text,
    nickname: text,
    avatar: text,
    seat: number,
    ready: flag,
    items: map(number),
    equipped: map(number),
  }),
  'cproto.TableMsgAck': answer({ msg: text }),
  'cproto.GameReadyAck': answer({ seat: number, ready: flag }),
  'cproto.GameBeginAck': answer({ cur_game_count: number }),
  'cproto.GameOverAck': answer({ cur_game_count: number, ready: list(flag) }),
  'cproto.HisBeginAck': bare,
  'cproto.HisEndAck': bare,
  'cproto.EmoteAck': answer({ emote_id: number, from_seat: number, to_seat: number }),
  /** `agreed`: seat to its vote */
  'cproto.GameDissolveAck': answer({ starttime: number, endtime: number, seat: number, agreed: map(flag) }),
  /** The field is spelled like this on the wire. */
  'cproto.GameDissolveResultAck': answer({ dissovle: flag }),
  'cproto.GameExitAck': answer({ uid: text }),
  'cproto.ContinueAck': bare,
  'cproto.RestAck': bare,
  'cproto.ExitMatchAck': bare,
  /** A hand that went on without the player is over; `change`: coins that it brought him meanwhile. */
  'cproto.LeftHandAck': answer({ name: text, change: number }),
  'cproto.MatchBanruptAck': bare,

  'cproto.FDResultAck': answer({
    tableid: number,
    game_count: number,
    owner_id: text,
    desn: text,
    scores: map(number),
    player_data: map(text),
    rounds: list(text),
  }),
  'cproto.FDRoundResultAck': answer({ cur_game_count: number, scores: map(number), player_data: map(text), round_data: text }),
  'cproto.StageResultAck': answer({ stage_info: stageInfo }),
  'cproto.StageProgressAck': answer({
    stage_id: number,
    stage_count: number,
    format: text,
    round: number,
    round_total: number,
    rank: number,
    state: number,
    win_count: number,
    lose_count: number,
  }),
  'cproto.StageOverAck': answer({ rank: number, score: number, bonus: map(number), name: text }),
  'cproto.RankListAck': answer({ players: list(rankRow), self: rankRow }),
};
