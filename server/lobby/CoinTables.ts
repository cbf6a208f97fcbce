import { EnumItem } from '../../src/services/def/ItemDef';
import type { Clock } from '../clock';
import type { Log } from '../log';
import { createTable, type GameTable, type TablePlayer } from '../table/TableHost';
import type { ClientRequest, Fields } from '../transport/Connection';
import { type Player, RELIEF } from './Accounts';
import { dealOpponents } from './opponents';
import type { MatchConfig } from './matches';
import { Refusal, RefusalCode } from './Refusal';

/** What the tables need of the lobby. */
export interface TableLobby {
  readonly log: Log;
  isOnline(uid: string): boolean;
  send(uid: string, name: string, fields: Fields, beside?: Fields): void;
  addCoins(player: Player, delta: number): number;
  readonly activities: { handPlayed(player: Player, hand: { won: boolean; isBroke: boolean }): void };
}

export interface CoinTableOptions {
  clock: Clock;
  /** Numbers from 0 up to 1; a seeded source makes walls and opponents repeat. */
  random: () => number;
  /** How long an opponent thinks, in ms; a person's pace when left out. */
  botDelay?: () => number;
  /** Games that this server can deal. */
  games: ReadonlySet<string>;
}

/** A player's place at a coin table. It lasts until he has heard the result and gone on, or the table has been played out without him. */
interface Sitting {
  match: MatchConfig;
  table: GameTable;
  /** Nobody watches any more: the server plays the hand to its end without pauses. */
  left: boolean;
  over: boolean;
  /** The player has lost all his coins in the hand; whatever he gets meanwhile is for the next table. */
  bankrupt: boolean;
  /** Takes the next seat as soon as the player's coins are free of this table. */
  takeNext?: () => void;
}

/** Seats players of the coin rooms with three opponents each, from the start answer to the rest after the hand. */
export class CoinTables {
  private readonly sittings = new Map<string, Sitting>();
  private nextTableId = 100001;
  private lobby!: TableLobby;

  constructor(private readonly options: CoinTableOptions) {}

  attach(lobby: TableLobby): void {
    this.lobby = lobby;
  }

  playersIn(match: MatchConfig): number {
    let count = 0;
    for (const sitting of this.sittings.values()) if (sitting.match === match) count++;
    return count;
  }

  checkSignUp(player: Player, match: MatchConfig): void {
    this.checkOpen(match);
    const coins = player.items[EnumItem.COIN] ?? 0;
    if (coins < match.minCoins) throw new Refusal(RefusalCode.tooPoor, `金币不足${match.minCoins}，无法进入${match.name}`);
    if (match.maxCoins > 0 && coins > match.maxCoins)
      throw new Refusal(RefusalCode.tooRich, `您的金币超过${match.name}上限，请前往更高场次`);
  }

  checkContinue(player: Player, match: MatchConfig, confirmed: boolean): void {
    this.checkOpen(match);
    const coins = player.items[EnumItem.COIN] ?? 0;
    if (coins < match.minCoins) throw new Refusal(RefusalCode.cannotContinue, `金币不足${match.minCoins}，无法继续${match.name}`);
    if (match.maxCoins > 0 && coins > match.maxCoins && !confirmed)
      throw new Refusal(RefusalCode.confirmContinue, `您的金币已超过${match.name}上限，仍要继续吗？`);
  }

  /**
   * Gives the player a new table, or leads him back to the one where his hand is still being played.
   * Where he has to wait for a hand he left, which may still cost him coins, `check` throws if he may no longer sit down.
   */
  seat(player: Player, match: MatchConfig, check: () => void): void {
    const sitting = this.sittings.get(player.uid);
    if (sitting?.table.playing && !sitting.left && !sitting.bankrupt) return this.sendStart(player, sitting);
    this.leave(player);
    const stillPlayed = this.sittings.get(player.uid);
    if (!stillPlayed) return this.open(player, match);
    stillPlayed.takeNext = () => {
      check();
      this.open(player, match);
    };
  }

  /** After a sign-in: the start answer of a hand that still runs. */
  resume(player: Player): void {
    const sitting = this.sittings.get(player.uid);
    if (sitting && !sitting.over && !sitting.left) this.sendStart(player, sitting);
  }

  leave(player: Player): void {
    const sitting = this.sittings.get(player.uid);
    if (!sitting) return;
    sitting.left = true;
    sitting.takeNext = undefined;
    if (sitting.table.playing) return sitting.table.leave(player.uid);
    sitting.table.close();
    this.finish(player.uid, sitting);
  }

  connectionLost(uid: string): void {
    const sitting = this.sittings.get(uid);
    if (!sitting) return;
    sitting.takeNext = undefined;
    if (sitting.over) this.sittings.delete(uid);
    else sitting.table.connectionLost(uid);
  }

  /** Requests that come on a game's own route. */
  handle(player: Player, request: ClientRequest): void {
    const sitting = this.sittings.get(player.uid);
    if (!sitting || sitting.left || sitting.table.tableId !== request.tableid) {
      // A scene of a table that is gone closes when it hears that its own player has left.
      if (request.name === 'cproto.EnterGameReq') return this.lobby.send(player.uid, 'cproto.GameExitAck', { uid: player.uid });
      throw new Refusal(RefusalCode.notAtTable, '牌局已结束');
    }
    if (request.name === 'cproto.EnterGameReq') sitting.table.enter(player.uid);
    else sitting.table.onMessage(player.uid, request.name, request.fields);
  }

  close(): void {
    for (const { table } of this.sittings.values()) table.close();
    this.sittings.clear();
  }

  private open(player: Player, match: MatchConfig): void {
    const { clock, random, botDelay } = this.options;
    const self: TablePlayer = {
      uid: player.uid,
      nickname: player.nickname,
      avatar: player.avatar,
      coins: player.items[EnumItem.COIN] ?? 0,
      items: player.items,
      equipped: player.equipped,
    };
    const players = [...dealOpponents(match, random), self];
    // The player sits anywhere: the seat decides the dealer and the order, not the place on his screen.
    players.push(...players.splice(0, Math.floor(random() * players.length)));
    const sitting: Sitting = { match, left: false, over: false, bankrupt: false, table: undefined! };
    sitting.table = createTable({
      gameType: match.game,
      matchId: match.id,
      serverId: match.serverId,
      tableId: this.nextTableId++,
      scoreBase: match.scoreBase,
      tax: match.tax,
      players,
      clock,
      random,
      botDelay: () => (sitting.left ? 0 : (botDelay?.() ?? 700 + random() * 1300)),
      send: (uid, name, fields) => this.lobby.send(uid, name, fields),
      onCoins: (uid, delta) => {
        if (uid === player.uid) sitting.bankrupt = this.lobby.addCoins(player, delta) === 0;
      },
      onFinished: ({ seats }) => {
        const won = seats.some(seat => seat.uid === player.uid && seat.wins > 0);
        const isBroke = (player.items[EnumItem.COIN] ?? 0) < RELIEF.below;
        // who walks out of a hand has not played it
        if (!sitting.left) this.lobby.activities.handPlayed(player, { won, isBroke });
        this.handOver(player, sitting);
      },
      onFault: error => {
        this.lobby.log('table', `closed after a fault: ${error.stack}`);
        this.lobby.send(player.uid, 'cproto.GameExitAck', { uid: player.uid });
        this.finish(player.uid, sitting);
      },
    });
    this.sittings.set(player.uid, sitting);
    this.sendStart(player, sitting);
  }

  private sendStart(player: Player, { match, table }: Sitting): void {
    this.lobby.send(player.uid, 'cproto.StartClientAck', {
      match_type: match.type,
      game_type: match.game,
      server_id: match.serverId,
      match_id: match.id,
      table_id: table.tableId,
      score_base: String(match.scoreBase),
      tax: String(match.tax),
    });
  }

  private handOver(player: Player, sitting: Sitting): void {
    sitting.table.close();
    this.lobby.send(player.uid, 'cproto.ItemsAck', { items: player.items });
    if (sitting.left || !this.lobby.isOnline(player.uid)) return this.finish(player.uid, sitting);
    sitting.over = true;
    this.lobby.send(player.uid, 'cproto.RestAck', {}, { matchid: sitting.match.id, serverid: sitting.match.serverId });
  }

  private finish(uid: string, sitting: Sitting): void {
    sitting.over = true;
    if (this.sittings.get(uid) === sitting) this.sittings.delete(uid);
    const { takeNext } = sitting;
    sitting.takeNext = undefined;
    try {
      takeNext?.();
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      this.lobby.send(uid, 'cproto.ErrorAck', { code: error.code, message: error.message, detail: error.detail });
    }
  }

  private checkOpen(match: MatchConfig): void {
    if (!this.options.games.has(match.game)) throw new Refusal(RefusalCode.notOpen, '该玩法暂未开放，先试试红中血流吧');
  }
}
