/** One seated player. Every game's player record extends it. */
export class GamePlayer {
  name = 'GamePlayer';
  /** Seat on the server. */
  seat = -1;
  nickName = '';
  figureId = -1;
  /** A number where the id is a safe integer, else its text. */
  userId: number | string = -1;
  /** Address of a picture, or the text of a head picture's number. */
  avatar = '';
  diamond = 0;
  /** VIP points. */
  vip = 0;
  /** Item id to amount. */
  items: Record<string, number> = {};
  /** Decoration category to decoration id. */
  equipped: Record<string, number> = {};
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
