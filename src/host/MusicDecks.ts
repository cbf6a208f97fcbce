import type { HostMusic } from './Host';

/** Seconds that a recording still rings after its last bar; its next round begins with them. */
export const MUSIC_OVERLAP = 2;
const CHANGE_SECONDS = 0.6;
/** A cut without any fade would click. */
const CUT_SECONDS = 0.05;
/** How long before a round's end the next one is fetched. */
const PREPARE_SECONDS = 10;

/** A player for one long recording, which it reads while it plays. */
export interface Deck {
  /** In seconds. */
  readonly position: number;
  /** In seconds; not a positive number until it is known. */
  readonly duration: number;
  /** Stops and stands at the beginning of a recording. */
  open(path: string): void;
  play(): void;
  pause(): void;
  setVolume(volume: number, seconds: number): void;
  /** Runs while the player touches the screen, because some browsers let only such players sound. */
  unlock?(): void;
}

/** Background music on two players in turn, so that its rounds and its pieces flow into each other. */
export class MusicDecks implements HostMusic {
  private path = '';
  private volume = 0;
  private isPaused = false;
  private isAway = false;
  private isNextReady = false;
  private watchTimer: ReturnType<typeof setTimeout> | undefined;
  private readonly endings = new Map<Deck, ReturnType<typeof setTimeout>>();

  constructor(
    private current: Deck,
    private other: Deck,
  ) {}

  play(path: string, volume: number): void {
    this.isPaused = false;
    this.volume = volume;
    if (this.path) this.end(this.current, CHANGE_SECONDS);
    this.path = path;
    this.changeDecks(false);
  }

  stop(): void {
    this.path = '';
    this.silence(CHANGE_SECONDS);
  }

  pause(): void {
    this.isPaused = true;
    this.silence(CUT_SECONDS);
  }

  resume(): void {
    this.isPaused = false;
    this.goOn();
  }

  /** The app is in the background. */
  suspend(): void {
    this.isAway = true;
    this.silence(0);
  }

  comeBack(): void {
    this.isAway = false;
    this.goOn();
  }

  unlock(): void {
    this.current.unlock?.();
    this.other.unlock?.();
    this.goOn();
  }

  private goOn(): void {
    if (!this.path || this.isPaused || this.isAway) return;
    this.begin(this.current);
    this.watch();
  }

  private silence(seconds: number): void {
    clearTimeout(this.watchTimer);
    this.end(this.current, seconds);
    this.end(this.other, seconds);
  }

  private begin(deck: Deck): void {
    clearTimeout(this.endings.get(deck));
    deck.setVolume(this.volume, CUT_SECONDS);
    deck.play();
  }

  private end(deck: Deck, seconds: number): void {
    clearTimeout(this.endings.get(deck));
    if (seconds === 0) return deck.pause();
    deck.setVolume(0, seconds);
    this.endings.set(
      deck,
      setTimeout(() => deck.pause(), seconds * 1000),
    );
  }

  private changeDecks(isOpen: boolean): void {
    [this.current, this.other] = [this.other, this.current];
    this.isNextReady = false;
    clearTimeout(this.endings.get(this.current));
    if (!isOpen) this.current.open(this.path);
    this.goOn();
  }

  /** Waits for the last bar's end. It looks again and again, since a slow line can hold the music up. */
  private watch(): void {
    clearTimeout(this.watchTimer);
    const { duration, position } = this.current;
    const overlap = Math.min(MUSIC_OVERLAP, duration / 2);
    const left = duration > 0 ? duration - overlap - position : Infinity;
    if (left <= 0.005) return this.changeDecks(this.isNextReady);
    const isOtherRinging = position < overlap;
    if (left < PREPARE_SECONDS && !isOtherRinging && !this.isNextReady) {
      this.other.open(this.path);
      this.isNextReady = true;
    }
    this.watchTimer = setTimeout(() => this.watch(), Math.min(left, 1) * 1000);
  }
}
