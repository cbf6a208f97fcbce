import type { Sent } from '../answers';
import { AnyTypeUrlPrefix } from '../../src/network/def/ApiMsgEnum';
import type { Seat } from './Seat';
import type { Fields, TableOptions } from './GameTable';

export interface TableMessage {
  name: string;
  fields: Fields;
}

/** Tells the seats what happens in a hand, each only what it may know, and remembers it for those who come back. */
export class Announcer {
  private readonly logs: TableMessage[][];
  private readonly listening: boolean[];

  constructor(
    private readonly players: TableOptions['players'],
    private readonly send: TableOptions['send'],
    /** The moment as the players' clocks show it. */
    private readonly outside = (moment: number) => moment,
  ) {
    this.logs = players.map(() => []);
    this.listening = players.map(() => false);
  }

  isListening(seat: Seat): boolean {
    return this.listening[seat.index]!;
  }

  setListening(index: number, listening: boolean): void {
    this.listening[index] = listening;
  }

  startHand(): void {
    for (const log of this.logs) log.length = 0;
  }

  tell<N extends string>(seat: Seat, name: N, fields: Sent<N>): void {
    if (seat.player.bot) return;
    this.logs[seat.index]!.push({ name, fields });
    this.tellOnce(seat, name, fields);
  }

  /** Puts a question again under a new number, which takes the old one's place in the history. */
  repeat(seat: Seat, requestid: number, newId: number): void {
    const log = this.logs[seat.index]!;
    const index = log.findLastIndex(({ fields }) => fields.requestid === requestid);
    const { name, fields } = log[index]!;
    log[index] = { name, fields: { ...fields, requestid: newId } };
    this.tellOnce(seat, name, log[index].fields);
  }

  /** Tells every seat how one of them stands now. Only the newest such message about a seat stays in the history, however often it changes. */
  tellStanding(seats: readonly Seat[], name: string, fields: Fields & { seat: number }): void {
    for (const { index } of seats) {
      const log = this.logs[index]!;
      const older = log.findLastIndex(entry => entry.name === name && entry.fields.seat === fields.seat);
      if (older >= 0) log.splice(older, 1);
    }
    this.tellAll(seats, name, fields);
  }

  /** Something that has no meaning later: it isn't repeated to a seat that comes back. */
  tellOnce<N extends string>(seat: Seat, name: N, fields: Sent<N>): void {
    if (this.listening[seat.index]) this.sendInner(seat.index, { name, fields });
  }

  /** Tells every seat; a function gives each its own view. */
  tellAll<N extends string>(seats: readonly Seat[], name: N, fields: Sent<N> | ((seat: Seat) => Sent<N>)): void {
    for (const seat of seats) this.tell(seat, name, typeof fields === 'function' ? fields(seat) : fields);
  }

  /** The hand so far, as this seat heard it. */
  history(index: number): readonly TableMessage[] {
    return this.logs[index]!;
  }

  replay(index: number, messages: readonly TableMessage[]): void {
    for (const message of messages) this.sendInner(index, message);
  }

  sendPlain(index: number, name: string, fields: Fields): void {
    if (this.listening[index]) this.send(this.players[index]!.uid, name, fields);
  }

  private sendInner(index: number, { name, fields }: TableMessage): void {
    const { start_time } = fields;
    const told = typeof start_time === 'number' ? { ...fields, start_time: this.outside(start_time) } : fields;
    this.send(this.players[index]!.uid, 'cproto.TableMsgAck', wrapped(name, told));
  }
}

/** What "cproto.TableMsgAck" carries: a table's own message as Base64 text. */
export function wrapped(name: string, fields: Fields): Fields {
  const inner = JSON.stringify({ ack: { '@type': AnyTypeUrlPrefix + name, ...fields } });
  return { msg: Buffer.from(inner).toString('base64') };
}
