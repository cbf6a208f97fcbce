import { expect } from 'vitest';
import { rulesFor } from '../../server/rules/games';
import { ScoreReason } from '../../src/mahjong/model/def/TableNumbers';
import type { ScoreChangeAnswer } from '../../src/mahjong/model/state/records';
import { convertMsg2ViewMsg, sdkconst } from '../../src/framework/sdkconst';
import { messageNameOf } from '../../src/network/def/ApiMsgEnum';
import { EventId } from '../../src/network/def/EventDef';
import { MsgProcessForStackFinish } from '../../src/services/queue/MsgQueue';
import { clientView, clientWaits, seatOf, serverView, serverWaits, type SeatView, tableOf } from './seatView';
import type { Sitting } from './Sitting';

const HISTORY_END = 'cproto.HisEndAck';
const CONTINUE = 'cproto.ContinueAck';

interface Sent {
  name: string;
  /** The server's table as it was when the message went out. */
  view: SeatView;
  waits?: string;
}

/** Compares the client's table with the server's after every message. */
export class Watcher {
  compared = 0;
  /** What didn't agree. The message queue outlives a listener that throws, so the test asks for it. */
  readonly faults: unknown[] = [];
  private sent: Sent[] = [];
  private readonly tiles: readonly number[];

  constructor(private readonly sitting: Sitting) {
    this.tiles = [...new Set(rulesFor(sitting.name).tiles())];
    sitting.onSend((name, inner) => {
      if (inner) this.note(messageNameOf(inner['@type']));
      else if (name === HISTORY_END || name === CONTINUE) this.note(name);
    });
    // what was still to come of the hand before is passed over
    sdkconst.msgCenter.on(CONTINUE, this, () => this.sent.splice(0, this.sent.findIndex(({ name }) => name === CONTINUE) + 1));
    sitting.game.onApplied = (name, answer) => {
      this.compare(this.sent.shift(), name);
      if (name === 'pbmj.MJScoreChangeAck') this.checkPaid(answer as unknown as ScoreChangeAnswer);
    };
    sdkconst.msgCenter.on(convertMsg2ViewMsg(EventId.HISTORY_END_ACK), this, () => this.catchUp(HISTORY_END));
    sdkconst.msgCenter.on(MsgProcessForStackFinish, this, () => this.catchUp());
  }

  /** Messages that are on their way or wait in the client's queue. */
  get pending(): number {
    return this.sent.length;
  }

  /** Many messages were applied at once: only the last one's table can be compared. */
  private catchUp(last = this.sent.at(-1)?.name): void {
    const index = this.sent.findLastIndex(({ name }) => name === last);
    const [seen] = this.sent.splice(0, index + 1).slice(-1);
    this.compare(seen, last);
  }

  private note(name: string): void {
    // what a hand before said to a lost line has reached nobody
    if (name === 'pbmj.MJGameStartAck') this.sent = [];
    const { server, uid } = this.sitting;
    const table = tableOf(server, uid)!;
    const seat = seatOf(table, uid)!;
    // what the hand waits for is known from the seat's first discard on, and settled while others draw
    const isWaiting = name === 'pbmj.MJDrawAck' && seat.standing.length % 3 === 1 && (seat.river.length > 0 || seat.wins > 0);
    this.sent.push({ name, view: serverView(table, seat, this.tiles), waits: isWaiting ? serverWaits(table, seat) : undefined });
  }

  /** The client explains a win's money by what it knows of the table. */
  private checkPaid({ score_reason, scores, hu_data, pao_seat }: ScoreChangeAnswer): void {
    const { table } = this.sitting;
    if (score_reason !== ScoreReason.WIN || hu_data.length !== 1) return;
    try {
      for (const [payer, score] of scores.entries()) {
        // who is out has paid what he had
        if (score >= 0 || table.getPlayerInfo(payer)!.getScore() === 0) continue;
        const { scoreBase } = sdkconst.userMatch.matchinfo!;
        expect({ payer, owed: table.getOwed(hu_data[0]!, payer, pao_seat) * scoreBase }).toEqual({ payer, owed: -score });
      }
    } catch (fault) {
      this.faults.push(fault);
    }
  }

  private compare(sent: Sent | undefined, name: string | undefined): void {
    const { table } = this.sitting;
    try {
      expect(name).toBe(sent?.name);
      if (!table.hasOpenDoor() || table.isResultStage()) return;
      expect({ name, ...clientView(table, this.tiles) }).toEqual({ name, ...sent!.view });
      if (sent!.waits !== undefined) expect({ name, waits: clientWaits(table) }).toEqual({ name, waits: sent!.waits });
      this.compared++;
    } catch (fault) {
      this.faults.push(fault);
    }
  }
}
