import { MahjongDef } from '../def/MahjongDef';
import type { MahjongData } from './MahjongData';
import type { MahjongPlayerInfo } from './MahjongPlayerInfo';

const { EXCHANGE_TYPE_CLOCKWISE, EXCHANGE_TYPE_UNTI_CLOCKWISE, EXCHANGE_TYPE_OPPOSITE } = MahjongDef;
const SEATS = 4;

/** Works out from the direction who gave to whom. Players who kept their hands are passed over. */
export function findExchangePartners(table: MahjongData): void {
  const seats = Array.from({ length: SEATS }, (_, steps) => (table.selfSeat + steps) % SEATS);
  const inTurn = seats.map(seat => table.getPlayerInfo(seat)).filter(player => !!player);
  for (const player of inTurn) if (player.isHaoPaiBuHuan()) player.setExchangeSeats(player.seat, player.seat);
  const ring = inTurn.filter(player => !player.isHaoPaiBuHuan());
  if (ring.length < 2) return;
  if (ring.length === 2 && ring[0].seat === table.selfSeat) nameDirectionToward(table, ring[1].seat);
  const seatAt = (place: number) => ring[(place + ring.length) % ring.length].seat;
  ring.forEach((player, place) => {
    const [before, after] = [seatAt(place - 1), seatAt(place + 1)];
    if (table.getExchangeType() === EXCHANGE_TYPE_CLOCKWISE) player.setExchangeSeats(before, after);
    else if (table.getExchangeType() === EXCHANGE_TYPE_UNTI_CLOCKWISE) player.setExchangeSeats(after, before);
    else if (table.getExchangeType() === EXCHANGE_TYPE_OPPOSITE) pairAcross(player, ring);
  });
}

/** Two players exchange whatever the direction; it only tells how their tiles travel. */
function nameDirectionToward(table: MahjongData, seat: number): void {
  const steps = (seat - table.selfSeat + SEATS) % SEATS;
  if (steps === 1) table.setExchangeType(EXCHANGE_TYPE_CLOCKWISE);
  if (steps === 3) table.setExchangeType(EXCHANGE_TYPE_UNTI_CLOCKWISE);
}

/** Whoever sits across from a player that keeps his hand keeps his own. */
function pairAcross(player: MahjongPlayerInfo, ring: readonly MahjongPlayerInfo[]): void {
  const across = (player.seat + 2) % SEATS;
  const partner = ring.some(other => other.seat === across) ? across : player.seat;
  player.setExchangeSeats(partner, partner);
}
