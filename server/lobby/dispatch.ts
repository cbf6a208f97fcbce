import { GAME_TEXTS, gameRoute, RouteSuffix } from '../../src/services/def/GameDef';
import { activityRequests } from '../activity/activityRequests';
import { shopRequests } from '../shop/shopRequests';
import type { ClientRequest, Connection, Fields } from '../transport/Connection';
import { accountRequests, signInRequests } from './accountRequests';
import type { Call, Handler, PlayerCall } from './Call';
import type { Lobby } from './Lobby';
import { matchRequests } from './matchRequests';
import type { Player } from './Player';
import { playerRequests } from './playerRequests';
import { Refusal, RefusalCode } from './Refusal';
import { roomRequests } from './roomRequests';
import { storeRequests } from './storeRequests';

/** A client may ask for any name. */
type Known<C> = Record<string, Handler<C> | undefined>;

const beforeSignIn: Known<Call> = { ...signInRequests, ...storeRequests };
const afterSignIn: Known<PlayerCall> = {
  ...accountRequests,
  ...playerRequests,
  ...activityRequests,
  ...shopRequests,
  ...matchRequests,
  ...roomRequests,
};
const gameRoutes = new Set(GAME_TEXTS.map(game => gameRoute(game)));

/** Does what a client asks for. Whatever goes wrong is answered. */
export async function handleRequest(lobby: Lobby, connection: Connection, request: ClientRequest): Promise<void> {
  const answer = (name: string, fields: Fields = {}, beside: Fields = {}) => connection.send(name, fields, beside, request.id);
  const call: Call = { lobby, connection, request, fields: request.fields, answer };
  try {
    const told = lobby.faults.refuse.get(request.name);
    if (told) throw new Refusal(told.code, told.message);
    await dispatch(call);
  } catch (error) {
    const refusal = error instanceof Refusal ? error : new Refusal(RefusalCode.serverFault, '服务器开小差了，请稍后再试');
    lobby.log(
      'lobby',
      `${request.name} of ${connection.uid || 'a guest'}: ${error instanceof Refusal ? `${refusal.code} ${refusal.message}` : (error as Error).stack}`,
    );
    answer('cproto.ErrorAck', { code: refusal.code, message: refusal.message, detail: refusal.detail });
  }
}

async function dispatch(call: Call): Promise<void> {
  const { name, route } = call.request;
  const open = Object.hasOwn(beforeSignIn, name) ? beforeSignIn[name] : undefined;
  if (open) {
    checkService(open.service, route);
    return open.handle(call);
  }
  const player = call.lobby.accounts.find(call.connection.uid);
  if (!player) throw new Refusal(RefusalCode.notSignedIn, '请先登录游戏');
  if (gameRoutes.has(route)) return atTable(call.lobby, player, call.request);
  const handler = Object.hasOwn(afterSignIn, name) ? afterSignIn[name] : undefined;
  if (!handler) throw new Refusal(RefusalCode.unknownRequest, '该功能暂未开放');
  checkService(handler.service, route);
  return handler.handle({ ...call, player });
}

/** Whoever enters a table leaves the one he came from. */
function atTable({ tables, rooms, tournaments }: Lobby, player: Player, request: ClientRequest): void {
  const enters = request.name === 'cproto.EnterGameReq';
  if (tournaments.handle(player, request)) {
    if (enters) {
      tables.leave(player);
      rooms.goElsewhere(player.uid);
    }
    return;
  }
  if (enters) tournaments.stepAway(player.uid);
  if (!rooms.handle(player, request)) tables.handle(player, request);
  if (enters) tournaments.callAgain(player.uid);
}

function checkService(service: string, route: string): void {
  if (service !== '*' && service + RouteSuffix !== route) throw new Refusal(RefusalCode.badRequest, '请求有误', route);
}
