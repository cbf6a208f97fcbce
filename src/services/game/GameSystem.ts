import { openWindow } from '../../framework/helpers/openWindow';
import type { PayloadArgs } from '../../framework/event/payloads';
import { tableOverText } from '../../framework/helpers/data';
import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { isOwnUser } from '../../framework/utils/users';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EventId } from '../../network/def/EventDef';
import type { MsgEnvelope } from '../../network/def/MsgEnvelope';
import { currentMatch, matchAtTable } from '../data/UserMatch';
import { type GameData, GameState } from '../data/GameData';
import { GameUtil, MatchTypeString, Route } from '../def/GameDef';
import { OwnMatches } from '../match/OwnMatches';
import type { MsgQueue } from '../queue/MsgQueue';
import { RequestGate } from '../RequestGate';
import { type MatchScope, sendMatchRequest, sendRequest, sendTableRequest } from '../requests';
import { type AnswerName, BaseSystem } from '../system/BaseSystem';
import { readEmotionCosts } from './emotionCosts';

declare module '../../framework/sdkconst' {
  interface Services {
    gameSystem: GameSystem;
  }
}

const MATCHING_VIEW = 'zuZhuo.prefab';
/** Whoever signs up for one of these is given a table at once. */
const SEATED_AT_ONCE: readonly string[] = [MatchTypeString.island, MatchTypeString.wheel];
/** Longest wait for it, in ms. */
const SEAT_TIMEOUT = 6000;

const publish = <N extends string>(name: N, ...payload: PayloadArgs<`view:${N}`>): boolean =>
  sdkconst.msgCenter.notify(convertMsg2ViewMsg(name) as string, payload[0]);

const tableData = (): GameData | null => sdkconst.gameSystemMgr.curGameSystem?.gameData ?? null;

type Handler<N extends AnswerName> = (answer: Answers[N], envelope: MsgEnvelope<Answers[N]>) => void;
type TableHandler<N extends AnswerName> = (table: GameData, answer: Answers[N], envelope: MsgEnvelope<Answers[N]>) => void;

/** What frames the life of a table: entering, players, hands, the reconnect history, rest and continue, results. */
export class GameSystem extends BaseSystem {
  /** The player goes on to another table of his coin match. */
  private _isContinueGameFlow = false;
  /** The table that the player asked to leave last, until a response says that he has. */
  private leftTable: GameData | null = null;
  /** Closed while the player is being given a table. */
  private readonly seating = new RequestGate(SEAT_TIMEOUT);

  constructor(private readonly queue: MsgQueue) {
    super();
    this.init();
  }

  override init(): void {
    sdkconst.msgCenter.on(ApiMsgEnum.TableMsgAck, this, (envelope: MsgEnvelope) => this.queue.pushMsg(envelope));
    this.initEntering();
    this.initHand();
    this.initFriendRoom();
    this.initStages();
    // a refused continue has no answer of its own
    sdkconst.msgCenter.on(ApiMsgEnum.ErrorAck, this, this.clearContinueGameFlow);
    for (const end of [ApiMsgEnum.ErrorAck, EventId.TABLE_GIVEN_UP, EventId.NET_STATE_CHANGE])
      sdkconst.msgCenter.on(end, this.seating, this.seating.open);
  }

  /** Asks the server for the state of the table that the player was sent to. */
  reqEnterMatch(): void {
    const match = sdkconst.userMatch.startMatchinfo;
    if (tableData() && match && !match.isResting) sendTableRequest(ApiMsgEnum.EnterGameReq, match);
  }

  /** Also before the table has let the player in: no hand is to begin there without him. */
  reqExitMatch(): void {
    const match = matchAtTable();
    this.leftTable = tableData();
    this.seating.open();
    if (this.leftTable && match) sendMatchRequest(ApiMsgEnum.ExitMatchReq, match);
  }

  RankListReq(): void {
    const match = currentMatch();
    if (tableData() && match) sendMatchRequest(ApiMsgEnum.RankListReq, match);
  }

  reqSendEmote(emote_id: number, to_seat: number): void {
    const match = currentMatch();
    if (match) sendTableRequest(ApiMsgEnum.EmoteSendReq, match, { emote_id, to_seat });
    else console.warn('reqSendEmote: invalid matchinfo');
  }

  SignupReq(matchType: string, matchid: number, serverid: string): void {
    if (SEATED_AT_ONCE.includes(matchType) && !this.mayAskForTable()) return;
    OwnMatches.instance.askedFor = matchid;
    sendRequest(GameUtil.MatchTypeString2Route(matchType), ApiMsgEnum.SignupReq, {}, { matchid, serverid });
  }

  SignoutReq(matchType: string, matchid: number, serverid: string): void {
    sendRequest(GameUtil.MatchTypeString2Route(matchType), ApiMsgEnum.SignoutReq, {}, { matchid, serverid });
  }

  /** Goes on to the next table of a coin match; `confirm` answers the server's question about the coins it costs. */
  reqContinueGame(matchid: number, serverid: string, confirm = false): void {
    if (!this.mayAskForTable()) return;
    this._isContinueGameFlow = true;
    sendRequest(Route.island, ApiMsgEnum.ContinueReq, { confirm }, { matchid, serverid });
  }

  /** One table at a time: for a second one the server takes the first away, whose scene would lead the player to the hall. */
  private mayAskForTable(): boolean {
    const isFree = this.seating.pass();
    if (!isFree) showToast('正在入座，请稍候');
    return isFree;
  }

  isContinueGameFlow(): boolean {
    return this._isContinueGameFlow;
  }

  clearContinueGameFlow(): void {
    this._isContinueGameFlow = false;
  }

  /** Brings each player's state in line with his ready mark; once a hand is played the marks are gone. */
  updateRoomPlayerReadyState(): void {
    const room = tableData()?.roomData;
    const isPlaying = sdkconst.userMatch.startMatchinfo?.isPlaying;
    for (const player of room?.sitPlayerList ?? []) room!.setPlayerReady(player.uid, !isPlaying && player.ready);
  }

  /** Takes over the ready marks by seat. */
  refreshRoomPlayerReadyState(ready: readonly boolean[]): void {
    const room = tableData()?.roomData;
    for (const { uid, seat } of room?.sitPlayerList ?? []) room!.setPlayerReady(uid, ready[seat] ?? false);
  }

  private initEntering(): void {
    this.atTable(ApiMsgEnum.EnterGameAck, (table, answer, { data }) => {
      this.seating.open();
      table.isInHistory = false;
      table.gameState = GameState.InGame;
      table.isNormalState = false;
      table.gameStart = false;
      table.roomData?.openNextHand();
      table.emotionCostInfo = readEmotionCosts(answer.emote_conf);
      const match = (sdkconst.userMatch.matchinfo = sdkconst.userMatch.startMatchinfo);
      if (match) {
        match.gameCount = answer.game_count;
        match.curGameCount = answer.cur_game_count;
        match.playerCount = answer.player_count;
        match.property = answer.property;
        match.creator = answer.creator;
        match.desn = answer.desn;
        match.fdproperty = answer.fdproperty;
      }
      publish(EventId.ENTER_MATCH_ACK, data);
    });
    this.atTable(ApiMsgEnum.TablePlayerAck, (_table, _answer, envelope) => {
      this.updateRoomPlayerReadyState();
      publish(ApiMsgEnum.TablePlayerAck, envelope);
    });
    this.atTable(ApiMsgEnum.GameExitAck, (table, answer, envelope) => {
      if (isOwnUser(answer.uid)) {
        this.seating.open();
        // whoever was called to a table that has ended since never got in
        const text = tableOverText(sdkconst.userMatch.startMatchinfo?.matchType);
        const tell = table.gameState === GameState.None ? () => showToast(text) : null;
        sdkconst.gameSystemMgr.curGameSystem!.exitToHallFromGame(currentMatch()?.isFdTableMatch() ?? false, tell, false);
      } else publish(ApiMsgEnum.GameExitAck, envelope);
    });
    // the player goes on in the middle of a hand: what is still to be shown of it would only keep him
    sdkconst.msgCenter.on(ApiMsgEnum.ContinueAck, this, ({ data }) => !data.param && this.queue.reset());
    this.atTable(ApiMsgEnum.ContinueAck, (_table, _answer, { data }) => {
      if (data.param) {
        this.clearContinueGameFlow();
        this.seating.open();
      }
      publish(EventId.CONTINUE_ACK, data);
    });
    this.queued(ApiMsgEnum.RestAck, (_answer, { data }) => {
      const { matchid, serverid } = data as Partial<MatchScope> as MatchScope;
      if (!sdkconst.sceneManager.getCurSceneData()?.isGameScene) openWindow('restView.prefab', { matchid, serverid });
      else if (tableData()) publish(EventId.REST_ACK, data);
    });
    this.queued(ApiMsgEnum.ExitMatchAck, (_answer, envelope) => {
      const table = tableData();
      // the answer names no table, and he may sit at the next one by now. Without a request's id it may also be the server's own wish
      const isResponse = envelope.id !== 0;
      const isForAnother = this.leftTable !== table && (isResponse || this.leftTable !== null);
      if (isResponse) this.leftTable = null;
      if (table && !isForAnother) publish(ApiMsgEnum.ExitMatchAck, envelope);
    });
  }

  private initHand(): void {
    this.atTable(ApiMsgEnum.GameBeginAck, (table, answer, { data }) => {
      const { matchinfo, startMatchinfo } = sdkconst.userMatch;
      if (startMatchinfo) startMatchinfo._keepZuZhuo = false;
      if (matchinfo) {
        matchinfo._keepZuZhuo = false;
        matchinfo.isPlaying = true;
        matchinfo.curGameCount = answer.cur_game_count;
      }
      table.isInHistory = false;
      table.flagFdFinal = false;
      table.resetGame();
      table.gameState = GameState.InGame;
      table.isNormalState = true;
      table.gameStart = true;
      table.roomData?.beginHand();
      this.updateRoomPlayerReadyState();
      publish(ApiMsgEnum.GameBeginAck, data);
      publish(EventId.BEGIN_HAND_ACK);
      sdkconst.uiManager.hideByName(MATCHING_VIEW);
    });
    this.atTable(ApiMsgEnum.GameOverAck, (table, _answer, envelope) => this.endHand(table, envelope));
    this.atTable(ApiMsgEnum.HisBeginAck, table => {
      if (sdkconst.userMatch.matchinfo) sdkconst.userMatch.matchinfo.isPlaying = true;
      table.isInHistory = true;
      table.isNormalState = true;
      table.gameStart = true;
      // what a hand that is over has brought is told ahead of its history
      const { bonusRewards } = table;
      table.resetGame();
      table.bonusRewards = bonusRewards;
      table.roomData?.beginHand();
      sdkconst.uiManager.hideByName(MATCHING_VIEW);
      publish(ApiMsgEnum.HisBeginAck);
      publish(EventId.HISTORY_BEGIN_ACK);
    });
    this.atTable(ApiMsgEnum.HisEndAck, table => {
      table.isInHistory = false;
      publish(ApiMsgEnum.HisEndAck);
      publish(EventId.HISTORY_END_ACK);
      if (table.isResultDataStage()) this.endHand(table);
    });
    this.atTable(ApiMsgEnum.EmoteAck, (_table, answer) => publish(ApiMsgEnum.EmoteAck, answer), true);
  }

  private initFriendRoom(): void {
    this.atTable(ApiMsgEnum.GameReadyAck, (table, answer, envelope) => {
      const player = table.roomData?.getPlayerInfo(table.getPlayerInfo(answer.seat)?.userId);
      if (player) player.ready = answer.ready;
      publish(ApiMsgEnum.GameReadyAck, envelope);
    });
    this.atTable(ApiMsgEnum.GameDissolveAck, (table, answer) => {
      table.setDissolveInfo(answer);
      publish(ApiMsgEnum.GameDissolveAck, answer);
    });
    this.atTable(ApiMsgEnum.GameDissolveResultAck, (table, answer) => {
      table.clearDissolve();
      publish(ApiMsgEnum.GameDissolveResultAck, answer.dissovle);
    });
    this.queued(ApiMsgEnum.FDRoundResultAck, (answer, envelope) => {
      const table = tableData();
      const total = table?.roomData?.totalGameCount ?? 0;
      if (table && total > 0 && answer.cur_game_count >= total) table.flagFdFinal = true;
      table?.roomData?.openNextHand(answer);
      publish(ApiMsgEnum.FDRoundResultAck, envelope);
    });
    this.atTable(ApiMsgEnum.FDResultAck, (_table, _answer, envelope) => publish(ApiMsgEnum.FDResultAck, envelope));
  }

  private initStages(): void {
    this.atTable(
      ApiMsgEnum.BonusRewardAck,
      (table, answer, envelope) => {
        table.bonusRewards = answer;
        publish(ApiMsgEnum.BonusRewardAck, envelope);
      },
      true,
    );
    this.queued(ApiMsgEnum.StageResultAck, answer => {
      sdkconst.userMatch.applyStageResultAck(answer);
      publish(ApiMsgEnum.StageResultAck, answer);
    });
    // ahead of the table's messages: whoever leaves before they have been shown reads it in the hall
    sdkconst.msgCenter.on(ApiMsgEnum.StageOverAck, this, ({ data }) => sdkconst.userMatch.takeDiploma(data.ack));
    this.queued(ApiMsgEnum.StageOverAck, (_answer, envelope) => {
      sdkconst.matchSystem.MySignupReq();
      publish(ApiMsgEnum.StageOverAck, envelope);
    });
    for (const name of [ApiMsgEnum.StageProgressAck, ApiMsgEnum.RankListAck, ApiMsgEnum.KnockoutCutoffAck]) {
      this.queued(name, answer => publish(name, answer));
    }
  }

  /** Without an envelope when a history ended after its hand did. */
  private endHand(table: GameData, envelope?: MsgEnvelope<Answers['cproto.GameOverAck']>): void {
    const match = sdkconst.userMatch.matchinfo;
    if (match) match.isPlaying = false;
    table.gameState = GameState.GameOver;
    table.gameStart = true;
    if (envelope) {
      const { ready, cur_game_count } = envelope.data.ack;
      this.refreshRoomPlayerReadyState(ready);
      if (match) match.curGameCount = cur_game_count;
    } else table.roomData?.openNextHand();
    publish(ApiMsgEnum.GameOverAck, envelope?.data);
    publish(EventId.HAND_OVER_ACK);
  }

  /** Answers pass through the queue, so that they keep their place between the table's messages. */
  private queued<N extends AnswerName>(name: N, handler: Handler<N>, immediate = false): void {
    sdkconst.msgCenter.on(name as string, this, (envelope: MsgEnvelope) => this.queue.pushMsg(envelope, immediate));
    this.queue.addMsgHandle(name, (envelope: MsgEnvelope<Answers[N]>) => handler(envelope.data.ack, envelope));
  }

  /** Like `queued`, for answers that mean nothing without an open table. */
  private atTable<N extends AnswerName>(name: N, handler: TableHandler<N>, immediate = false): void {
    const withTable: Handler<N> = (answer, envelope) => {
      const table = tableData();
      if (table) handler(table, answer, envelope);
    };
    this.queued(name, withTable, immediate);
  }
}
