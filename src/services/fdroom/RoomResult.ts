import { StorageUtil } from '../../framework/utils/StorageUtil';
import type { GameType } from '../def/GameDef';

export interface RoomResultPlayer {
  userId: string;
  nickName: string;
  /** Address of his own picture, or the number of one. */
  avatar: string;
  figureId: number;
  score: number;
  /** What he has done in the room, by the server's names. */
  counts: Readonly<Record<string, number | undefined>>;
}

/** How a friend room ended. */
export interface RoomResult {
  tableId: number;
  gameType: GameType;
  /** Hands played. */
  hands: number;
  /** User id of the room's maker. */
  ownerId: string;
  /** When it ended, in ms. */
  endedAt: number;
  players: readonly RoomResultPlayer[];
}

const KEY = 'fdtable_history';
const KEPT = 20;

/** The last rooms whose end this device has seen, the latest first. */
export const roomHistory = {
  get(): RoomResult[] {
    const saved = StorageUtil.getLocalData_Json<RoomResult[]>(KEY);
    // an earlier client may have left them in another form
    return Array.isArray(saved) ? saved.filter(room => Array.isArray(room?.players)) : [];
  },

  /** Gives back what stands there now: a result that is told again after a lost connection keeps the time at which the room ended. */
  add(result: RoomResult): RoomResult {
    const rooms = this.get();
    const isSame = ({ tableId, endedAt }: RoomResult) => tableId === result.tableId && result.endedAt - endedAt <= 600_000;
    const room = { ...result, endedAt: rooms.find(isSame)?.endedAt ?? result.endedAt };
    StorageUtil.setLocalData_Json(KEY, [room, ...rooms.filter(other => !isSame(other))].slice(0, KEPT));
    return room;
  },
};

/** What a result tells in a text of its own: JSON of numbers by name. Empty where the server says nothing that can be read. */
export function readNumbers(text: string | undefined): Record<string, number | undefined> {
  try {
    return (JSON.parse(text || '{}') ?? {}) as Record<string, number>;
  } catch (error) {
    console.warn("A part of the room's result could not be read:", error);
    return {};
  }
}
