import type { HostAudio, HostMusic, HostSound, HostVoice } from '../Host';
import { fetchFile } from '../http';
import { MusicDecks } from '../MusicDecks';
import { ElementDeck } from './ElementDeck';

type PlayOptions = Parameters<HostSound['play']>[0];

/** Null where nothing can sound. */
function openContext(): AudioContext | null {
  try {
    return new AudioContext();
  } catch (error) {
    console.warn('This device plays no sounds:', error);
    return null;
  }
}

const SILENT_SOUND: HostSound = { duration: 0, bytes: 0, play: options => silentVoice(0, options), release() {} };
const NO_MUSIC: HostMusic = { play() {}, pause() {}, resume() {}, stop() {} };

/** Short sounds decoded into memory, long ones read while they play; the browser mixes them. */
export class WebAudio implements HostAudio {
  private readonly context = openContext();
  private readonly decks = this.context && new MusicDecks(new ElementDeck(this.context), new ElementDeck(this.context));
  readonly music = this.decks ?? NO_MUSIC;
  private isUnlocked = false;

  async load(path: string): Promise<HostSound> {
    if (!this.context) return SILENT_SOUND;
    const answer = await fetchFile(path);
    return new DecodedSound(this.context, await this.context.decodeAudioData(await answer.arrayBuffer()));
  }

  /** Browsers allow sound only from a first touch on; which part of the touch counts differs. A phone call may end it again. */
  unlock(): void {
    const isFirst = !this.isUnlocked || this.context?.state !== 'running';
    this.isUnlocked = true;
    if (!isFirst) return;
    this.openOutput();
    this.decks?.unlock();
  }

  suspend(): void {
    this.decks?.suspend();
    void this.context?.suspend();
  }

  resume(): void {
    if (this.isUnlocked) this.openOutput();
    this.decks?.comeBack();
  }

  private openOutput(): void {
    this.context?.resume().catch((error: unknown) => console.warn('Sound stays off:', error));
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
    this.gain.gain.setTargetAtTime(value, this.context.currentTime, 0.01);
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
