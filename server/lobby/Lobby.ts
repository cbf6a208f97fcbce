import type { Sent } from '../answers';
import { EnumItem } from '../../src/services/def/ItemDef';
import type { Activities } from '../activity/Activities';
import type { Notice } from '../activity/notices';
import type { Log } from '../log';
import type { Tournaments } from '../matches/Tournaments';
import type { Shop } from '../shop/Shop';
import type { Connection, Fields } from '../transport/Connection';
import type { Faults } from '../transport/Faults';
import type { Accounts } from './Accounts';
import type { Player } from './Player';
import type { CoinTables } from './CoinTables';
import type { FriendRooms } from './FriendRooms';
import { RELIEF } from './matches';

/** Who is online, and what he owns and hears. */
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

  /** Seats the player on this connection; an older connection of the same player is told and closed. */
  admit(connection: Connection, player: Player): void {
    if (connection.uid && connection.uid !== player.uid) this.release(connection);
    const older = this.online.get(player.uid);
    if (older && older !== connection) {
      // mostly a line that has died unnoticed: no table waits for what it has shown there
      this.release(older);
      older.kick('您的账号已经在别处登录');
    }
    connection.uid = player.uid;
    this.online.set(player.uid, connection);
  }

  /** What follows the answer to a sign-in: the player's record, and the table he still sits at. */
  greet(player: Player): void {
    const { uid, nickname, avatar, items, equipped } = player;
    this.send(uid, 'cproto.PlayerInfoAck', { uid, nickname, avatar, items, equipped });
    this.shop.tellArrived(player);
    if (this.tables.resume(player) || this.rooms.resume(uid)) this.tournaments.callLater(uid);
    else this.tournaments.resume(player);
  }

  disconnected(connection: Connection): void {
    if (connection.uid && this.online.get(connection.uid) === connection) this.release(connection);
  }

  send<N extends string>(uid: string, name: N, fields: Sent<N>, beside: Fields = {}): void {
    this.online.get(uid)?.send(name, fields, beside);
  }

  isOnline(uid: string): boolean {
    return this.online.has(uid);
  }

  isFree(uid: string): boolean {
    const { tables, rooms, tournaments } = this;
    return this.isOnline(uid) && !tables.isSeated(uid) && !rooms.isPresent(uid) && !tournaments.isPresent(uid);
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
    this.accounts.changed(player);
    this.saveFor([player.uid]);
  }

  /** Saves all that has changed. These players hear nothing more until it is on disk. */
  saveFor(uids: readonly string[]): void {
    const saved = this.accounts.save().catch(error => this.log('accounts', `not saved: ${error.message}`));
    for (const uid of uids) this.online.get(uid)?.holdUntil(saved);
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
}
