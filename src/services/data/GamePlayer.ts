/** One seated player. Every game's player record extends it. */
export class GamePlayer {
  name = 'GamePlayer';
  /** Seat on the server. */
  seat = -1;
  nickName = '';
  figureId = -1;
  /** A number where the id is a safe integer, else its text. */
  userId: number | string = -1;
  /** Seat as this client numbers them. */
  cSeat = 0;
  /** Address of a picture, or the text of a head picture's number. */
  avatar = '';
  diamond = 0;
  /** VIP points. */
  vip = 0;
  /** Item id to amount. */
  items: Record<string, number> = {};
  /** Decoration category to decoration id. */
  equipped: Record<string, number> = {};
  netstatus: unknown;
  private score: number | undefined;

  /** Forgets what belongs to one hand. */
  reset(): void {}

  setScore(value: number): void {
    this.score = value;
  }

  getScore(): number | undefined {
    return this.score;
  }
}

/** Rank of a seat by score, from 1; players with equal scores rank in the order given. -1 when the seat is empty. */
export function rankOfSeat(players: readonly GamePlayer[], seat: number): number {
  const ranked = [...players].sort((a, b) => (b.getScore() ?? 0) - (a.getScore() ?? 0));
  const index = ranked.findIndex(player => player.seat === seat);
  return index < 0 ? -1 : index + 1;
}
