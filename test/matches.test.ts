import { afterEach, beforeEach, expect, it } from 'vitest';
import { convertMsg2ViewMsg, sdkconst } from '../src/framework/sdkconst';
import { time } from '../src/framework/timer/ZorvTime';
import type { Answers } from '../src/network/def/answers';
import { ApiMsgEnum } from '../src/network/def/ApiMsgEnum';
import type { MsgEnvelope } from '../src/network/def/MsgEnvelope';
import type { StageInfo } from '../src/services/data/StageResult';
import { MatchTypeString } from '../src/services/def/GameDef';
import { EnumItem } from '../src/services/def/ItemDef';
import { SignDataManager } from '../src/services/match/SignDataManager';
import { TourneyManager } from '../src/services/match/TourneyManager';
import { Sitting } from './hands/Sitting';

/** Turns of client and server in a second: enough for an answer to come back. */
const TURNS_A_SECOND = 20;
const OUT = 3;

type Diploma = Answers['cproto.StageOverAck'];

let sitting: Sitting;
/** Views that were opened since the test began. */
const opened: string[] = [];
/** What the window that calls him to another match was opened with. */
let call: { go(): void };

beforeEach(async () => {
  opened.length = 0;
  sitting = await Sitting.start(5);
  sdkconst.uiManager.showInRootAsync = ({ name, data }) => {
    opened.push(name);
    if (name === 'switchMatchView.prefab') call = data as typeof call;
  };
  sdkconst.matchSystem.TouneyListReq('mjhzxl');
  await sitting.until(() => SignDataManager.instance.getSignLists()?.length);
});
afterEach(() => sitting.end());

const matchOf = (type: MatchTypeString) => TourneyManager.getInstance().GetTourneys('mjhzxl', type)[0]!;
const own = () => sitting.server.lobby.accounts.find(sitting.uid)!.items;

/** Seconds go by until something has happened. Between them client and server do what there is to do. */
async function live(happened: () => unknown): Promise<void> {
  while (!happened()) {
    // the server tells nothing before it is on disk
    await sitting.server.lobby.accounts.save();
    let turns = TURNS_A_SECOND;
    await sitting.until(() => happened() || turns-- === 0);
    if (!happened()) sitting.clock.advance(1000);
  }
}

/** What the views hear of a message, as long as the listener stands. */
function listen<T>(name: string): T[] {
  const heard: T[] = [];
  const event: string = convertMsg2ViewMsg(name);
  sdkconst.msgCenter.on(event, heard, (payload: unknown) => heard.push(payload as T));
  return heard;
}

async function signUp(type: MatchTypeString): Promise<void> {
  const { match_type, id, serverid } = matchOf(type);
  const answers = listen(ApiMsgEnum.SignupAck);
  sdkconst.gameSystem.SignupReq(match_type, id, serverid);
  await sitting.until(() => answers.length > 0);
}

/** Points that nobody catches up with: a player who taps at random sees one final in seventy. False until the tournament runs. */
function leadTheField(match: number): boolean {
  const tournament = [...sitting.server.lobby.tournaments['running']].find(each => each.match.id === match);
  const entrant = tournament?.['find'](sitting.uid);
  if (entrant) entrant.points = 1_000_000;
  return entrant !== undefined;
}

async function ask<T>(name: string, request: () => void): Promise<T> {
  const answers = listen<T>(name);
  request();
  await sitting.until(() => answers.length > 0);
  return answers[0]!;
}

/** Plays a tournament to its end and tells how it went. Loses the line once in the first wait between two tables. */
async function playTournament(): Promise<{ stages: StageInfo[]; diploma: Diploma }> {
  const results = listen<Answers['cproto.StageResultAck']>(ApiMsgEnum.StageResultAck);
  const over = listen<MsgEnvelope<Diploma>>(ApiMsgEnum.StageOverAck);
  await live(() => results.length > 0 || over.length > 0);
  if (results[0] && results[0].stage_info.result !== OUT) {
    const { players, self } = await ask<Answers['cproto.RankListAck']>(ApiMsgEnum.RankListAck, () => sdkconst.gameSystem.RankListReq());
    // equals share a place
    expect(players.filter(({ rank }) => rank === self.rank).map(({ uid }) => uid)).toContain(sitting.uid);
    const before = { ...sdkconst.userMatch.stageResult!.stage_info };
    sitting.loseConnection();
    const told = results.length;
    await sitting.until(() => results.length > told);
    expect(sdkconst.userMatch.stageResult!.stage_info).toEqual(before);
  }
  await live(() => over.length > 0);
  return { stages: results.map(({ stage_info }) => stage_info), diploma: over[0]!.data.ack };
}

it('lists what can be played, with conditions, rules and prizes', async () => {
  const { id, online } = matchOf(MatchTypeString.wheel);
  expect(online).toBe(0);
  expect(SignDataManager.instance.getMatchCond(id)).toEqual(['报名费：1000金币']);
  const schedule = matchOf(MatchTypeString.schedule);
  const meta = await ask<Answers['cproto.MatchMetaAck']>(ApiMsgEnum.MatchMetaAck, () => sdkconst.matchSystem.MatchMetaReq(schedule.id));
  expect(meta.next_start_ts - time.getCurrentSecond()).toBeGreaterThan(110);
  expect(meta.next_start_ts - time.getCurrentSecond()).toBeLessThanOrEqual(120);
  const bonus = await ask<Answers['cproto.MatchBonusAck']>(ApiMsgEnum.MatchBonusAck, () => sdkconst.matchSystem.MatchBonusReq(schedule.id));
  expect(bonus.bonus.map(({ cond }) => cond)).toEqual([1, 2, 3, 4]);
});

it('lets a player out again before a tournament begins, and tells him when there is nothing to leave', async () => {
  const { match_type, id, serverid } = matchOf(MatchTypeString.schedule);
  const signOut = <T>(answer: string) => ask<T>(answer, () => sdkconst.gameSystem.SignoutReq(match_type, id, serverid));
  await signUp(MatchTypeString.schedule);
  await signOut(ApiMsgEnum.SignoutAck);
  const signUps = await ask<Answers['cproto.MySignupAck']>(ApiMsgEnum.MySignupAck, () => sdkconst.matchSystem.MySignupReq());
  expect(signUps.entries).toEqual([]);
  expect((await signOut<Answers['cproto.ErrorAck']>(ApiMsgEnum.ErrorAck)).message).toBe('您还没有报名这场比赛');
});

it('calls a player who has signed up from another table, and takes him to the diploma', async () => {
  await signUp(MatchTypeString.schedule);
  const signUps = () => ask<Answers['cproto.MySignupAck']>(ApiMsgEnum.MySignupAck, () => sdkconst.matchSystem.MySignupReq());
  expect((await signUps()).entries).toMatchObject([{ match_id: matchOf(MatchTypeString.schedule).id, next_start_ts: 120 }]);

  const reminders = listen<{ remain_sec: number }>(ApiMsgEnum.SignupRemindAck);
  sitting.clock.advance(105_000);
  // stuck in the middle of a hand in a coin room when the tournament begins
  void sitting.playFirstHand();
  await sitting.until(() => sitting.game.gameData);
  sitting.player.playOn(4);
  await sitting.until(() => sitting.player.isStuck);
  await live(() => opened.includes('switchMatchView.prefab'));
  expect(reminders.map(({ remain_sec }) => remain_sec)).toEqual([60, 10]);
  // the start has passed: he is in it
  expect((await signUps()).entries).toMatchObject([{ next_start_ts: 120 }]);
  call.go();
  sitting.player.playOn();

  const { stages, diploma } = await playTournament();
  expect(stages.at(-1)!.rank).toBe(diploma.rank);
  expect(diploma.name).toBe(matchOf(MatchTypeString.schedule).name);
});

it('leads a player through all rounds to a prize that arrives in his account', async () => {
  own()[EnumItem.COIN] = 10_000;
  await signUp(MatchTypeString.bus);
  await live(() => leadTheField(matchOf(MatchTypeString.bus).id));
  const { diploma } = await playTournament();
  expect(diploma.rank).toBeLessThanOrEqual(4);
  expect(sdkconst.userinfo.exp).toBe(diploma.bonus[EnumItem.EXP]);
  expect(Number(sdkconst.userinfo.coin)).toBe(own()[EnumItem.COIN]);
  // daily tasks may have paid as well
  expect(own()[EnumItem.COIN]).toBeGreaterThanOrEqual(10_000 - 500 + diploma.bonus[EnumItem.COIN]!);
});

it('plays a wheel match and signs up for the next one', async () => {
  const bonuses = listen<MsgEnvelope<Answers['cproto.BonusRewardAck']>>(ApiMsgEnum.BonusRewardAck);
  for (const runs of [1, 2]) {
    await signUp(MatchTypeString.wheel);
    const over = listen(ApiMsgEnum.GameOverAck);
    await live(() => over.length > 0 && bonuses.length === runs);
    expect(bonuses[runs - 1]!.data.ack.cond).toBeGreaterThan(0);
  }
});
