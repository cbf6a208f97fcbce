import { GameTypeString, RouteSuffix } from '../../src/services/def/GameDef';
import { EnumItem } from '../../src/services/def/ItemDef';
import type { Activities } from '../activity/Activities';
import { activityRequests } from '../activity/activityRequests';
import type { Notice } from '../activity/notices';
import type { Log } from '../log';
import type { Tournaments } from '../matches/Tournaments';
import type { Shop } from '../shop/Shop';
import { shopRequests } from '../shop/shopRequests';
import type { ClientRequest, Connection, Fields } from '../transport/Connection';
import type { Faults } from '../transport/Faults';
import { type Accounts, type Player, RELIEF } from './Accounts';
import { accountRequests, signInRequests } from './accountRequests';
import type { CoinTables } from './CoinTables';
import { matchRequests } from './matchRequests';
import type { FriendRooms } from './FriendRooms';
import { playerRequests } from './playerRequests';
import { Refusal, RefusalCode } from './Refusal';
import { roomRequests } from './roomRequests';
import { storeRequests } from './storeRequests';

/** One request on its way through the lobby. */
export interface Call {
  lobby: Lobby;
  connection: Connection;
  request: ClientRequest;
  fields: Fields;
  /** Answers this request; the fields in `beside` stand next to the answer, not inside it. */
  answer(name: string, fields?: Fields, beside?: Fields): void;
}

export type PlayerCall = Call & { player: Player };
/** A request with the service that takes it; "*" for those that every match kind takes on its own route. */
interface Handler<C> {
  service: string;
  handle(call: C): void | Promise<void>;
}
export type Handlers<C> = Record<string, Handler<C>>;

const beforeSignIn: Handlers<Call> = { ...signInRequests, ...storeRequests };
const afterSignIn: Handlers<PlayerCall> = {
  ...accountRequests,
  ...playerRequests,
  ...activityRequests,
  ...shopRequests,
  ...matchRequests,
  ...roomRequests,
};
const gameRoutes = new Set(Object.values(GameTypeString).map(game => game + RouteSuffix));

/** Who is online, and what each request of theirs leads to. */
export class Lobby {
  private readonly online = new Map<string, Connection>();

  constructor(
    readonly accounts: Accounts,
    readonly tables: CoinTables,
    readonly rooms: FriendRooms,
    readonly tournaments: Tournaments,
    readonly activities: Activities,
    readonly shop: Shop,
    readonly notices: Notice[],
    readonly faults: Faults,
    readonly log: Log,
  ) {}

  get onlineCount(): number {
    return this.online.size;
  }

  async handle(connection: Connection, request: ClientRequest): Promise<void> {
    const answer = (name: string, fields: Fields = {}, beside: Fields = {}) => connection.send(name, fields, beside, request.id);
    const call: Call = { lobby: this, connection, request, fields: request.fields, answer };
    try {
      const told = this.faults.refuse.get(request.name);
      if (told) throw new Refusal(told.code, told.message);
      await this.dispatch(call);
    } catch (error) {
      const refusal = error instanceof Refusal ? error : new Refusal(RefusalCode.serverFault, '服务器开小差了，请稍后再试');
      this.log(
        'lobby',
        `${request.name} of ${connection.uid || 'a guest'}: ${error instanceof Refusal ? `${refusal.code} ${refusal.message}` : (error as Error).stack}`,
      );
      answer('cproto.ErrorAck', { code: refusal.code, message: refusal.message, detail: refusal.detail });
    }
  }

  /** Seats the player on this connection; an older connection of the same player is told and closed. */
  admit(connection: Connection, player: Player): void {
    if (connection.uid && connection.uid !== player.uid) this.release(connection);
    const older = this.online.get(player.uid);
    connection.uid = player.uid;
    this.online.set(player.uid, connection);
    if (older && older !== connection) older.kick('您的账号已经在别处登录');
  }

  /** What follows the answer to a sign-in: the player's record, and the table he still sits at. */
  greet(player: Player): void {
    const { uid, nickname, avatar, items, equipped } = player;
    this.send(uid, 'cproto.PlayerInfoAck', { uid, nickname, avatar, items, equipped });
    if (!this.tables.resume(player) && !this.rooms.resume(uid)) this.tournaments.resume(player);
  }

  disconnected(connection: Connection): void {
    if (connection.uid && this.online.get(connection.uid) === connection) this.release(connection);
  }

  send(uid: string, name: string, fields: Fields, beside: Fields = {}): void {
    this.online.get(uid)?.send(name, fields, beside);
  }

  isOnline(uid: string): boolean {
    return this.online.has(uid);
  }

  isFree(uid: string): boolean {
    return this.isOnline(uid) && !this.tables.isSeated(uid);
  }

  find(uid: string): Player | undefined {
    return this.accounts.find(uid);
  }

  /** Changes a purse without saving it: whoever tells the player what he has left calls `save` first. Answers what that is. */
  addCoins(player: Player, delta: number): number {
    const coins = Math.max(0, (player.items[EnumItem.COIN] ?? 0) + delta);
    player.items[EnumItem.COIN] = coins;
    this.accounts.changed(player);
    return coins;
  }

  /** Whoever has too few coins for the smallest room gets some, once no hand can take them any more. */
  relieve(player: Player): void {
    const coins = player.items[EnumItem.COIN] ?? 0;
    if (coins >= RELIEF.below || this.tables.holdsCoinsOf(player.uid)) return;
    this.activities.present(player, '金币不够入座了，送您一些接着玩', { [EnumItem.COIN]: RELIEF.coins - coins });
  }

  kick(uid: string, reason: string): void {
    this.online.get(uid)?.kick(reason);
  }

  /** Cuts a player's line as a lost network does. */
  cut(uid: string): void {
    this.online.get(uid)?.cut();
  }

  /** Saves the player, and with him all that has changed before. He hears nothing more until it is on disk. */
  save(player: Player): void {
    const saved = this.accounts.save(player).catch(error => this.log('accounts', `not saved: ${error.message}`));
    this.online.get(player.uid)?.holdUntil(saved);
  }

  /** Resolves once these players and all that has changed before are on disk; rejects when that can't be. */
  saved(...players: Player[]): Promise<void> {
    return this.accounts.save(...players);
  }

  private release(connection: Connection): void {
    this.online.delete(connection.uid);
    this.tables.connectionLost(connection.uid);
    this.rooms.stepAway(connection.uid);
    this.tournaments.stepAway(connection.uid);
    this.activities.signedOut(connection.uid);
  }

  private async dispatch(call: Call): Promise<void> {
    const { name, route } = call.request;
    const open = Object.hasOwn(beforeSignIn, name) ? beforeSignIn[name] : undefined;
    if (open) {
      this.checkService(open.service, route);
      return open.handle(call);
    }
    const player = this.accounts.find(call.connection.uid);
    if (!player) throw new Refusal(RefusalCode.notSignedIn, '请先登入游戏');
    if (gameRoutes.has(route)) return this.atTable(player, call.request);
    const handler = Object.hasOwn(afterSignIn, name) ? afterSignIn[name] : undefined;
    if (!handler) throw new Refusal(RefusalCode.unknownRequest, '该功能暂未开放');
    this.checkService(handler.service, route);
    return handler.handle({ ...call, player });
  }

  /** Whoever enters a table leaves the one he came from. */
  private atTable(player: Player, request: ClientRequest): void {
    const enters = request.name === 'cproto.EnterGameReq';
    if (this.tournaments.handle(player, request)) {
      if (enters) {
        this.tables.leave(player);
        this.rooms.goElsewhere(player.uid);
      }
      return;
    }
    if (enters) this.tournaments.stepAway(player.uid);
    if (!this.rooms.handle(player, request)) this.tables.handle(player, request);
  }

  private checkService(service: string, route: string): void {
    if (service !== '*' && service + RouteSuffix !== route) throw new Refusal(RefusalCode.badRequest, '请求有误', route);
  }
}
