import { closeWindows, openWindow } from '../../framework/helpers/openWindow';
import { sdkconst } from '../../framework/sdkconst';
import { isTournamentMatchType } from '../../framework/helpers/data';
import { isInHall } from '../../framework/helpers/isInHall';
import { waitFor } from '../../framework/event/waitFor';
import { UIUtil } from '../../framework/helpers/UIUtil';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum, type MessageName } from '../../network/def/ApiMsgEnum';
import { PASSED_ON } from '../../network/def/passedOn';
import { EventId, type NetStateChange, WssState } from '../../network/def/EventDef';
import type { MsgEnvelope } from '../../network/def/MsgEnvelope';
import type { OnRefused } from '../../network/ErrorSystem';
import { networkNewMgr, NetworkState } from '../../network/NetworkNewManager';
import { isLineOpen } from '../account/isSignedIn';
import { GameState } from '../data/GameData';
import { MatchInfo } from '../data/MatchInfo';
import { MatchTypeString, Route } from '../def/GameDef';
import type { MsgQueue } from '../queue/MsgQueue';
import { sendRequest } from '../requests';
import { BaseSystem } from '../system/BaseSystem';
import { OwnMatches } from './OwnMatches';
import { SignDataManager } from './SignDataManager';
import { enterTable } from './enterTable';
import { type TourneyEntry, TourneyManager } from './TourneyManager';

declare module '../../framework/sdkconst' {
  interface Services {
    matchSystem: MatchSystem;
  }
}

/** Where a player waits for his match. */
const WAITING_ROOMS = ['matchview.prefab', 'signupView.prefab'];

type StartAnswer = Answers['cproto.StartClientAck'];

/** The lobby's side of matches: what is on offer, signing up, friend rooms, and the order to go to a table. */
export class MatchSystem extends BaseSystem {
  private readonly pendingSignListGameTypes_ = new Set<string>();
  /** The start answers of the newest connection. The first tells where the player belongs, whatever table he still sees. */
  private starts: StartAnswer[] = [];
  /** Of the room that is being joined by its number. */
  private onJoinRefused?: OnRefused;

  constructor(private readonly queue: MsgQueue) {
    super();
    this.init();
  }

  override init(): void {
    const { msgCenter } = sdkconst;
    msgCenter.on(ApiMsgEnum.StartClientAck, this, (envelope: MsgEnvelope<StartAnswer>) => {
      this.starts.push(envelope.data.ack);
      this.queue.pushMsg(envelope);
    });
    this.queue.addMsgHandle(ApiMsgEnum.StartClientAck, (envelope: MsgEnvelope<StartAnswer>) => this.startClient(envelope.data.ack));

    this.hear(ApiMsgEnum.TourneyListAck, answer => {
      TourneyManager.getInstance().setTourneys(answer.tounreys);
      this.SignListReq(answer.tounreys[0]?.game_type ?? '');
      this.MySignupReq();
      return answer;
    });
    this.hear(ApiMsgEnum.SignupAck, answer => {
      sdkconst.userMatch.readDiploma = '';
      this.MySignupReq();
      const own = OwnMatches.instance;
      return this.tell(own.isIn(own.askedFor) ? '正在回到比赛' : '报名比赛成功', answer);
    });
    this.hear(ApiMsgEnum.SignoutAck, answer => {
      this.MySignupReq();
      return this.tell('取消报名比赛成功', answer);
    });
    this.hear(ApiMsgEnum.MySignupAck, answer => {
      OwnMatches.instance.set(answer.entries);
      return answer;
    });
    this.hear(ApiMsgEnum.CancelRoomAck, answer => this.tell('解散房间成功', answer));
    this.hear(ApiMsgEnum.SignupRemindAck, answer => {
      const name = TourneyManager.getInstance().nameOf(OwnMatches.instance.beginningIn(answer.remain_sec));
      return this.tell(`您报名的${name}还有${answer.remain_sec}秒开始`, answer);
    });
    this.hear(ApiMsgEnum.LeftHandAck, answer => {
      const { name, change } = answer;
      return this.tell(`${name}那一局由系统打完了，您离开后${change > 0 ? '赢' : '输'}了${Math.abs(change)}金币`, answer);
    });
    for (const name of PASSED_ON.match) this.hear(name, answer => answer);
    msgCenter.on(ApiMsgEnum.SignListAck, this, this.onSignList);
    this.hear(ApiMsgEnum.FDTableMatchAck, answer => {
      void this.reqJoinRoom(answer.game_type, MatchTypeString.fdtable, answer.tableid, this.onJoinRefused);
      return answer;
    });
    // a list that was refused or lost with the connection may be asked for again
    msgCenter.on(ApiMsgEnum.ErrorAck, this, this.forgetPendingLists);
    msgCenter.on(EventId.NET_STATE_CHANGE, this, ({ param }: NetStateChange) => {
      if (param === WssState.CLOSE || param === WssState.ERROR) this.forgetPendingLists();
      if (param === WssState.OPEN) this.forgetStarts();
    });
  }

  TouneyListReq(game_type: string, zone = ''): void {
    sendRequest(Route.tourney, ApiMsgEnum.TouneyListReq, { game_type, zone });
  }

  /** One request a game at a time. */
  SignListReq(game_type: string): void {
    if (!game_type || this.pendingSignListGameTypes_.has(game_type)) return;
    if (networkNewMgr.getState() === NetworkState.Connected) this.pendingSignListGameTypes_.add(game_type);
    sendRequest(Route.sign, ApiMsgEnum.SignListReq, { game_type });
  }

  MatchBonusReq(matchid: number): void {
    sendRequest(Route.bonus, ApiMsgEnum.MatchBonusReq, { matchid });
  }

  MatchMetaReq(matchid: number): void {
    sendRequest(Route.tourney, ApiMsgEnum.MatchMetaReq, { matchid });
  }

  MySignupReq(): void {
    sendRequest(Route.tourney, ApiMsgEnum.MySignupReq);
  }

  /** Joins the friend room with this number: asks which match it belongs to, and the answer joins it. Either step may be refused. */
  reqQueryTableinfo(tableid: number, onRefused?: OnRefused): void {
    this.onJoinRefused = onRefused;
    // whoever follows a link has no window yet that says why
    const tell: OnRefused = ({ reason, detail }) => {
      this.showToast('好友房通过tableid获取matchid失败');
      openWindow('tipWindow.prefab', { tips: `${reason}\n${detail}` });
    };
    sendRequest(Route.tourney, ApiMsgEnum.FDTableMatchReq, { tableid }, { onRefused: onRefused ?? tell });
  }

  CreateRoomReq(
    gameType: string,
    matchType: string,
    game_count = 4,
    desn = '',
    properties: Record<string, unknown> = {},
    match_config: Record<string, unknown> = {},
    onRefused?: OnRefused,
  ): Promise<boolean> {
    const room = { game_count, desn, pay_type: 0, properties, match_config };
    return this.roomRequest(gameType, matchType, ApiMsgEnum.CreateRoomReq, room, onRefused);
  }

  reqJoinRoom(gameType: string, matchType: string, tableid: number, onRefused?: OnRefused): Promise<boolean> {
    return this.roomRequest(gameType, matchType, ApiMsgEnum.JoinRoomReq, { tableid }, onRefused);
  }

  /** Closes a room in which nothing has been played yet; only its maker may. */
  reqExitRoom(gameType: string, matchType: string, tableid: number, onRefused?: OnRefused): Promise<boolean> {
    return this.roomRequest(gameType, matchType, ApiMsgEnum.CancelRoomReq, { tableid }, onRefused);
  }

  /** Calls `send` with the match on offer of that game and kind, asking for the list first when it isn't known. False when there is none. */
  async getMatchConfigAndEnterRoom(gameType: string, matchType: string, send: (entry: TourneyEntry) => void): Promise<boolean> {
    const find = () => TourneyManager.getInstance().GetTourneys(gameType, matchType)[0];
    if (!find()) await this.fetchTourneys(gameType);
    const entry = find();
    if (entry) send(entry);
    else this.showToast('房间信息获取失败，请稍后再试');
    return entry !== undefined;
  }

  private roomRequest(
    gameType: string,
    matchType: string,
    name: MessageName,
    fields: Record<string, unknown>,
    onRefused?: OnRefused,
  ): Promise<boolean> {
    // else the player would wait for the match list, which can't come either
    if (!isLineOpen()) {
      sdkconst.errorSystem.refuseUnsent(onRefused);
      return Promise.resolve(false);
    }
    return this.getMatchConfigAndEnterRoom(gameType, matchType, ({ id, serverid }) => {
      sendRequest(Route.fdtable, name, fields, { matchid: id, serverid, onRefused });
    });
  }

  /** Resolves once the game's list has come, or after the longest wait. */
  private fetchTourneys(gameType: string): Promise<void> {
    return new Promise(resolve => {
      const isWanted = ({ data }: MsgEnvelope<Answers['cproto.TouneyListAck']>) => {
        const [first] = data.ack.tounreys;
        return !first || first.game_type === gameType;
      };
      waitFor(ApiMsgEnum.TourneyListAck, isWanted, () => resolve());
      this.TouneyListReq(gameType);
    });
  }

  private tell<T>(text: string, answer: T): T {
    this.showToast(text);
    return answer;
  }

  private onSignList({ data: { ack } }: MsgEnvelope<Answers['cproto.SignListAck']>): void {
    const gameType = ack.match_signs[0]?.game_type;
    if (gameType) this.pendingSignListGameTypes_.delete(gameType);
    else this.forgetPendingLists();
    SignDataManager.instance.setSignLists(ack);
    sdkconst.msgCenter.notify(EventId.SIGNUP_COND_ACK_MSG);
  }

  private forgetPendingLists(): void {
    this.pendingSignListGameTypes_.clear();
  }

  /** Over a new line the server calls again, unless the player's place went down with the old one. */
  private forgetStarts(): void {
    this.starts = [];
    closeWindows('switchMatchView');
  }

  /** The server sends the player to a match and perhaps to a table. */
  private startClient(answer: StartAnswer): void {
    if (!answer.match_id) return console.error('StartClientAck without match_id');
    // it has waited since an older connection: the server says anew whether that table goes on
    if (!this.starts.includes(answer)) return;
    const { gameSystem, gameSystemMgr, networkMgr, sceneManager } = sdkconst;
    // it has only just been given up; when it is named once more, he has asked for it
    if (answer.table_id === networkMgr.lostTable) return void (networkMgr.lostTable = undefined);
    const match = startMatch(answer);
    const table = gameSystemMgr.curGameSystem?.gameData;
    const isOtherMatch = table && table.matchId !== -1 && table.matchId !== match.matchId && table.productId !== match.productId;
    const isAtTable = sceneManager.getCurSceneData()?.isGameScene;
    if (isAtTable ? isOtherMatch && answer !== this.starts[0] : isCallUnexpected(match)) {
      // until the player goes there, everything still belongs to the table he sits at
      const go = () => {
        this.takeStart(match, answer);
        this.enterMatch(match);
      };
      if (match.isFdTableMatch()) console.warn('fdTable can not switch view!');
      else openWindow('switchMatchView.prefab', { matchInfo: match, go });
      return;
    }
    this.takeStart(match, answer);
    // the same table after a reconnect; a new one gets a state of its own, even while the old hand goes on without the player. A server
    // that was started anew gives the same numbers again. Whoever is on his way to the hall for want of this answer opens his table anew
    const isSameTable = table?.matchId === match.matchId && table.productId === match.productId;
    const isOpen = isSameTable && table.gameState === GameState.InGame && !gameSystemMgr.curGameSystem!.isLedAway;
    if (isOpen) gameSystem.reqEnterMatch();
    else this.enterMatch(match);
  }

  /** The match is the player's from now on. */
  private takeStart(match: MatchInfo, answer: StartAnswer): void {
    const { msgCenter, userMatch } = sdkconst;
    const before = userMatch.startMatchinfo;
    match._showZuZhuoFirst = before?._showZuZhuoFirst ?? false;
    if (userMatch.isCurMatch(match.matchId)) this.applyStartClientEconomy(userMatch.matchinfo!, answer);
    this.applyStartClientEconomy(match, answer);
    userMatch.startMatchinfo = match;
    userMatch.applyStartStageInfo(answer.stage_info);
    if (before?.matchId !== match.matchId) msgCenter.notify(EventId.MATCH_CHANGED);
    msgCenter.notify(EventId.START_CLIENT_ACK);
    // its result names the fee, and what the next table asks for; a page that was loaded anew at the table has seen no match list
    if (!SignDataManager.instance.getSignLists()?.some(({ game_type }) => game_type === answer.game_type))
      this.SignListReq(answer.game_type);
    // it has begun: a call to another one has to name it
    if (isTournamentMatchType(match.matchType)) this.MySignupReq();
  }

  /** Goes to the table of a match, if this client can play its game. */
  enterMatch(match: MatchInfo): void {
    const { gameSystem, gameSystemMgr, userMatch } = sdkconst;
    const continues = match.isZyzMatch() && !match.isResting && gameSystem.isContinueGameFlow();
    if (continues) {
      if (userMatch.matchinfo) userMatch.matchinfo._keepZuZhuo = true;
      match._keepZuZhuo = true;
      gameSystem.clearContinueGameFlow();
      UIUtil.showZuzhuoView(true);
    }
    if (!gameSystemMgr.hasGameSystem(match.gameType) && !gameSystemMgr.hasGameFlag(match.gameType)) return;
    if (continues) match._showZuZhuoFirst = true;
    if (match.isResting) match._skipEnterReq = true;
    void enterTable(match);
  }

  /** Base score and fee. A score that is no number keeps the one before. */
  private applyStartClientEconomy(match: MatchInfo, { score_base, tax }: StartAnswer): void {
    const score = String(score_base ?? '').trim();
    if (score && !Number.isNaN(Number(score))) match.scoreBase = Number(score);
    match.tax = tax;
  }
}

/** A tournament begins while the player in the hall looks at something else, or has another one to lose. */
function isCallUnexpected(match: MatchInfo): boolean {
  if (!isTournamentMatchType(match.matchType) || !isInHall()) return false;
  return sdkconst.uiManager.hasWindow(WAITING_ROOMS) || OwnMatches.instance.runningBeside(match.matchId) !== undefined;
}

function startMatch(answer: StartAnswer): MatchInfo {
  const match = new MatchInfo();
  match.matchId = answer.match_id;
  match.server_id = answer.server_id;
  match.productId = answer.table_id;
  match.tableid = answer.table_id;
  match.gameTypeString = answer.game_type;
  match.matchTypeString = answer.match_type;
  return match;
}
