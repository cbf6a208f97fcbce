import { MahjongDef, tileId, tileSuit } from '../../src/mahjong/model/def/MahjongDef';
import { SwapType } from '../../src/mahjong/model/def/TableNumbers';
import { AnyTypeUrlPrefix, messageNameOf } from '../../src/network/def/ApiMsgEnum';
import type { GameRules } from '../rules/GameRules';
import { rulesFor } from '../rules/games';
import { removeTile } from '../rules/tiles';
import type { Hand } from '../table/Hand';
import type { HandState } from '../table/HandState';
import type { Seat } from '../table/Seat';
import { seededRandom } from '../table/random';
import type { Fields, GameTable, TableOptions, TableResult } from '../table/GameTable';
import { createTable } from '../table/ContainedTable';
import { ManualClock } from './ManualClock';
import { tiles } from './tiles';

export interface Heard {
  name: string;
  fields: Fields;
}

const ASKS = new Set(['pbmj.MJSwapTilesAck', 'pbmj.MJDingQueAck', 'pbmj.MJRequestAck']);
const BEGINS_TURN = new Set(['pbmj.MJDrawAck', 'pbmj.MJChowAck', 'pbmj.MJPonAck']);
const {
  REQUEST_TYPE_GIVEUP: PASS,
  REQUEST_TYPE_CHI: RUN,
  REQUEST_TYPE_PENG: PENG,
  REQUEST_TYPE_GANG: KONG,
  REQUEST_TYPE_WIN: WIN,
  REQUEST_TYPE_DISCARD_TILE: DISCARD,
  REQUEST_TYPE_TING: TING,
  REQUEST_TYPE_CHITING: RUN_WITH_TING,
  REQUEST_TYPE_PENGTING: PENG_WITH_TING,
} = MahjongDef;
const range = (count: number) => Array.from({ length: count }, (_, i) => i);
const uidOf = (seat: number) => `seat${seat}`;

const ofOneSuit = (hand: readonly number[], count: number) =>
  [0, 1, 2]
    .map(suit => hand.filter(id => tileSuit(id) === suit))
    .find(ids => ids.length >= count)!
    .slice(0, count);

/** A table with people whose every word a test decides, and everything they hear. Animations are over at once. */
export class TestTable {
  readonly clock = new ManualClock();
  /** By seat; table messages stand under their own names. */
  readonly heard: Heard[][];
  readonly booked: number[];
  readonly table: GameTable;
  private readonly rules: GameRules;
  private readonly unanswered: { seat: number; offer: Heard }[] = [];
  result?: TableResult;
  /** Off: the people's screens stand still, and the table waits for them. */
  seesAnimations = true;

  constructor({ seats = 4, people = range(seats), ...options }: Partial<TableOptions> & { seats?: number; people?: number[] } = {}) {
    const { gameType = 'mjhzxl' } = options;
    this.rules = rulesFor(gameType, options.rules);
    this.heard = range(seats).map(() => []);
    this.booked = range(seats).map(() => 0);
    const players = range(seats).map(seat => ({
      uid: uidOf(seat),
      nickname: `Seat ${seat}`,
      avatar: '1',
      coins: 100_000,
      bot: !people.includes(seat),
    }));
    this.table = createTable({
      gameType,
      matchId: 201,
      serverId: `island-${gameType}`,
      tableId: 7,
      scoreBase: 100,
      players,
      clock: this.clock,
      random: seededRandom(1),
      botDelay: () => 0,
      send: (uid, name, fields) => this.hear(Number(uid.slice(-1)), name, fields),
      onCoins: (uid, delta) => (this.booked[Number(uid.slice(-1))]! += delta),
      onFault: error => {
        throw error;
      },
      onFinished: result => (this.result = result),
      ...options,
    });
    for (const seat of people) this.table.enter(uidOf(seat));
  }

  /**
   * A person on each seat, past the exchange and the choice of the missing suit where the game has them: each then holds the given
   * tiles, the dealer 14 of them. Seat 0 deals.
   */
  static inPlay(
    hands: string[],
    missing: number[] = [],
    draws = '',
    { wallCount, ...options }: Partial<TableOptions> & { wallCount?: number } = {},
  ): TestTable {
    const { opening, exchanged } = rulesFor(options.gameType ?? 'mjhzxl', options.rules);
    const wanted = hands.map(hand => tiles(hand));
    const received = wanted.map(hand => (opening.includes('exchange') ? ofOneSuit(hand, exchanged) : []));
    const given = received.map((_, seat) => received.at(seat - 1)!);
    const dealt = wanted.map((hand, seat) => {
      const rest = [...hand];
      for (const id of received[seat]!) removeTile(rest, id);
      return [...rest, ...given[seat]!];
    });
    const deal = { dealer: 0, hands: dealt, draws: tiles(draws), wallCount, swapType: SwapType.CLOCKWISE };
    const test = new TestTable({ seats: hands.length, deal, ...options });
    for (const [seat, exchange] of given.entries()) {
      const requestid = test.last(seat, 'pbmj.MJSwapTilesAck')?.requestid;
      if (requestid) test.say(seat, 'pbmj.MJSwapTilesReq', { requestid, tiles: exchange });
    }
    for (const seat of hands.keys()) {
      const requestid = test.last(seat, 'pbmj.MJDingQueAck')?.requestid;
      if (requestid) test.say(seat, 'pbmj.MJDingQueReq', { requestid, color: missing[seat] });
    }
    return test;
  }

  say(seat: number, name: string, fields: Fields): void {
    const msg = Buffer.from(JSON.stringify({ req: { '@type': AnyTypeUrlPrefix + name, ...fields } })).toString('base64');
    this.table.onMessage(uidOf(seat), 'cproto.TableMsgReq', { msg });
  }

  /** The last answer of that name the seat heard. */
  last(seat: number, name: string): Fields | undefined {
    return this.heard[seat]!.findLast(message => message.name === name)?.fields;
  }

  /** Answers the seat's last offer. */
  act(seat: number, request_type: number, tile = -1): void {
    const requestid = this.last(seat, 'pbmj.MJRequestAck')?.requestid;
    this.say(seat, 'pbmj.MJRequestReq', { seat, request_type, requestid, tile });
  }

  discard(seat: number, tile: number): void {
    this.act(seat, MahjongDef.REQUEST_TYPE_DISCARD_TILE, tile);
  }

  /** The hand as the server knows it. */
  get state(): HandState {
    return (this.table as unknown as { table: { hand: Hand } }).table.hand.state;
  }

  /** What the server knows of a seat. */
  seat(seat: number): Seat {
    return this.state.seats[seat]!;
  }

  /** Lets the people play by chance, each with what he is offered, until the hand is over. */
  playOn(random: () => number, beforeEachAnswer?: (seat: number) => void): TableResult {
    while (!this.result) {
      const seat = this.unanswered.shift();
      if (!seat) this.clock.runNext();
      else {
        beforeEachAnswer?.(seat.seat);
        this.answer(seat.seat, seat.offer, random);
      }
    }
    return this.result;
  }

  private answer(index: number, { name, fields }: Heard, random: () => number): void {
    const seat = this.seat(index);
    const { requestid } = fields;
    const { bot, exchanged } = this.rules;
    if (name === 'pbmj.MJSwapTilesAck') return this.say(index, 'pbmj.MJSwapTilesReq', { requestid, tiles: bot.exchange(seat, exchanged) });
    if (name === 'pbmj.MJDingQueAck') return this.say(index, 'pbmj.MJDingQueReq', { requestid, color: bot.missingSuit(seat) });
    const types = [PASS, RUN, PENG, KONG, WIN, DISCARD, TING, RUN_WITH_TING, PENG_WITH_TING].filter(
      type => (Number(fields.request_type) & type) !== 0,
    );
    const request_type = types[Math.floor(random() * types.length)]!;
    const named = this.tilesFor(seat, request_type, types.includes(DISCARD), fields.tings as object);
    this.say(index, 'pbmj.MJRequestReq', { seat: index, request_type, requestid, tile: named[Math.floor(random() * named.length)] });
  }

  /** Tiles that such an answer may name. */
  private tilesFor(seat: Seat, type: number, onTurn: boolean, tings: object): number[] {
    const { rules, state } = this;
    const hasClaimedWithTing = this.heard[seat.index]!.findLast(({ name }) => BEGINS_TURN.has(name))?.fields.ting === true;
    if (type === TING || (type === DISCARD && hasClaimedWithTing)) return Object.keys(rules.callData(state, seat)).map(Number);
    if (onTurn) return type === KONG ? rules.kongs(state, seat) : rules.discards(seat);
    const thrown = this.heard[seat.index]!.findLast(({ name }) => name === 'pbmj.MJDiscardAck' || name === 'pbmj.MJTingAck');
    const tile = Number(thrown?.fields.tile);
    if (type === RUN_WITH_TING) return Object.keys(tings).map(rank => tileId(tileSuit(tile), Number(rank)));
    return type === RUN ? rules.runs!(seat, tile) : [tile];
  }

  leaveAndReturn(seat: number): Heard[] {
    this.table.connectionLost(uidOf(seat));
    const before = this.heard[seat]!.length;
    const unanswered = this.unanswered.length;
    this.table.enter(uidOf(seat));
    this.unanswered.length = unanswered;
    return this.heard[seat]!.slice(before);
  }

  private hear(seat: number, name: string, fields: Fields): void {
    if (name !== 'cproto.TableMsgAck') {
      this.heard[seat]!.push({ name, fields });
      return;
    }
    const { '@type': type, ...inner } = JSON.parse(Buffer.from(String(fields.msg), 'base64').toString()).ack;
    const innerName = messageNameOf(type);
    this.heard[seat]!.push({ name: innerName, fields: inner });
    if (ASKS.has(innerName)) this.unanswered.push({ seat, offer: { name: innerName, fields: inner } });
    if (this.seesAnimations && innerName === 'pbbase.AnimationAck')
      this.say(seat, 'pbbase.AnimationReq', { seat, requestid: inner.requestid });
  }
}
