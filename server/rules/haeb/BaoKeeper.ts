import { MahjongDef } from '../../../src/mahjong/model/def/MahjongDef';
import type { Action } from '../../bots/Brain';
import type { Hand } from '../../table/Hand';
import { NO_TILE, type Seat } from '../../table/Seat';
import { settleWins } from '../../table/wins';
import type { Win } from '../values';
import { type Bao, chooseBao } from './bao';

const { REQUEST_TYPE_WIN: WIN, REQUEST_TYPE_GIVEUP: PASS } = MahjongDef;

/** Keeps the bao of one hand and who has been told. The first seat that declares fixes it; the others learn it when they declare, or at the end. */
export class BaoKeeper {
  private bao?: Bao;
  private readonly told = new Set<Seat>();

  /** `takenWin` judges a hand that is told a bao and takes it at once. */
  constructor(private readonly takenWin: (seat: Seat, bao: number) => Win | undefined) {}

  knownTo(seat: Seat): number | undefined {
    return this.told.has(seat) ? this.bao?.tile : undefined;
  }

  afterDiscard(hand: Hand, from: Seat, next: () => void): void {
    const { state } = hand;
    const isNew = from.hasDeclared && !this.told.has(from);
    if (!this.bao && !isNew) return next();
    const before = this.bao;
    this.bao = chooseBao(state.wall, tile => state.shownOf(tile), before);
    if (!this.bao) return next();
    state.reserved = this.bao.reserved;
    if (isNew) this.told.add(from);
    const hasMoved = before !== undefined && before.tile !== this.bao.tile;
    const listeners = [from, ...state.othersAfter(from)].filter(seat => (hasMoved ? this.told.has(seat) : isNew && seat === from));
    this.tell(hand, listeners, () => this.offerBao(hand, listeners, next));
  }

  /** The hand is decided: whoever doesn't know the bao is told. */
  tellEverybody(hand: Hand, next: () => void): void {
    const listeners = this.bao ? hand.state.seats.filter(seat => !this.told.has(seat)) : [];
    for (const seat of listeners) this.told.add(seat);
    this.tell(hand, listeners, next);
  }

  private tell(hand: Hand, listeners: readonly Seat[], next: () => void): void {
    if (listeners.length === 0) return next();
    for (const seat of listeners) hand.tools.announcer.tell(seat, 'pbhaeb.HaebBaoAck', { tile: this.bao!.tile });
    hand.whenShown(next);
  }

  /** A seat that waits for the bao it was told may take it out of the wall. They are asked one after the other. */
  private offerBao(hand: Hand, [seat, ...others]: readonly Seat[], next: () => void): void {
    if (!seat) return next();
    const win = this.takenWin(seat, this.bao!.tile);
    const goOn = () => this.offerBao(hand, others, next);
    if (!win) return goOn();
    const { questions, announcer, rules } = hand.tools;
    questions.ask<Action>({
      request: 'pbmj.MJRequestReq',
      seats: [seat],
      seconds: rules.claimSeconds,
      about: 'claim',
      ask: (_, requestid) =>
        announcer.tell(seat, 'pbmj.MJRequestAck', {
          seat: seat.index,
          request_type: WIN | PASS,
          requestid,
          hu_multi: win.multi,
          tings: {},
        }),
      read: (_, { request_type: type }) => (type === WIN || type === PASS ? { type, tile: NO_TILE } : undefined),
      decide: (_, isSilent) => ({ type: isSilent ? PASS : WIN, tile: NO_TILE }),
      done: answers => (answers.get(seat)!.type === WIN ? this.take(hand, seat, win) : goOn()),
    });
  }

  private take(hand: Hand, seat: Seat, win: Win): void {
    const { tile, reserved } = this.bao!;
    const { state, tools } = hand;
    state.wall.splice(-reserved, 1);
    state.reserved--;
    seat.standing.push(tile);
    seat.drawn = tile;
    tools.announcer.tellAll(state.seats, 'pbmj.MJDrawAck', viewer => ({
      seat: seat.index,
      tile: viewer === seat ? tile : NO_TILE,
      draw_type: 0,
      call_data: {},
    }));
    settleWins(hand, new Map([[seat, win]]), { tile });
  }
}
