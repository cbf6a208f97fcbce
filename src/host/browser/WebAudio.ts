import type { HostAudio, HostSound, HostVoice } from '../Host';
import { fetchFile } from '../http';

type PlayOptions = Parameters<HostSound['play']>[0];

/** Sounds decoded into memory and mixed by the browser. */
export class WebAudio implements HostAudio {
  private readonly context = typeof AudioContext === 'undefined' ? null : new AudioContext();
  private isUnlocked = false;

  async load(path: string): Promise<HostSound> {
    const answer = await fetchFile(path);
    if (!this.context) throw new Error('this browser plays no sounds');
    return new DecodedSound(this.context, await this.context.decodeAudioData(await answer.arrayBuffer()));
  }

  /** Browsers allow sound only from a first touch on; which part of the touch counts differs. */
  unlock(): void {
    this.isUnlocked = true;
    if (this.context?.state === 'suspended') this.resume();
  }

  suspend(): void {
    void this.context?.suspend();
  }

  resume(): void {
    if (this.isUnlocked) this.context?.resume().catch((error: unknown) => console.warn('Sound stays off:', error));
  }
}

class DecodedSound implements HostSound {
  constructor(
    private readonly context: AudioContext,
    private buffer: AudioBuffer | null,
  ) {}

  get duration(): number {
    return this.buffer?.duration ?? 0;
  }

  get bytes(): number {
    return this.buffer ? this.buffer.length * this.buffer.numberOfChannels * 4 : 0;
  }

  play(options: PlayOptions): HostVoice {
    // What can't sound now would all sound at once later; only music may wait for its turn.
    const isSilent = !this.buffer || (this.context.state !== 'running' && !options.loop);
    return isSilent ? silentVoice(this.duration, options) : new Voice(this.context, this.buffer!, options);
  }

  release(): void {
    this.buffer = null;
  }
}

function silentVoice(seconds: number, { volume, onEnd }: PlayOptions): HostVoice {
  const timer = setTimeout(() => onEnd?.(), seconds * 1000);
  return { volume, pause() {}, resume() {}, stop: () => clearTimeout(timer) };
}

class Voice implements HostVoice {
  private readonly gain: GainNode;
  private source: AudioBufferSourceNode | null = null;
  /** Where the sound stands, in seconds, while it is paused. */
  private position = 0;
  private startedAt = 0;

  constructor(
    private readonly context: AudioContext,
    private readonly buffer: AudioBuffer,
    private readonly options: PlayOptions,
  ) {
    this.gain = context.createGain();
    this.gain.gain.value = options.volume;
    this.gain.connect(context.destination);
    this.resume();
  }

  get volume(): number {
    return this.gain.gain.value;
  }

  set volume(value: number) {
    this.gain.gain.value = value;
  }

  pause(): void {
    if (!this.source) return;
    this.position = (this.context.currentTime - this.startedAt) % this.buffer.duration;
    this.silence();
  }

  resume(): void {
    if (this.source) return;
    const source = this.context.createBufferSource();
    source.buffer = this.buffer;
    source.loop = this.options.loop;
    source.connect(this.gain);
    source.onended = () => {
      this.stop();
      this.options.onEnd?.();
    };
    source.start(0, this.position);
    this.startedAt = this.context.currentTime - this.position;
    this.source = source;
  }

  stop(): void {
    this.silence();
    this.gain.disconnect();
  }

  private silence(): void {
    if (!this.source) return;
    this.source.onended = null;
    this.source.stop();
    this.source.disconnect();
    this.source = null;
  }
}
