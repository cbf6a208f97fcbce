import type { HostAudio, HostSound, HostVoice } from '../Host';
import { type Deck, MusicDecks } from '../MusicDecks';
import type { MiniGameApi, PlatformAudio } from './MiniGameApi';

type PlayOptions = Parameters<HostSound['play']>[0];

/** Each sounding instance is one of the platform's players, given back when it ends. */
export class MiniGameAudio implements HostAudio {
  private readonly sounding = new Set<PlatformVoice>();
  readonly music: MusicDecks;
  private isAway = false;

  constructor(private readonly platform: MiniGameApi) {
    this.music = new MusicDecks(new PlatformDeck(platform), new PlatformDeck(platform));
    // a call or an alarm silences everything as well, often without the app leaving the front
    platform.onAudioInterruptionEnd?.(() => this.isAway || this.resume());
  }

  async load(path: string): Promise<HostSound> {
    return {
      duration: 0,
      bytes: 0,
      play: options => {
        const voice = new PlatformVoice(this.platform.createInnerAudioContext(), path, options, () => this.sounding.delete(voice));
        this.sounding.add(voice);
        return voice;
      },
      release: () => {},
    };
  }

  unlock(): void {}

  suspend(): void {
    this.isAway = true;
    this.music.suspend();
    for (const voice of this.sounding) voice.interrupt();
  }

  /** The platform silences everything in the background and starts nothing again by itself. */
  resume(): void {
    this.isAway = false;
    this.music.comeBack();
    for (const voice of this.sounding) voice.goOn();
  }
}

const FADE_STEP_MS = 40;

class PlatformDeck implements Deck {
  private opened: PlatformAudio | null = null;
  private fadeTimer: ReturnType<typeof setInterval> | undefined;

  constructor(private readonly platform: MiniGameApi) {}

  /** The platform has few players; this one is taken when there is music. */
  private get player(): PlatformAudio {
    if (!this.opened) {
      this.opened = this.platform.createInnerAudioContext();
      this.opened.onError(({ errMsg }) => console.warn(`Music can't be played: ${errMsg}`));
      this.opened.volume = 0;
    }
    return this.opened;
  }

  get position(): number {
    return this.player.currentTime;
  }

  get duration(): number {
    return this.player.duration;
  }

  open(path: string): void {
    this.player.stop();
    if (this.player.src !== path) this.player.src = path;
  }

  play(): void {
    this.player.play();
  }

  pause(): void {
    this.opened?.pause();
  }

  setVolume(volume: number, seconds: number): void {
    clearInterval(this.fadeTimer);
    if (!this.opened) return;
    const { opened } = this;
    const from = opened.volume;
    const steps = Math.ceil((seconds * 1000) / FADE_STEP_MS);
    let step = 0;
    this.fadeTimer = setInterval(() => {
      step++;
      opened.volume = from + ((volume - from) * step) / steps;
      if (step >= steps) clearInterval(this.fadeTimer);
    }, FADE_STEP_MS);
  }
}

class PlatformVoice implements HostVoice {
  private isPaused = false;
  private isOver = false;

  constructor(
    private readonly player: PlatformAudio,
    path: string,
    { volume, loop, onEnd }: PlayOptions,
    private readonly onOver: () => void,
  ) {
    const end = () => {
      if (this.isOver) return;
      this.stop();
      onEnd?.();
    };
    player.onEnded(() => loop || end());
    player.onError(({ errMsg }) => {
      console.error(`${path} could not be played: ${errMsg}`);
      end();
    });
    Object.assign(player, { src: path, volume, loop });
    player.play();
  }

  get volume(): number {
    return this.player.volume;
  }

  set volume(value: number) {
    this.player.volume = value;
  }

  pause(): void {
    this.isPaused = true;
    if (!this.isOver) this.player.pause();
  }

  resume(): void {
    this.isPaused = false;
    if (!this.isOver) this.player.play();
  }

  interrupt(): void {
    this.player.pause();
  }

  goOn(): void {
    if (!this.isPaused) this.player.play();
  }

  stop(): void {
    if (this.isOver) return;
    this.isOver = true;
    this.onOver();
    this.player.stop();
    this.player.destroy();
  }
}
