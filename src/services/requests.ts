import { showToast } from '../framework/helpers/toast';
import { sdkconst } from '../framework/sdkconst';
import { ApiMsgEnum, type MessageName } from '../network/def/ApiMsgEnum';
import type { OnRefused } from '../network/ErrorSystem';
import { networkNewMgr } from '../network/NetworkNewManager';
import { typedRequest } from '../network/ReqEnvelope';
import { isLineOpen } from './account/isSignedIn';
import type { MatchInfo } from './data/MatchInfo';
import { GameUtil } from './def/GameDef';
import { ANSWER_TIMEOUT, IN_HAND } from './RequestGate';

type Fields = Record<string, unknown>;

/** The match that a request is about. */
export interface MatchScope {
  matchid: number;
  serverid: string;
}

const matchScope = (match: MatchInfo): MatchScope => ({ matchid: match.matchId, serverid: match.server_id });

/** What else a request may say: the match that it is about, and what happens when the server refuses it. */
export interface RequestOptions extends Partial<MatchScope> {
  /** Takes the place of the dialog that shows the server's reason. */
  onRefused?: OnRefused;
}

/**
 * What the player does. Without a connection it is refused at once, because it is never done later by itself; what a window only
 * wants to know it asks again after the next login. What he did at the table is taken back when that is rebuilt.
 */
const DEEDS: ReadonlySet<MessageName> = new Set<MessageName>([
  ApiMsgEnum.SignupReq,
  ApiMsgEnum.SignoutReq,
  ApiMsgEnum.ContinueReq,
  ApiMsgEnum.ExitMatchReq,
  ApiMsgEnum.FDTableMatchReq,
  ApiMsgEnum.CreateRoomReq,
  ApiMsgEnum.JoinRoomReq,
  ApiMsgEnum.CancelRoomReq,
  ApiMsgEnum.GameReadyReq,
  ApiMsgEnum.GameDissolveReq,
  ApiMsgEnum.EmoteSendReq,
  ApiMsgEnum.MJRequestReq,
  ApiMsgEnum.MJSwapTilesReq,
  ApiMsgEnum.MJDingQueReq,
  ApiMsgEnum.TrustReq,
  ApiMsgEnum.PurchaseReq,
  ApiMsgEnum.CreatePayOrderReq,
  ApiMsgEnum.BuyMemberReq,
  ApiMsgEnum.ExchangeReq,
  ApiMsgEnum.VirtOrdSubmitReq,
  ApiMsgEnum.PhysOrdSubmitReq,
  ApiMsgEnum.EquipDecoReq,
  ApiMsgEnum.UnequipDecoReq,
  ApiMsgEnum.UpdateAccountReq,
  ApiMsgEnum.VipRewardReq,
  ApiMsgEnum.ActRewardReq,
]);

/** What the player has asked for last, in the words that were sent. */
let deed = { words: '', id: 0, at: 0 };

const isInVain = (name: MessageName): boolean => DEEDS.has(name) && !isLineOpen();

/** Over a slow line a player taps again, or opens the window anew and taps there: he waits for the answer that is on its way. */
function sendDeed(route: string, body: object): number {
  const words = JSON.stringify([route, body]);
  const now = sdkconst.timer.currTimer;
  if (words === deed.words && now - deed.at < ANSWER_TIMEOUT && networkNewMgr.isAwaited(deed.id)) showToast(IN_HAND);
  else deed = { words, id: networkNewMgr.sendAsyncMessage(route, body), at: now };
  return deed.id;
}

/** Sends a request to a lobby service. Its answer comes as a message of its own. Returns the request's id, 0 without a connection. */
export function sendRequest(route: string, name: MessageName, fields: Fields = {}, { onRefused, ...match }: RequestOptions = {}): number {
  if (isInVain(name)) {
    sdkconst.errorSystem.refuseUnsent(onRefused);
    return 0;
  }
  const body = { req: typedRequest(name, fields), ...match };
  const id = DEEDS.has(name) ? sendDeed(route, body) : networkNewMgr.sendAsyncMessage(route, body);
  if (id && onRefused) sdkconst.errorSystem.expectRefusal(id, onRefused);
  return id;
}

/** Sends a request about a match to the service that runs it. */
export function sendMatchRequest(name: MessageName, match: MatchInfo): void {
  sendRequest(GameUtil.MatchType2Route(match.matchType), name, {}, matchScope(match));
}

/** Sends a request to the table that a match was given, on the route of the game being played. `inner`: what it wraps, if anything. */
export function sendTableRequest(name: MessageName, match: MatchInfo, fields: Fields = {}, inner = name): void {
  if (isInVain(inner)) return sdkconst.errorSystem.refuseUnsent();
  networkNewMgr.sendNotify(sdkconst.game.GameRoute, { req: typedRequest(name, fields), ...matchScope(match), tableid: match.tableid });
}
