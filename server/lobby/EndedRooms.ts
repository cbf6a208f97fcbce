import { type Clock, Timers } from '../clock';
import type { Records } from '../store/Database';
import type { TableMessage } from '../table/Announcer';
import type { RoomPlan } from './FriendRoom';

/** How long a player who comes back finds the room's result, and the same players may open the next room, in ms. */
const KEPT = 600_000;

/** What is left of a room. */
export interface EndedRoom {
  number: number;
  plan: RoomPlan;
  /** When it would have closed at the latest, in seconds. */
  endtime: number;
  /** The people who have played here. */
  players: string[];
  /** Those of them who are still to see the result. */
  awaited: string[];
  /** What they hear at its table: who sat there, and the result. */
  story: TableMessage[];
  /** The room that they went on to. */
  next?: number;
}

/**
 * Rooms that have ended, for those who come back. Each room is written down after every hand, so that also one that ends with the
 * server is found here after the next start. The record goes once everybody has seen the result, or it has been kept long enough.
 */
export class EndedRooms {
  private readonly rooms = new Map<number, EndedRoom>();
  private readonly timers: Timers;

  constructor(
    private readonly clock: Clock,
    private readonly records: Pick<Records<EndedRoom>, 'changed' | 'removed'>,
    /** Saves all changes. These players hear nothing more until they are on disk. */
    private readonly save: (uids: readonly string[]) => void,
  ) {
    this.timers = new Timers(clock);
  }

  /** At the server's start: nobody comes back to a room of yesterday. */
  restore(rooms: readonly EndedRoom[]): void {
    for (const room of rooms) {
      if (1000 * room.endtime + KEPT > this.clock.now()) this.add(room);
      else this.forget(room);
    }
  }

  /** Keeps a room on disk. It may still be played in. */
  write(room: EndedRoom): void {
    this.records.changed(String(room.number), room);
    this.save(room.players);
  }

  add(room: EndedRoom): void {
    this.rooms.set(room.number, room);
    this.write(room);
    this.timers.after(KEPT, () => {
      this.rooms.delete(room.number);
      this.forget(room);
    });
  }

  find(number: number): EndedRoom | undefined {
    return this.rooms.get(number);
  }

  /** The room whose result the player is still to see. */
  awaiting(uid: string): EndedRoom | undefined {
    return [...this.rooms.values()].find(({ awaited }) => awaited.includes(uid));
  }

  /** The player has seen the result, or has gone on without it. */
  seen(uid: string): void {
    for (const room of this.rooms.values()) {
      if (!room.awaited.includes(uid)) continue;
      room.awaited = room.awaited.filter(other => other !== uid);
      if (room.awaited.length > 0) this.write(room);
      else this.forget(room);
    }
  }

  close(): void {
    this.timers.stop();
  }

  private forget({ number }: EndedRoom): void {
    this.records.removed(String(number));
    this.save([]);
  }
}
