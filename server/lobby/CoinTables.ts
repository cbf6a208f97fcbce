import { MatchTypeString } from '../../src/services/def/GameDef';
import { EnumItem } from '../../src/services/def/ItemDef';
import type { Activities } from '../activity/Activities';
import type { Send } from '../answers';
import type { Clock } from '../clock';
import type { Log } from '../log';
import { handBonus, WHEEL_PRIZES } from '../matches/bonuses';
import { prizeOf } from '../matches/plans';
import { giveBackStake, settleStake, stake, undoOpenHand } from '../matches/stakes';
import type { GameTable, ScriptedDeal, TablePlayer, TableResult } from '../table/GameTable';
import { createTable } from '../table/ContainedTable';
import type { ClientRequest, Fields } from '../transport/Connection';
import type { Player } from './Player';
import { dealOpponents } from './opponents';
import { coinsToStay, type MatchConfig, RELIEF, startAnswer } from './matches';
import { Refusal, RefusalCode } from './Refusal';

/** What the tables need of the lobby. */
export interface TableLobby {
  readonly log: Log;
  isOnline(uid: string): boolean;
  send: Send;
  addCoins(player: Player, delta: number): number;
  /** He hears nothing more until all that has changed is on disk. */
  save(player: Player): void;
  relieve(player: Player): void;
  readonly activities: Pick<Activities, 'handPlayed' | 'wentBroke' | 'give'>;
}

/** What everybody begins a wheel match with; only the fee and the prizes are coins. */
const WHEEL_POINTS = 10_000;
/**
 * How long a player who walks out of a wheel match waits for another one, in ms. The server plays his hand to its end at once, so a script
 * that only signs up and leaves would win prizes by the second, its fees paid by the hall's relief.
 */
const WHEEL_PAUSE = 60_000;
/** Honour experience for a hand in a coin room, and for each win in it. */
const HAND_EXP = 20;
const WIN_EXP = 10;
/** How long a player who lost his line is led back to the result of his hand, in ms. Later he hears in the hall what it has cost him. */
const RESULT_KEPT = 120_000;

export interface CoinTableOptions {
  clock: Clock;
  /** Numbers from 0 up to 1; a seeded source makes walls and opponents repeat. */
  random: () => number;
  /** How long an opponent thinks, in ms; a person's pace when left out. */
  botDelay?: () => number;
  /** A fixed course instead of shuffled walls, by the player's seat. */
  deal?: (seat: number) => ScriptedDeal;
  /** Games that this server can deal. */
  games: ReadonlySet<string>;
  nextTableId(): number;
  /** Whether a table with that number has ever been opened. */
  hasOpened(tableId: number): boolean;
}

/** A player's place at a coin table. It lasts until he has heard the result and gone on, or the table has been played out without him. */
interface Sitting {
  match: MatchConfig;
  table: GameTable;
  /** Nobody watches any more: the server plays the hand to its end without pauses. */
  left: boolean;
  /** The player left while the hand could still cost him coins: it counts for nothing else. */
  walkedOut?: boolean;
  /** Coins won and lost since the player left the table or lost his line. */
  changeSinceAway: number;
  /** Once the hand is over: what tells its player so at the table, and what does in the hall if he comes back too late for that. */
  result?: { tell(): void; tellLate(): void };
  /** He has signed in anew and is on his way back: the hall that his client opens first doesn't take him off the table. */
  returning?: boolean;
  /** Takes the next seat as soon as the player's coins are free of this table. */
  takeNext?: () => void;
}

/** Seats players of coin rooms and wheel matches with three opponents each, from the start answer to what follows the hand. */
export class CoinTables {
  private readonly sittings = new Map<string, Sitting>();
  /** Players who have just walked out of a wheel match. */
  private readonly resting = new Set<string>();
  private lobby!: TableLobby;

  constructor(private readonly options: CoinTableOptions) {}

  attach(lobby: TableLobby): void {
    this.lobby = lobby;
  }

  /** Whether a game can be played here. */
  deals(game: string): boolean {
    return this.options.games.has(game);
  }

  playersIn(match: MatchConfig): number {
    let count = 0;
    for (const sitting of this.sittings.values()) if (sitting.match === match && !sitting.result) count++;
    return count;
  }

  checkSignUp(player: Player, match: MatchConfig): void {
    this.checkOpen(match);
    if (match.type === MatchTypeString.wheel && this.resting.has(player.uid))
      throw new Refusal(RefusalCode.notOpen, `您刚刚离开一场${match.name}，请过一分钟再报名`);
    const coins = player.items[EnumItem.COIN] ?? 0;
    const needed = Math.max(match.minCoins, match.fee);
    if (coins < needed)
      throw new Refusal(RefusalCode.tooPoor, `金币不足${needed}，无法进入${match.name}`, '可以去商城补充金币，或者先玩适合您的场次');
    if (match.maxCoins > 0 && coins > match.maxCoins)
      throw new Refusal(RefusalCode.tooRich, `您的金币超过${match.name}上限，请前往更高场次`);
  }

  /** The player has been playing in this room and may go on there with more coins than a newcomer. */
  isAt(uid: string, match: MatchConfig): boolean {
    const sitting = this.sittings.get(uid);
    return sitting?.match === match && !sitting.left;
  }

  checkContinue(player: Player, match: MatchConfig, confirmed: boolean): void {
    this.checkOpen(match);
    const coins = player.items[EnumItem.COIN] ?? 0;
    const needed = coinsToStay(match);
    if (coins < needed) throw new Refusal(RefusalCode.cannotContinue, `金币不足${needed}，无法继续${match.name}`);
    if (match.maxCoins > 0 && coins > match.maxCoins && !confirmed)
      throw new Refusal(RefusalCode.confirmContinue, `您的金币已超过${match.name}上限，仍要继续吗？`);
  }

  /** Who is still on the way to his table isn't free either: his client would lead him nowhere else. */
  checkFree(uid: string): void {
    const sitting = this.sittings.get(uid);
    if (sitting && !sitting.result && !sitting.left) throw new Refusal(RefusalCode.notOpen, '您还有一局没有打完，打完再来吧');
  }

  /**
   * Gives the player a new table, or leads him back to the one where his hand is still being played.
   * Where he has to wait for a hand he left, which may still cost him coins, `check` throws if he may no longer sit down.
   */
  seat(player: Player, match: MatchConfig, check: () => void): void {
    const sitting = this.sittings.get(player.uid);
    if (sitting?.table.playing && !sitting.left && !this.isThrough(player.uid)) return this.sendStart(player, sitting);
    this.leave(player);
    const stillPlayed = this.sittings.get(player.uid);
    if (!stillPlayed) return this.open(player, match);
    stillPlayed.takeNext = () => {
      check();
      this.open(player, match);
    };
  }

  isSeated(uid: string): boolean {
    return this.sittings.get(uid)?.left === false;
  }

  /** A hand is being played that can still cost the player coins. */
  holdsCoinsOf(uid: string): boolean {
    const sitting = this.sittings.get(uid);
    return sitting !== undefined && sitting.table.playing && !this.isThrough(uid);
  }

  /** The hand may still run, but the player has no part in it any more. */
  private isThrough(uid: string): boolean {
    const sitting = this.sittings.get(uid);
    return sitting?.table.isOut(uid) ?? false;
  }

  /** After a sign-in: leads the player to the hand that still runs or to its result, if there is one. */
  resume(player: Player): boolean {
    const sitting = this.sittings.get(player.uid);
    if (!sitting || sitting.left) return false;
    sitting.returning = true;
    this.sendStart(player, sitting);
    return true;
  }

  leave(player: Player): void {
    const sitting = this.sittings.get(player.uid);
    if (!sitting) return;
    this.getUp(player.uid, sitting);
    sitting.takeNext = undefined;
    if (sitting.table.playing) {
      sitting.table.leave(player.uid);
      return this.settleHand(player);
    }
    sitting.table.close();
    this.finish(player.uid, sitting);
  }

  /** The player is back in the hall, so that he has seen the result of his hand, or doesn't wait for it. */
  goneToHall(player: Player): void {
    const { uid, missed } = player;
    if (missed) {
      delete player.missed;
      this.lobby.save(player);
      this.lobby.send(uid, missed.name, missed.fields);
    }
    const sitting = this.sittings.get(uid);
    if (!sitting || sitting.returning) return;
    if (sitting.result) this.sittings.delete(uid);
    else if (this.isThrough(uid)) {
      this.getUp(uid, sitting);
      sitting.table.leave(uid);
    }
  }

  private getUp(uid: string, sitting: Sitting): void {
    if (sitting.left) return;
    sitting.left = true;
    sitting.changeSinceAway = 0;
    sitting.walkedOut = this.holdsCoinsOf(uid);
    if (!sitting.walkedOut || sitting.match.type !== MatchTypeString.wheel) return;
    this.resting.add(uid);
    this.options.clock.after(WHEEL_PAUSE, () => this.resting.delete(uid));
  }

  connectionLost(uid: string): void {
    const sitting = this.sittings.get(uid);
    if (!sitting) return;
    sitting.takeNext = undefined;
    if (!sitting.left) sitting.changeSinceAway = 0;
    if (sitting.result) this.keepResult(uid, sitting);
    else sitting.table.connectionLost(uid);
  }

  /** Requests that come on a game's own route. */
  handle(player: Player, request: ClientRequest): void {
    const sitting = this.sittings.get(player.uid);
    if (!sitting || sitting.left || sitting.table.tableId !== request.tableid) {
      // A scene of a table that is gone closes when it hears that its own player has left.
      if (request.name === 'cproto.EnterGameReq') {
        // he has left his hand for a match that has ended meanwhile
        if (sitting && sitting.match.id !== request.matchid) this.leave(player);
        return this.lobby.send(player.uid, 'cproto.GameExitAck', { uid: player.uid });
      }
      // A slow device still tells of the hand's last effects when the table is gone: that is no news for the player.
      if (this.options.hasOpened(request.tableid ?? 0)) return;
      throw new Refusal(RefusalCode.notAtTable, '牌局已结束');
    }
    if (request.name !== 'cproto.EnterGameReq') return sitting.table.onMessage(player.uid, request.name, request.fields);
    sitting.returning = false;
    sitting.table.enter(player.uid);
    sitting.result?.tell();
  }

  close(): void {
    for (const { table } of this.sittings.values()) table.close();
    this.sittings.clear();
  }

  private open(player: Player, match: MatchConfig): void {
    const { clock, random, botDelay, deal, nextTableId } = this.options;
    const self: TablePlayer = {
      uid: player.uid,
      nickname: player.nickname,
      avatar: player.avatar,
      coins: player.items[EnumItem.COIN] ?? 0,
      items: player.items,
      equipped: player.equipped,
    };
    const forPoints = match.type === MatchTypeString.wheel;
    const players = [...dealOpponents(match, random), self];
    if (forPoints) for (const each of players) each.coins = WHEEL_POINTS + match.fee;
    // The player sits anywhere: the seat decides the dealer and the order, not the place on his screen.
    players.push(...players.splice(0, Math.floor(random() * players.length)));
    const sitting: Sitting = { match, left: false, changeSinceAway: 0, table: undefined! };
    sitting.table = createTable({
      gameType: match.game,
      matchId: match.id,
      serverId: match.serverId,
      tableId: nextTableId(),
      scoreBase: match.scoreBase,
      tax: match.tax + match.fee,
      mayOwe: forPoints,
      room: { fdproperty: { relief: RELIEF.coins, relief_below: RELIEF.below } },
      players,
      clock,
      random,
      deal: deal?.(players.indexOf(self)),
      botDelay: () => (sitting.left ? 0 : (botDelay?.() ?? 700 + random() * 1300)),
      send: (uid, name, fields) => this.lobby.send(uid, name, fields),
      onCoins: (uid, delta, reason) => {
        if (uid !== player.uid || (forPoints && reason !== 'tax')) return;
        if (forPoints) stake(player, match.id, -delta);
        const before = player.items[EnumItem.COIN] ?? 0;
        const change = this.lobby.addCoins(player, delta) - before;
        sitting.changeSinceAway += delta;
        if (forPoints) return;
        player.openHand = (player.openHand ?? 0) + change;
        if (!this.isThrough(uid)) return;
        this.settleHand(player);
        // he may buy more before the others have finished
        if (player.items[EnumItem.COIN] === 0) this.lobby.activities.wentBroke(player);
      },
      onFinished: result => {
        delete player.openHand;
        const { wins, bankrupt } = result.seats.find(({ uid }) => uid === player.uid)!;
        const won = wins > 0;
        const isBroke = bankrupt || (player.items[EnumItem.COIN] ?? 0) < RELIEF.below;
        if (!sitting.walkedOut) this.lobby.activities.handPlayed(player, { won, isBroke });
        this.handOver(player, sitting, result);
      },
      onFault: error => {
        this.lobby.log('table', `closed after a fault: ${error.stack}`);
        giveBackStake(player, match.id);
        undoOpenHand(player);
        this.lobby.activities.give(player, {});
        this.lobby.send(player.uid, 'cproto.GameExitAck', { uid: player.uid });
        this.finish(player.uid, sitting);
      },
    });
    this.sittings.set(player.uid, sitting);
    this.sendStart(player, sitting);
  }

  private sendStart(player: Player, { match, table }: Sitting): void {
    const { scoreBase, tax, fee } = match;
    this.lobby.send(player.uid, 'cproto.StartClientAck', startAnswer(match, table.tableId, scoreBase, tax + fee));
  }

  private handOver(player: Player, sitting: Sitting, result: TableResult): void {
    const { match } = sitting;
    sitting.table.close();
    if (match.type === MatchTypeString.wheel) return this.endWheel(player, sitting, result);
    if (sitting.left) {
      if (!sitting.walkedOut) this.rewardHand(player, match, result);
      this.tellItems(player);
      this.tellChange(player, sitting);
      this.lobby.relieve(player);
      return this.finish(player.uid, sitting);
    }
    const bonus = this.rewardHand(player, match, result);
    this.showResult(player.uid, sitting, {
      tell: () => {
        this.lobby.send(player.uid, 'cproto.BonusRewardAck', bonus);
        this.lobby.send(player.uid, 'cproto.RestAck', {}, { matchid: match.id, serverid: match.serverId });
      },
      tellLate: () => this.tellChange(player, sitting),
    });
  }

  /** The table stays as it is until its player has seen the result. Who is on his way back to it hears that when he is there. */
  private showResult(uid: string, sitting: Sitting, result: NonNullable<Sitting['result']>): void {
    sitting.result = result;
    if (!this.lobby.isOnline(uid)) this.keepResult(uid, sitting);
    else if (!sitting.returning) result.tell();
  }

  private tellChange(player: Player, { match, changeSinceAway: change }: Sitting): void {
    if (change !== 0) this.tellInHall(player, 'cproto.LeftHandAck', { name: match.name, change });
  }

  /** Something about a hand that went on without its player. If he isn't there, he hears it when he comes back to the hall. */
  private tellInHall(player: Player, name: string, fields: Fields): void {
    if (this.lobby.isOnline(player.uid)) return this.lobby.send(player.uid, name, fields);
    player.missed = { name, fields };
    this.lobby.save(player);
  }

  /** A hand played to its end counts towards the room's bonus and the player's honour. */
  private rewardHand(player: Player, match: MatchConfig, { seats }: TableResult): ReturnType<typeof handBonus> {
    const hands = (player.handsPlayed?.[match.id] ?? 0) + 1;
    player.handsPlayed = { ...player.handsPlayed, [match.id]: hands };
    const bonus = handBonus(match, hands);
    const { wins } = seats.find(({ uid }) => uid === player.uid)!;
    this.lobby.activities.give(player, { ...bonus.bonus, [EnumItem.EXP]: HAND_EXP + WIN_EXP * wins });
    return bonus;
  }

  /** The place at the table decides the prize; equals share the better one. To play again the player signs up again. */
  private endWheel(player: Player, sitting: Sitting, { seats }: TableResult): void {
    const { activities } = this.lobby;
    const { coins } = seats.find(({ uid }) => uid === player.uid)!;
    const rank = 1 + seats.filter(other => other.coins > coins).length;
    const bonus = prizeOf(WHEEL_PRIZES, rank);
    settleStake(player, sitting.match.id);
    this.lobby.save(player);
    activities.give(player, bonus);
    const tellLate = () => {
      const reason = `${sitting.match.name}，第${rank}名`;
      if (Object.keys(bonus).length > 0) this.tellInHall(player, 'cproto.GiftArriveAck', { reason, items: bonus });
    };
    if (sitting.left) {
      tellLate();
      return this.finish(player.uid, sitting);
    }
    const tell = () => this.lobby.send(player.uid, 'cproto.BonusRewardAck', { cond: rank, bonus_type: 'rank', bonus });
    this.showResult(player.uid, sitting, { tell, tellLate });
  }

  /** What the hand has brought the player so far is final, even if the server ends before it does. */
  private settleHand(player: Player): void {
    delete player.openHand;
    this.tellItems(player);
  }

  /** At a table only the scores tell of coins won and lost; whoever gets up has to know what he has left. */
  private tellItems(player: Player): void {
    this.lobby.save(player);
    this.lobby.send(player.uid, 'cproto.ItemsAck', { items: player.items });
  }

  private keepResult(uid: string, sitting: Sitting): void {
    this.options.clock.after(RESULT_KEPT, () => {
      if (this.sittings.get(uid) !== sitting || this.lobby.isOnline(uid)) return;
      this.sittings.delete(uid);
      sitting.result?.tellLate();
    });
  }

  private finish(uid: string, sitting: Sitting): void {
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
    if (!this.deals(match.game)) throw new Refusal(RefusalCode.notOpen, '该玩法暂未开放，先试试红中血流吧');
  }
}
