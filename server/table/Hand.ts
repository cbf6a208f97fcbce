import { MahjongDef } from '../../src/mahjong/model/def/MahjongDef';
import { KonType, TableTip } from '../../src/mahjong/model/def/TableNumbers';
import type { Action, Brain, ClaimOptions, TableView, TurnOptions } from '../bots/Brain';
import type { GameRules, WinningTile } from '../rules/GameRules';
import type { CallData, Win } from '../rules/values';
import { countOf, ownOfRun, removeTile } from '../rules/tiles';
import type { Announcer } from './Announcer';
import { endHand } from './ending';
import type { HandState } from './HandState';
import type { Ledger } from './Ledger';
import { OPENING_STEPS } from './opening';
import type { Questions } from './Questions';
import { NO_TILE, type Seat } from './Seat';
import type { Fields } from './GameTable';
import { type DeclaringClaims, declaringClaims, declaringDiscards, declaringTypes, mayWin } from './ting';
import { settleWins } from './wins';

const { REQUEST_TYPE_GIVEUP: PASS, REQUEST_TYPE_CHI: RUN, REQUEST_TYPE_PENG: PENG, REQUEST_TYPE_GANG: KONG } = MahjongDef;
const { REQUEST_TYPE_WIN: WIN, REQUEST_TYPE_DISCARD_TILE: DISCARD, REQUEST_TYPE_TING: TING } = MahjongDef;
const { REQUEST_TYPE_CHITING: RUN_WITH_TING, REQUEST_TYPE_PENGTING: PENG_WITH_TING } = MahjongDef;

/** How long the server waits until everybody has seen an animation, in seconds. */
const ANIMATION_SECONDS = 8;
/** `draw_type` of a tile that replaces those of a kong. */
const AFTER_KONG = 1;

/** What a hand needs from its table. */
export interface HandTools {
  rules: GameRules;
  questions: Questions;
  announcer: Announcer;
  ledger: Ledger;
  random(): number;
  brainOf(seat: Seat): Brain;
  /** Fixed way of the exchange, by chance when left out. */
  swapType?: number;
  onEnd(): void;
}

/** The course of one hand, from the deal to the result. Each step asks its question and goes on with the answers. */
export class Hand {
  constructor(
    readonly state: HandState,
    readonly tools: HandTools,
  ) {}

  /** The tiles have been dealt. */
  begin(): void {
    const { seats, dealer, scoreBase, wall } = this.state;
    this.tools.announcer.tellAll(seats, 'pbmj.MJGameStartAck', {
      banker: dealer.index,
      tile_count: wall.length + seats.reduce((sum, seat) => sum + seat.standing.length, 0),
      scores: seats.map(seat => seat.coins),
      property: this.tools.rules.property(scoreBase),
    });
    for (const seat of seats) {
      this.tools.announcer.tell(seat, 'pbmj.MJOpenDoorAck', { seat: seat.index, tiles: [...seat.standing], call_data: {} });
    }
    const steps = this.tools.rules.opening.map(step => OPENING_STEPS[step]);
    const next = () => {
      const step = steps.shift();
      if (step) step(this, next);
      else this.firstTurn();
    };
    this.whenShown(next);
  }

  /** Goes on as soon as every person at the table has seen what was announced so far. */
  whenShown(next: () => void, seconds = ANIMATION_SECONDS, awaitsReturn = false): void {
    this.tools.questions.ask<true>({
      request: 'pbbase.AnimationReq',
      seats: this.state.seats.filter(seat => this.tools.announcer.isListening(seat)),
      seconds,
      about: 'animation',
      awaitsReturn,
      ask: (seat, requestid) => this.tools.announcer.tellOnce(seat, 'pbbase.AnimationAck', { requestid }),
      read: () => true,
      decide: () => true,
      done: next,
    });
  }

  /** The seats after this one go on, or the hand ends. */
  nextAfter(seat: Seat): void {
    const next = this.state.othersAfter(seat)[0];
    if (!next || this.state.playing.length < 2) endHand(this);
    else this.draw(next, 0);
  }

  private firstTurn(): void {
    const { seats, dealer } = this.state;
    for (const seat of seats) this.suggestFans(seat);
    // a dealt hand may wait already, and win before it has thrown anything
    for (const seat of seats) if (seat !== dealer) this.tellWaits(seat);
    const callData = this.tools.rules.callData(this.state, dealer);
    this.tools.announcer.tell(dealer, 'pbmj.MJCallDataAck', { seat: dealer.index, call_data: callData });
    if (dealer.drawn === NO_TILE) dealer.drawn = Number(Object.keys(callData)[0] ?? dealer.standing[0]);
    this.turn(dealer, callData);
  }

  /** Tells a seat what its hand is close to, where that has changed. */
  private suggestFans(seat: Seat): void {
    const fans = this.tools.rules.suggestFans(seat);
    if (fans.join() === seat.suggestedFans.join()) return;
    seat.suggestedFans = fans;
    this.tools.announcer.tell(seat, 'pbmj.MJRcmdFanAck', { fans });
  }

  draw(seat: Seat, draw_type: number): void {
    if (this.state.drawsLeft === 0) return endHand(this);
    const tile = this.state.wall.shift()!;
    seat.standing.push(tile);
    seat.drawn = tile;
    seat.passedMulti = 0;
    // the server's own players need no advice where they have no choice
    const chooses = this.tools.rules.staysInHand(tile) && !(seat.player.bot && seat.isLocked);
    const callData = chooses ? this.tools.rules.callData(this.state, seat) : {};
    this.tools.announcer.tellAll(this.state.seats, 'pbmj.MJDrawAck', viewer => ({
      seat: seat.index,
      tile: viewer === seat ? tile : NO_TILE,
      draw_type,
      call_data: viewer === seat ? callData : {},
    }));
    this.tools.rules.afterDraw(this, seat, () => this.turn(seat, callData));
  }

  /** The seat holds a tile too many and has to do something about it. */
  private turn(seat: Seat, callData: CallData, only?: 'discard' | 'declare'): void {
    const { rules, questions } = this.tools;
    const win = only || seat.drawn === NO_TILE ? undefined : this.winOf(seat, { tile: seat.drawn });
    const declaring = win ? [] : declaringDiscards(rules, seat, callData);
    const options: TurnOptions = {
      discards: only === 'declare' ? declaring : rules.discards(seat),
      kongs: only ? [] : rules.kongs(this.state, seat),
      win,
      mayDeclare: declaring.length > 0,
      callData,
    };
    if (seat.isLocked && seat.drawn !== NO_TILE && !win && options.kongs.length === 0) {
      return questions.pause(() => this.discard(seat, seat.drawn, false));
    }
    const allowed = DISCARD | (declaring.length > 0 ? TING : 0) | (options.kongs.length > 0 ? KONG : 0) | (win ? WIN : 0);
    questions.ask<Action>({
      request: 'pbmj.MJRequestReq',
      seats: [seat],
      seconds: rules.discardSeconds,
      about: 'turn',
      ask: (_, requestid, start_time) => this.offer(seat, allowed, { requestid, start_time }, win),
      read: (_, fields) =>
        readAction(fields, {
          [DISCARD]: options.discards,
          [TING]: declaring,
          [KONG]: options.kongs,
          [WIN]: win,
          [PASS]: (allowed & (KONG | WIN)) !== 0,
        }),
      refused: (_, { request_type: type }) => {
        if (type === DISCARD || type === TING)
          this.tools.announcer.tellOnce(seat, 'pbmj.MJDiscardAck', { seat: seat.index, tile: NO_TILE });
      },
      decide: () => this.tools.brainOf(seat).turn(this.view(), seat, options),
      done: answers => {
        const { type, tile } = answers.get(seat)!;
        if (type === WIN) settleWins(this, new Map([[seat, win!]]), { tile: seat.drawn });
        else if (type === KONG) this.ownKong(seat, tile);
        else if (type === PASS) this.turn(seat, callData, 'discard');
        else this.discard(seat, tile, type === TING || only === 'declare');
      },
    });
  }

  private offer(seat: Seat, request_type: number, asked: Fields, win: Win | undefined, tings: DeclaringClaims['tings'] = {}): void {
    const hu_multi = win?.multi ?? -1;
    this.tools.announcer.tell(seat, 'pbmj.MJRequestAck', { seat: seat.index, request_type, ...asked, hu_multi, tings });
  }

  private winOf(seat: Seat, winning: WinningTile): Win | undefined {
    return mayWin(this.tools.rules, seat) ? this.tools.rules.win(this.state, seat, winning) : undefined;
  }

  private view(): TableView {
    return { shownOf: tile => this.state.shownOf(tile), wallCount: this.state.wall.length };
  }

  private discard(seat: Seat, tile: number, declares: boolean): void {
    const { state } = this;
    const { rules } = this.tools;
    removeTile(seat.standing, tile);
    seat.drawn = NO_TILE;
    seat.river.push(tile);
    seat.hasDiscarded = true;
    state.discardCount++;
    state.show(tile);
    if (declares) seat.hasDeclared = true;
    const unclaimable = rules.isUnclaimable(tile);
    if (unclaimable) seat.wildDiscards++;
    const plain = { name: declares ? 'pbmj.MJTingAck' : 'pbmj.MJDiscardAck', fields: { seat: seat.index, tile } };
    const { name, fields } = rules.discardAnswer?.(state, seat, tile) ?? plain;
    this.tools.announcer.tellAll(state.seats, name, fields);
    if (unclaimable) this.tellWaits(seat, tile);
    rules.afterDiscard(this, seat, tile, () => {
      if (unclaimable) this.endTurn(seat);
      else this.offerClaims(seat, tile, false, () => this.endTurn(seat));
    });
  }

  /** Tells a seat what it waits for, after a discard or right after the deal. */
  tellWaits(seat: Seat, thrown?: number): void {
    const waits = this.tools.rules.waits(this.state, seat);
    if (!waits) return;
    // the client finds waits under the discard that leads to them: before the first one, that is any tile drawn and thrown at once
    const discard = thrown ?? Object.keys(waits)[0]!;
    this.tools.announcer.tell(seat, 'pbmj.MJCallDataAck', { seat: seat.index, call_data: { [discard]: { call_tiles: waits } } });
  }

  private endTurn(seat: Seat): void {
    this.state.openKong = undefined;
    this.nextAfter(seat);
  }

  /** Asks everybody else whether he wants the tile; `unclaimed` goes on when nobody does. */
  private offerClaims(from: Seat, tile: number, robbed: boolean, unclaimed: () => void): void {
    const options = new Map<Seat, ClaimOptions & { declaring: DeclaringClaims }>();
    for (const seat of this.state.othersAfter(from)) {
      const claim = this.claimOptions(seat, from, tile, robbed);
      if (claimsOf(claim) !== 0) options.set(seat, claim);
    }
    this.tools.questions.ask<Action>({
      request: 'pbmj.MJRequestReq',
      seats: [...options.keys()],
      seconds: this.tools.rules.claimSeconds,
      about: 'claim',
      ask: (seat, requestid, start_time) => {
        const claim = options.get(seat)!;
        const types = PASS | claimsOf(claim) | declaringTypes(claim.declaring);
        this.offer(seat, types, { requestid, start_time }, claim.win, claim.declaring.tings);
      },
      read(seat, fields) {
        const { win, peng, kong, runs, declaring } = options.get(seat)!;
        return readAction(fields, {
          [PASS]: true,
          [WIN]: win,
          [PENG]: peng && [tile],
          [PENG_WITH_TING]: declaring.peng && [tile],
          [KONG]: kong && [tile],
          [RUN]: runs,
          [RUN_WITH_TING]: declaring.runs,
        });
      },
      decide: (seat, isSilent) =>
        isSilent ? { type: PASS, tile: NO_TILE } : this.tools.brainOf(seat).claim(this.view(), seat, options.get(seat)!),
      answered: (seat, { type }) => {
        const { win } = options.get(seat)!;
        if (win && type !== WIN) seat.passedMulti = Math.max(seat.passedMulti, win.multi);
      },
      isSettled(answers, open) {
        const strongest = Math.max(...[...answers.values()].map(({ type }) => strengthOf(type)));
        return open.every(seat => strengthOf(claimsOf(options.get(seat)!)) < strongest);
      },
      done: answers => {
        const winners = [...answers].filter(([, { type }]) => type === WIN).map(([seat]) => seat);
        if (winners.length > 0) {
          return settleWins(this, new Map(winners.map(seat => [seat, options.get(seat)!.win!])), { tile, from, robbed });
        }
        const strongest = [...answers].toSorted(([, a], [, b]) => strengthOf(b.type) - strengthOf(a.type))[0];
        if (!strongest) return unclaimed();
        const [seat, { type, tile: named }] = strongest;
        if (type === KONG) this.claimKong(seat, from, tile);
        else if (type === PENG || type === PENG_WITH_TING) this.claimPeng(seat, from, tile, type === PENG_WITH_TING);
        else if (type === RUN || type === RUN_WITH_TING) this.claimRun(seat, from, tile, named, type === RUN_WITH_TING);
        else unclaimed();
      },
    });
  }

  private claimOptions(seat: Seat, from: Seat, tile: number, robbed: boolean): ClaimOptions & { declaring: DeclaringClaims } {
    const { rules } = this.tools;
    const win = this.winOf(seat, { tile, from, robbed });
    const isPassed = win !== undefined && win.multi <= seat.passedMulti;
    if (isPassed) this.tools.announcer.tell(seat, 'pbmj.MJTipAck', { seat: seat.index, tip: TableTip.PASSED_WIN });
    const claims = {
      tile,
      win: isPassed ? undefined : win,
      peng: !robbed && rules.mayPeng(seat, tile),
      kong: !robbed && !seat.hasDeclared && rules.mayKong(this.state, seat, tile),
      runs: (!robbed && seat === this.state.othersAfter(from)[0] && rules.runs?.(seat, tile)) || [],
    };
    return { ...claims, declaring: declaringClaims(rules, this.state, seat, claims) };
  }

  private claimPeng(seat: Seat, from: Seat, tile: number, ting: boolean): void {
    this.takeFromRiver(seat, from, [tile, tile]);
    seat.melds.push({ type: 'peng', tile, concealed: false, from: from.index });
    const { name, fields } = this.tools.rules.pengAnswer?.(seat, tile) ?? { name: 'pbmj.MJPonAck', fields: {} };
    this.turnAfterClaim(seat, name, { from: from.index, tile, ...fields }, ting);
  }

  private claimRun(seat: Seat, from: Seat, tile: number, lowest: number, ting: boolean): void {
    this.takeFromRiver(seat, from, ownOfRun(lowest, tile));
    seat.melds.push({ type: 'chi', tile: lowest, concealed: false, from: from.index });
    this.turnAfterClaim(seat, 'pbmj.MJChowAck', { from: from.index, tile, left_tile: lowest }, ting);
  }

  /** Announces the meld; its owner then has to discard, and with `ting` declares by it. */
  private turnAfterClaim(seat: Seat, name: string, meld: Fields, ting: boolean): void {
    const callData = this.tools.rules.callData(this.state, seat);
    this.tools.announcer.tellAll(this.state.seats, name, viewer => ({
      seat: seat.index,
      ...meld,
      ting,
      call_data: viewer === seat ? callData : {},
    }));
    this.suggestFans(seat);
    this.tools.rules.afterMeld(this, seat, seat.melds.at(-1)!, () => this.turn(seat, callData, ting ? 'declare' : 'discard'));
  }

  private claimKong(seat: Seat, from: Seat, tile: number): void {
    this.takeFromRiver(seat, from, [tile, tile, tile]);
    seat.melds.push({ type: 'kong', tile, concealed: false, from: from.index, kon: KonType.ZHI });
    this.announceKong(seat, from, tile, KonType.ZHI);
    this.payKong(seat, from, KonType.ZHI, tile);
  }

  /** The last discard joins these tiles of the seat's own. */
  private takeFromRiver(seat: Seat, from: Seat, own: readonly number[]): void {
    from.river.pop();
    for (const tile of own) {
      removeTile(seat.standing, tile);
      this.state.show(tile);
    }
    this.state.melded = true;
    this.state.openKong = undefined;
  }

  /** A kong of four own tiles, or of the fourth one on top of a peng: that one may be robbed. */
  private ownKong(seat: Seat, tile: number): void {
    const peng = seat.melds.find(meld => meld.type === 'peng' && meld.tile === tile);
    const addedKon = seat.drawn === tile ? KonType.BU : KonType.AFTER_BU;
    const kon = peng ? addedKon : KonType.AN;
    const own = peng ? 1 : countOf(seat.standing, tile);
    for (let i = 0; i < own; i++) removeTile(seat.standing, tile);
    seat.drawn = NO_TILE;
    this.state.show(tile, own);
    this.state.melded = true;
    if (peng) Object.assign(peng, { type: 'kong', kon });
    else seat.melds.push({ type: 'kong', tile, concealed: true, from: seat.index, kon });
    this.announceKong(seat, seat, tile, kon);
    const pay = () => this.payKong(seat, seat, kon, tile);
    if (peng) this.offerClaims(seat, tile, true, pay);
    else pay();
  }

  private announceKong(seat: Seat, from: Seat, tile: number, kon_type: KonType): void {
    this.tools.announcer.tellAll(this.state.seats, 'pbmj.MJKonAck', { seat: seat.index, from: from.index, tile, kon_type });
    this.suggestFans(seat);
  }

  private payKong(seat: Seat, from: Seat, kon: KonType, tile: number): void {
    const money = this.tools.rules.kongMoney(kon);
    let gain = -1;
    if (money) {
      const { reason, multi, payers, others = 0 } = money;
      const share = (payer: Seat) => (payers === 'everybody' || payer === from ? multi : others) * this.state.scoreBase;
      const debts = this.state.othersAfter(seat).map(payer => ({ from: payer, to: seat, coins: share(payer) }));
      const paid = this.tools.ledger.pay(debts, { reason, tile });
      gain = seat.kongGains.push(paid.map(debt => ({ from: debt.from, coins: debt.coins }))) - 1;
    }
    this.state.openKong = { seat, from, gain };
    if (this.state.playing.length < 2) return endHand(this);
    const meld = seat.melds.find(({ type, tile: kept }) => type === 'kong' && kept === tile)!;
    this.tools.rules.afterMeld(this, seat, meld, () => this.draw(seat, AFTER_KONG));
  }
}

/** Request types of what a seat may do with a discard. */
const claimsOf = ({ win, peng, kong, runs }: ClaimOptions): number =>
  (win ? WIN : 0) | (peng ? PENG : 0) | (kong ? KONG : 0) | (runs.length > 0 ? RUN : 0);

/** A claim goes before weaker ones: a win before a triplet or kong, those before a run. */
function strengthOf(types: number): number {
  if (types & WIN) return 3;
  if (types & (PENG | PENG_WITH_TING | KONG)) return 2;
  return types & (RUN | RUN_WITH_TING) ? 1 : 0;
}

/** For each request type the tiles it is allowed with, or whether it is allowed without one. */
type Allowed = Readonly<Record<number, readonly number[] | object | boolean | undefined>>;

function readAction({ request_type, tile = NO_TILE }: Fields, allowed: Allowed): Action | undefined {
  const type = typeof request_type === 'number' ? request_type : NaN;
  const permission = allowed[type];
  if (!permission) return undefined;
  if (!Array.isArray(permission)) return { type, tile: NO_TILE };
  return (permission as readonly unknown[]).includes(tile) ? { type, tile: Number(tile) } : undefined;
}
