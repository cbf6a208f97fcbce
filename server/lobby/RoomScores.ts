import type { Fields, TableResult } from '../table/GameTable';

const nothingYet = { hu: 0, dianpao: 0, pon: 0, kon: 0, zimocount: 0, jiepaocount: 0, dianpaocount: 0, gangcount: 0 };

/** How a room stands: everybody's score and what he has done, over all hands that were played to their end. */
export class RoomScores {
  private readonly scores: Record<string, number>;
  private readonly counts: Record<string, typeof nothingYet>;
  /** Each hand's own scores as text. */
  private readonly rounds: string[] = [];

  constructor(uids: readonly string[]) {
    this.scores = Object.fromEntries(uids.map(uid => [uid, 0]));
    this.counts = Object.fromEntries(uids.map(uid => [uid, { ...nothingYet }]));
  }

  get hands(): number {
    return this.rounds.length;
  }

  add({ seats }: TableResult): void {
    for (const { uid, coins, wins, selfDrawn, dealtIn, pengs, kongs } of seats) {
      this.scores[uid] = coins;
      const counts = this.counts[uid]!;
      counts.hu += wins;
      counts.zimocount += selfDrawn;
      counts.jiepaocount += wins - selfDrawn;
      counts.dianpao = counts.dianpaocount += dealtIn;
      counts.pon += pengs;
      counts.kon = counts.gangcount += kongs;
    }
    this.rounds.push(JSON.stringify(Object.fromEntries(seats.map(({ uid, change }) => [uid, change]))));
  }

  /** After a hand. */
  round(): Fields {
    return { cur_game_count: this.hands, ...this.standing(), round_data: this.rounds.at(-1) };
  }

  /** Of the whole room. */
  total(): Fields {
    return { game_count: this.hands, ...this.standing(), rounds: this.rounds };
  }

  private standing(): Fields {
    const player_data = Object.fromEntries(Object.entries(this.counts).map(([uid, counts]) => [uid, JSON.stringify(counts)]));
    return { scores: this.scores, player_data };
  }
}
