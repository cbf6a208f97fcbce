import type { RunningServer } from '../../server/server';
import { NO_TILE, type Seat } from '../../server/table/Seat';
import type { ContainedTable } from '../../server/table/ContainedTable';
import type { Table } from '../../server/table/Table';
import { HIDDEN_TILE } from '../../src/mahjong/model/tiles/Tile';
import type { MahjongData } from '../../src/mahjong/model/state/MahjongData';

/** A table as one seat may see it, in the same words for server and client. */
export interface SeatView {
  wall: number;
  /** Own tiles by id, others' as hidden ones. */
  hands: string[];
  melds: string[];
  rivers: string[];
  scores: number[];
  wins: number[];
  bankrupt: boolean[];
  /** Copies that everybody has seen, by tile id. */
  seen: string;
  /** Offer that the seat hasn't answered yet, 0 without one. */
  offer: number;
}

const text = (ids: readonly number[]) => [...ids].sort((a, b) => a - b).join(' ');
const hidden = (count: number) => text(Array.from({ length: count }, () => HIDDEN_TILE));

/** From his third win on everybody knows what a winner holds, but not what he draws. */
function seenByOthers({ standing, wins, drawn }: Seat): string {
  if (wins < 3) return hidden(standing.length);
  return text(drawn === NO_TILE ? standing : standing.with(standing.indexOf(drawn), HIDDEN_TILE));
}

export function tableOf(server: RunningServer, uid: string): Table | undefined {
  const contained = server.lobby.tables['sittings'].get(uid)?.table as ContainedTable | undefined;
  return contained?.['table'];
}

export function seatOf(table: Table, uid: string): Seat | undefined {
  return table['hand']?.state.seats.find(seat => seat.player.uid === uid);
}

export function serverView(table: Table, viewer: Seat, tiles: readonly number[]): SeatView {
  const { state } = table['hand']!;
  const { seats } = state;
  const question = table['questions']['current'];
  const isOffer = question?.question.request === 'pbmj.MJRequestReq';
  return {
    wall: state.wall.length,
    hands: seats.map(seat => (seat === viewer ? text(seat.standing) : seenByOthers(seat))),
    melds: seats.map(seat => seat.melds.map(({ type, tile, kon = 0 }) => `${type === 'kong' ? 'gang' : type} ${tile} ${kon}`).join()),
    rivers: seats.map(seat => seat.river.join(' ')),
    scores: seats.map(seat => seat.coins),
    wins: seats.map(seat => seat.wins),
    bankrupt: seats.map(seat => seat.bankrupt),
    seen: tiles.map(tile => state.shownOf(tile)).join(''),
    offer: (isOffer && question.open.get(viewer)?.id) || 0,
  };
}

export function clientView(table: MahjongData, tiles: readonly number[]): SeatView {
  const players = [0, 1, 2, 3].map(seat => table.getPlayerInfo(seat)!);
  const ids = (list: readonly { id: number }[]) => list.map(tile => tile.id);
  return {
    wall: table.getLeftTileCount(),
    hands: players.map(player => text(ids(player.getHand().getTiles()))),
    melds: players.map(player => player.getHand().getMeldList().map(meld => `${meld.isGang() ? 'gang' : meld.isPeng() ? 'peng' : 'chi'} ${meld.getSpecialTileId()} ${meld.getMeldType()}`).join()), // prettier-ignore
    rivers: players.map(player => ids(player.getHand().getDiscardTileList()).join(' ')),
    scores: players.map(player => player.getScore() ?? 0),
    wins: players.map(player => player.getWinCount()),
    bankrupt: players.map(player => player.isBankrupt()),
    seen: tiles.map(tile => table.getOutTileNum(tile)).join(''),
    offer: table.getActionRequestId(),
  };
}

/** Tiles that complete a seat's hand between its turns. */
export function serverWaits(table: Table, seat: Seat): string {
  const { rules } = table['hand']!['tools'];
  return text(Object.keys(rules.waits(table['hand']!.state, seat) ?? {}).map(Number));
}

export function clientWaits(table: MahjongData): string {
  return text(table.isSelfTing() ? (table.getMyCallData().getMyHuTiles() ?? []).map(win => win.huId) : []);
}
