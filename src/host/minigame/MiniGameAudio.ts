import type { HostAudio, HostSound, HostVoice } from '../Host';
import type { MiniGameApi, PlatformAudio } from './MiniGameApi';

type PlayOptions = Parameters<HostSound['play']>[0];

/** Each sounding instance is one of the platform's players, given back when it ends. */
export class MiniGameAudio implements HostAudio {
  private readonly sounding = new Set<PlatformVoice>();

  constructor(private readonly platform: MiniGameApi) {}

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
    for (const voice of this.sounding) voice.interrupt();
  }

  /** The platform silences everything in the background and starts nothing again by itself. */
  resume(): void {
    for (const voice of this.sounding) voice.goOn();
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
