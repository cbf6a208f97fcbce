import { KonType } from '../../src/mahjong/model/def/TableNumbers';
import { messageNameOf } from '../../src/network/def/ApiMsgEnum';
import { autopilot } from '../bots/autopilot';
import { humanDelay } from '../bots/pace';
import { rulesFor } from '../rules/games';
import type { GameRules } from '../rules/GameRules';
import { StoppableClock } from '../clock';
import { Announcer, type TableMessage } from './Announcer';
import { dealHand } from './deal';
import { greeting } from './greeting';
import { Hand } from './Hand';
import type { HandState } from './HandState';
import { Ledger } from './Ledger';
import { secretRandom } from './random';
import { Questions } from './Questions';
import { Seat } from './Seat';
import type { Fields, GameTable, TableOptions } from './GameTable';

/** How long the first hand waits for people whose table scene doesn't open, in ms. */
const ENTER_LIMIT = 15_000;
/** Between two emotes of a seat, and between two times that it is handed to the server, in ms: all others hear of each. */
const SHORTEST_PAUSE = 500;

/** Answers after which a client has forgotten what it was asked. */
const ENDS_REQUEST = new Set(
  ['MJDrawAck', 'MJDiscardAck', 'MJPonAck', 'MJChowAck', 'MJKonAck', 'MJTingAck', 'MJHuAck', 'MJResultAck'].map(name => `pbmj.${name}`),
);

/** The people around a table: who is there, what they may say, and what they hear when they come back. */
export class Table implements GameTable {
  readonly tableId: number;
  /** Made anew for every hand. */
  private rules: GameRules;
  private readonly clock: StoppableClock;
  private readonly announcer: Announcer;
  private readonly questions: Questions;
  private readonly random: () => number;
  private readonly coins: number[];
  private readonly entered = new Set<string>();
  private readonly left = new Set<string>();
  /** When each seat may have the others told of something again, in ms. */
  private readonly quietUntil = new Map<string, number>();
  private handCount = 0;
  private dealer: number;
  private hand?: Hand;
  private cancelStart: () => void;
  playing = false;

  constructor(private readonly options: TableOptions) {
    this.rules = rulesFor(options.gameType, options.rules);
    this.tableId = options.tableId;
    this.random = options.random ?? secretRandom;
    this.coins = options.players.map(player => player.coins);
    this.dealer = options.deal?.dealer ?? Math.floor(this.random() * options.players.length);
    this.clock = new StoppableClock(options.clock);
    this.announcer = new Announcer(options.players, options.send, moment => this.clock.outside(moment));
    const delay = options.botDelay ?? (() => humanDelay(this.random));
    this.questions = new Questions(
      this.clock,
      delay,
      seat => !this.standsInForAbsent && this.setTrust(seat, true),
      (seat, oldId, id) => this.announcer.repeat(seat, oldId, id),
    );
    for (const uid of options.present ?? []) this.announcer.setListening(this.indexOf(uid), true);
    this.cancelStart = options.clock.after(options.players.every(player => player.bot) ? 0 : ENTER_LIMIT, () => this.nextHand());
  }

  isOut(uid: string): boolean {
    return this.hand?.state.seats[this.indexOf(uid)]?.inPlay === false;
  }

  enter(uid: string): void {
    const index = this.indexOf(uid);
    if (index < 0 || this.left.has(uid)) return;
    this.announcer.setListening(index, true);
    this.greet(index);
    if (this.handCount > 0) this.retell(index);
    if (this.playing) this.questions.welcomeBack(this.hand!.state.seats[index]!);
    if (this.standsInForAbsent) this.handOver(index, false);
    this.entered.add(uid);
    if (this.handCount === 0 && this.options.players.every(player => player.bot || this.entered.has(player.uid))) this.nextHand();
  }

  connectionLost(uid: string): void {
    const index = this.indexOf(uid);
    if (index < 0) return;
    this.stopListening(index);
    if (this.standsInForAbsent) this.standInFor(index);
  }

  leave(uid: string): void {
    const index = this.indexOf(uid);
    if (index < 0 || this.left.has(uid)) return;
    this.left.add(uid);
    if (this.hand) this.hand.state.seats[index]!.left = true;
    this.stopListening(index);
    this.handOver(index, true);
  }

  onMessage(uid: string, name: string, fields: Fields): void {
    const index = this.indexOf(uid);
    if (index < 0 || this.left.has(uid)) return;
    if (name === 'cproto.EmoteSendReq') this.passOnEmote(index, fields);
    if (name !== 'cproto.TableMsgReq' || !this.playing) return;
    const inner = readInner(fields.msg);
    if (!inner) return;
    if (inner.name !== 'pbbase.TrustReq') this.questions.receive(this.hand!.state.seats[index]!, inner.name, inner.fields);
    else if (inner.fields.seat === index && inner.fields.trust === false) this.handOver(index, false);
    else if (inner.fields.seat === index && inner.fields.trust === true && this.mayTell('trust', index)) this.handOver(index, true);
  }

  stopClocks(): void {
    this.clock.stop();
  }

  startClocks(): void {
    this.clock.goOn();
  }

  nextHand(): void {
    if (this.playing) return;
    this.cancelStart();
    if (this.hand) {
      this.dealer = this.rules.nextDealer(this.hand.state);
      this.rules = rulesFor(this.options.gameType, this.options.rules);
    }
    this.playing = true;
    this.handCount++;
    this.announcer.startHand();
    this.tellEverybody('cproto.GameBeginAck', { cur_game_count: this.handCount });
    this.hand = this.newHand();
    this.hand.begin();
    if (!this.standsInForAbsent) return;
    for (const seat of this.hand.state.seats) if (!seat.player.bot && !this.announcer.isListening(seat)) this.handOver(seat.index, true);
  }

  close(): void {
    this.cancelStart();
    this.questions.drop();
    this.playing = false;
    for (const index of this.options.players.keys()) this.announcer.setListening(index, false);
  }

  private newHand(): Hand {
    const { players, deal: script, onCoins, mayOwe = false } = this.options;
    this.payTax();
    const seats = players.map((player, index) => new Seat(index, player, this.coins[index]!));
    for (const seat of seats) seat.trusted = seat.left = this.left.has(seat.player.uid);
    const firstScript = this.handCount === 1 ? script : undefined;
    const course = firstScript ?? { wallCount: script?.wallCount };
    const state = dealHand(this.rules, seats, seats[this.dealer]!, this.options.scoreBase, this.random, course);
    return new Hand(state, {
      rules: this.rules,
      questions: this.questions,
      announcer: this.announcer,
      ledger: new Ledger(state, this.announcer, onCoins, mayOwe),
      random: this.random,
      // where the server steps in at once, the player may be back in a second
      brainOf: seat => (seat.player.bot ? this.rules.bot : autopilot(this.rules, !this.standsInForAbsent)),
      swapType: firstScript?.swapType,
      onEnd: () => this.endHand(state),
    });
  }

  private payTax(): void {
    for (const [index, player] of this.options.players.entries()) {
      const tax = Math.min(this.options.tax ?? 0, this.coins[index]!);
      if (tax <= 0) continue;
      this.coins[index]! -= tax;
      this.options.onCoins(player.uid, -tax, 'tax');
    }
  }

  private endHand({ seats }: HandState): void {
    this.questions.drop();
    this.playing = false;
    for (const seat of seats) this.coins[seat.index] = seat.coins;
    this.tellEverybody('cproto.GameOverAck', { cur_game_count: this.handCount, ready: seats.map(() => false) });
    this.options.onFinished({
      tableId: this.tableId,
      hand: this.handCount,
      drawn: seats.every(seat => seat.wins === 0),
      seats: seats.map(seat => ({
        uid: seat.player.uid,
        seat: seat.index,
        coins: seat.coins,
        change: seat.change,
        wins: seat.wins,
        selfDrawn: seat.selfDrawn,
        dealtIn: seat.dealtIn,
        pengs: seat.melds.filter(({ type, kon }) => type === 'peng' || kon === KonType.BU || kon === KonType.AFTER_BU).length,
        kongs: seat.melds.filter(meld => meld.type === 'kong').length,
        bankrupt: seat.bankrupt,
      })),
    });
  }

  private greet(index: number): void {
    const { players, room, scoreBase } = this.options;
    const property = this.rules.property(scoreBase);
    const table = { tableid: this.tableId, cur_game_count: this.handCount, player_count: players.length, property, ...room };
    for (const { name, fields } of greeting(table, players)) this.announcer.sendPlain(index, name, fields);
  }

  /** The hand so far, as one block that the client takes at once. */
  private retell(index: number): void {
    this.announcer.sendPlain(index, 'cproto.HisBeginAck', {});
    this.announcer.replay(index, [...this.announcer.history(index), ...this.closedRequest(index)]);
    this.announcer.sendPlain(index, 'cproto.HisEndAck', {});
  }

  /** An offer the seat has answered already still stands in its history: an empty one takes it back. */
  private closedRequest(index: number): TableMessage[] {
    const endsRequest = (name: string) => ENDS_REQUEST.has(name) || this.rules.endsRequest.includes(name);
    const last = this.announcer.history(index).findLast(({ name }) => name === 'pbmj.MJRequestAck' || endsRequest(name));
    const seat = this.hand!.state.seats[index]!;
    if (last?.name !== 'pbmj.MJRequestAck' || this.questions.openId(seat) === last.fields.requestid) return [];
    return [{ name: last.name, fields: { ...last.fields, request_type: 0, requestid: 0, hu_multi: -1 } }];
  }

  private stopListening(index: number): void {
    this.announcer.setListening(index, false);
    if (this.playing) this.questions.excuse(this.hand!.state.seats[index]!);
  }

  private get standsInForAbsent(): boolean {
    return this.options.standsInFor === 'away';
  }

  /** The player has gone. All are told who plays for him, so somebody who comes and goes all the time has to stay away for a moment first. */
  private standInFor(index: number): void {
    if (this.mayTell('trust', index)) return this.handOver(index, true);
    this.options.clock.after(SHORTEST_PAUSE, () => {
      const seat = this.hand?.state.seats[index];
      if (this.playing && seat && !seat.trusted && !this.announcer.isListening(seat)) this.standInFor(index);
    });
  }

  private handOver(index: number, trust: boolean): void {
    const seat = this.hand?.state.seats[index];
    if (!seat || !this.playing || seat.trusted === trust) return;
    this.setTrust(seat, trust);
    this.questions.trustChanged(seat);
  }

  private setTrust(seat: Seat, trust: boolean): void {
    seat.trusted = trust;
    seat.missedTurns = 0;
    this.announcer.tellStanding(this.hand!.state.seats, 'pbbase.TrustAck', { seat: seat.index, trust });
  }

  private passOnEmote(from_seat: number, { emote_id, to_seat }: Fields): void {
    if (!Number.isInteger(emote_id) || !Number.isInteger(to_seat)) return;
    if ((to_seat as number) < -1 || (to_seat as number) >= this.options.players.length) return;
    if (this.mayTell('emote', from_seat)) this.tellEverybody('cproto.EmoteAck', { emote_id, from_seat, to_seat });
  }

  /** Nobody floods the others' lines through the table. */
  private mayTell(what: 'emote' | 'trust', seat: number): boolean {
    const now = this.options.clock.now();
    const key = `${what} ${seat}`;
    if (now < (this.quietUntil.get(key) ?? 0)) return false;
    this.quietUntil.set(key, now + SHORTEST_PAUSE);
    return true;
  }

  private tellEverybody(name: string, fields: Fields): void {
    for (const index of this.options.players.keys()) this.announcer.sendPlain(index, name, fields);
  }

  private indexOf(uid: string): number {
    return this.options.players.findIndex(player => player.uid === uid && !player.bot);
  }
}

/** The table request that a message carries as Base64 text; nothing when it can't be read. */
function readInner(msg: unknown): { name: string; fields: Fields } | undefined {
  if (typeof msg !== 'string') return undefined;
  try {
    const { '@type': type, ...fields } = JSON.parse(Buffer.from(msg, 'base64').toString('utf8')).req;
    return { name: messageNameOf(type), fields };
  } catch {
    return undefined;
  }
}
