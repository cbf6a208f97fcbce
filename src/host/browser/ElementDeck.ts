import type { Deck } from '../MusicDecks';

/** The browser's own player for long sounds, heard through the same mixer as all others. */
export class ElementDeck implements Deck {
  private readonly element = new Audio();
  private readonly gain: GainNode;
  private hasSounded = false;

  constructor(private readonly context: AudioContext) {
    this.element.crossOrigin = 'anonymous';
    this.element.addEventListener('playing', () => (this.hasSounded = true));
    this.element.addEventListener('stalled', () => this.startAgain());
    this.element.addEventListener('error', () => {
      if (this.element.error?.message) console.warn(`Music can't be played: ${this.element.error.message}`);
    });
    this.gain = context.createGain();
    this.gain.gain.value = 0;
    context.createMediaElementSource(this.element).connect(this.gain).connect(context.destination);
  }

  get position(): number {
    return this.element.currentTime;
  }

  get duration(): number {
    return this.element.duration;
  }

  open(path: string): void {
    this.element.pause();
    const address = new URL(path, location.href).href;
    if (this.element.src === address && !this.element.error) this.element.currentTime = 0;
    else this.element.src = address;
  }

  /** Refused before the first touch; `unlock` tries again. */
  play(): void {
    this.element.play().catch(() => {});
  }

  pause(): void {
    this.element.pause();
  }

  setVolume(volume: number, seconds: number): void {
    const { gain } = this.gain;
    const now = this.context.currentTime;
    gain.cancelScheduledValues(now);
    gain.setValueAtTime(gain.value, now);
    gain.linearRampToValueAtTime(volume, now + seconds);
  }

  /** WebKit's player sometimes gets stuck before the first note. */
  private startAgain(): void {
    if (this.element.paused || this.element.currentTime > 0) return;
    this.element.load();
    this.play();
  }

  unlock(): void {
    if (!this.hasSounded && this.element.paused) this.element.load();
  }
}
