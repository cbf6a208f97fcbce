import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type Deck, MUSIC_OVERLAP, MusicDecks } from './MusicDecks';

/** A player whose recordings take 60 seconds of the fake clock, unless a test says otherwise. */
class TapeDeck implements Deck {
  duration = 60;
  path = '';
  volume = 0;
  private heard = 0;
  private startedAt: number | null = null;

  get position(): number {
    return Math.min(this.duration, this.heard + (this.startedAt === null ? 0 : (Date.now() - this.startedAt) / 1000));
  }
  get sounds(): string {
    return this.startedAt !== null && this.volume > 0 && this.position < this.duration ? this.path : '';
  }
  open(path: string): void {
    Object.assign(this, { path, heard: 0, startedAt: null });
  }
  play(): void {
    this.startedAt ??= Date.now();
  }
  pause(): void {
    this.heard = this.position;
    this.startedAt = null;
  }
  setVolume(volume: number): void {
    this.volume = volume;
  }
}

let decks: TapeDeck[];
let music: MusicDecks;
const heard = () => decks.map(deck => deck.sounds).filter(Boolean);
const pass = (seconds: number) => vi.advanceTimersByTime(seconds * 1000);

beforeEach(() => {
  vi.useFakeTimers();
  decks = [new TapeDeck(), new TapeDeck()];
  music = new MusicDecks(decks[0], decks[1]);
  music.play('hall', 0.5);
});
afterEach(() => vi.useRealTimers());

it('begins the next round with the last bar still ringing, round after round', () => {
  const round = 60 - MUSIC_OVERLAP;
  pass(round - 0.5);
  for (let i = 0; i < 3; i++) {
    expect(heard()).toEqual(['hall']);
    pass(1);
    expect(heard()).toEqual(['hall', 'hall']);
    pass(round - 1);
  }
});

it('lets a short recording ring out too', () => {
  for (const deck of decks) deck.duration = 6;
  pass(4.1);
  for (let i = 0; i < 3; i++) {
    expect(heard()).toEqual(['hall', 'hall']);
    pass(1.8);
    expect(heard()).toEqual(['hall', 'hall']);
    pass(2.2);
  }
});

it('changes to another piece, also while two rounds overlap, and leaves nothing of the first', () => {
  pass(60 - MUSIC_OVERLAP + 0.1);
  music.play('table', 0.5);
  pass(1);
  expect(heard()).toEqual(['table']);
});

it('goes on where it was paused, and stays paused in the background', () => {
  pass(20);
  music.pause();
  pass(0.1);
  expect(heard()).toEqual([]);
  music.suspend();
  pass(100);
  music.comeBack();
  expect(heard()).toEqual([]);
  music.resume();
  pass(1);
  expect(Math.max(...decks.map(deck => deck.position))).toBeCloseTo(21, 0);
  music.suspend();
  expect(heard()).toEqual([]);
  music.comeBack();
  expect(heard()).toEqual(['hall']);
});
