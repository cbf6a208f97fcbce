import type { Answers } from '../../network/def/answers';

/** One match the server offers. Requests about it name its `id` and `serverid`. */
export type TourneyEntry = Answers['cproto.TouneyListAck']['tounreys'][number];

/** The matches on offer, of every game asked for so far. */
export class TourneyManager {
  private static store: TourneyManager | null = null;
  private entries: TourneyEntry[] = [];

  static getInstance(): TourneyManager {
    return (TourneyManager.store ??= new TourneyManager());
  }

  /** A list replaces what is known of the games in it. */
  setTourneys(entries: readonly TourneyEntry[]): void {
    const games = new Set(entries.map(entry => entry.game_type));
    this.entries = [...this.entries.filter(entry => !games.has(entry.game_type)), ...entries];
  }

  GetTourneys(gameType: string, matchType: string): TourneyEntry[] {
    return this.getByGameType(gameType).filter(entry => entry.match_type === matchType);
  }

  getByGameType(gameType: string): TourneyEntry[] {
    return this.entries.filter(entry => entry.game_type === gameType);
  }

  findTourneyByMatchId(gameType: string, matchType: string, matchId: number): TourneyEntry | undefined {
    return this.GetTourneys(gameType, matchType).find(entry => entry.id === matchId);
  }

  findAnyTourneyByMatchId(gameType: string, matchId: number): TourneyEntry | undefined {
    return this.getByGameType(gameType).find(entry => entry.id === matchId);
  }

  /** As a text names it. */
  nameOf(match: { game_type: string; match_id: number } | undefined): string {
    return (match && this.getMatchName(match.game_type, match.match_id)) || '比赛';
  }

  getMatchName(gameType: string, matchId: number): string | undefined {
    return this.findAnyTourneyByMatchId(gameType, matchId)?.name;
  }
}
