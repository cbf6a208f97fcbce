import type { Meld } from '../rules/values';
import { removeTile } from '../rules/tiles';
import type { TablePlayer } from './GameTable';

export const NO_TILE = -1;
export const NO_SUIT = -1;

/** Money a seat got for a kong and may have to give away again. */
export interface KongGain {
  from: Seat;
  coins: number;
}

/** One seat during one hand. */
export class Seat {
  /** Tiles in the hand, the drawn one included. */
  readonly standing: number[] = [];
  /** The tile drawn last, while it can be told from the others. */
  drawn = NO_TILE;
  readonly melds: Meld[] = [];
  readonly river: number[] = [];
  missingSuit = NO_SUIT;
  /** Its first turn is over; the river doesn't tell, for others take tiles out of it. */
  hasDiscarded = false;
  /** Wild tiles this seat has thrown. */
  wildDiscards = 0;
  wins = 0;
  /** Has said that it waits for its last tile. */
  hasDeclared = false;
  selfDrawn = 0;
  /** Tiles others won on. */
  dealtIn = 0;
  readonly kongGains: KongGain[][] = [];
  /** Highest win this seat let pass since its last draw: until the next one only a higher one counts. */
  passedMulti = 0;
  /** What the player was last told that his hand is close to. */
  suggestedFans: readonly number[] = [];
  /** Out of coins: takes no further part in the hand. */
  bankrupt = false;
  /** Has won in a game where that ends its part in the hand. */
  hasLeftPlay = false;
  /** In a row, by silence. */
  missedTurns = 0;
  /** The server plays for this seat. */
  trusted = false;
  /** Its player has gone for good: nobody needs the time to see what is played for him. */
  left = false;
  coins: number;
  readonly startCoins: number;

  constructor(
    readonly index: number,
    readonly player: TablePlayer,
    coins: number,
  ) {
    this.coins = this.startCoins = coins;
  }

  get inPlay(): boolean {
    return !this.bankrupt && !this.hasLeftPlay;
  }

  /** Throws what it draws, and changes its hand only by kongs that leave its waits alone. */
  get isLocked(): boolean {
    return this.wins > 0 || this.hasDeclared;
  }

  /** The seat as it would be with one more meld that takes these tiles of its own. */
  afterClaim(own: readonly number[], meld: Meld): Seat {
    const seat = new Seat(this.index, this.player, this.coins);
    seat.standing.push(...this.standing);
    for (const tile of own) removeTile(seat.standing, tile);
    seat.melds.push(...this.melds, meld);
    seat.missingSuit = this.missingSuit;
    return seat;
  }

  get change(): number {
    return this.coins - this.startCoins;
  }
}
