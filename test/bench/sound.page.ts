import { loudness } from '../../art/sounds/loudness';
import { sdkconst } from '../../src/framework/sdkconst';
import { host, type HostAudio, type HostMusic, type HostSound, type HostVoice } from '../../src/host';
import { MahjongSoundProxy } from '../../src/mahjong/effects/MahjongSoundProxy';
import { MahjongSoundDef as Sound } from '../../src/mahjong/model/def/MahjongSoundDef';

const RATE = 48000;
const STEP_MS = 10;
const MUSIC_FROM = 20;

interface Heard {
  isVoice: boolean;
  samples: Float32Array;
  /** Samples from the recording's start. */
  start: number;
  end: number;
  /** With the samples at which they begin, the newest first. */
  volumes: [from: number, volume: number][];
  onEnd?: () => void;
}

/** Plays what the program asks for into memory, on a clock of its own. */
class Recorder implements HostAudio {
  heard: Heard[] = [];
  /** ms since the recording's start */
  now = 0;
  /** ms of all recordings before this one */
  private before = 0;
  private background: Heard | null = null;

  readonly music: HostMusic = {
    play: (path, volume) => {
      void this.decode(path).then(
        samples => (this.background = { isVoice: false, samples, start: 0, end: Infinity, volumes: [[0, volume]] }),
      );
    },
    pause() {},
    resume() {},
    stop() {},
  };
  get hasMusic(): boolean {
    return this.background !== null;
  }

  async load(path: string): Promise<HostSound> {
    const samples = await this.decode(path);
    const play: HostSound['play'] = ({ volume, onEnd }): HostVoice => {
      const start = this.position;
      const volumes: Heard['volumes'] = [[start, volume]];
      const sound: Heard = { isVoice: path.includes('/voices/'), samples, start, end: start + samples.length, volumes, onEnd };
      this.heard.push(sound);
      const stop = () => Object.assign(sound, { end: Math.min(sound.end, this.position), onEnd: undefined });
      const change = (next: number) => void volumes.unshift([this.position, next]);
      return {
        get volume() {
          return volumes[0][1];
        },
        set volume(next) {
          change(next);
        },
        pause() {},
        resume() {},
        stop,
      };
    };
    return { duration: samples.length / RATE, bytes: 0, play, release() {} };
  }

  /** Samples since the recording's start. */
  private get position(): number {
    return Math.round((this.now * RATE) / 1000);
  }

  get time(): number {
    return this.before + this.now;
  }

  unlock(): void {}
  suspend(): void {}
  resume(): void {}

  /** Runs a moment of the game; `moves` are done at their times, in ms. */
  async record(length: number, moves: [at: number, move: () => void][]): Promise<void> {
    this.heard = [];
    this.before += this.now + 1000;
    for (this.now = 0; this.now < length; this.now += STEP_MS) {
      for (const [at, move] of moves) if (at === this.now) move();
      for (const sound of this.heard) {
        if (!sound.onEnd || sound.end > this.position) continue;
        const { onEnd } = sound;
        sound.onEnd = undefined;
        onEnd();
      }
      // loaded sounds are handed over a moment later
      await new Promise(resolve => setTimeout(resolve));
    }
  }

  mix(isMeant: (sound: Heard) => boolean): Float32Array {
    const out = new Float32Array(this.position);
    for (const sound of [...this.heard, this.background!].filter(isMeant)) {
      const offset = sound === this.background ? MUSIC_FROM * RATE : 0;
      const end = Math.min(out.length, sound.end);
      for (let i = sound.start; i < end; i++) {
        const [, volume] = sound.volumes.find(([from]) => from <= i)!;
        out[i] += volume * (sound.samples[i - sound.start + offset] ?? 0);
      }
    }
    return out;
  }

  private async decode(path: string): Promise<Float32Array> {
    const data = await (await fetch(path)).arrayBuffer();
    const sound = await new OfflineAudioContext(1, 1, RATE).decodeAudioData(data);
    const channels = Array.from({ length: sound.numberOfChannels }, (_, i) => sound.getChannelData(i));
    return channels[0].map((_, i) => channels.reduce((sum, channel) => sum + channel[i], 0) / channels.length);
  }
}

const table = MahjongSoundProxy.Instance;
const discard = (tile: number) => () => {
  table.playTileVoice(tile);
  table.playEffectByName(Sound.GAME_DISCARD);
};
const play =
  (...files: string[]) =>
  () =>
    files.forEach(file => table.playEffectByName(file));

/** The busiest moments of a hand. */
const moments: Record<string, [at: number, move: () => void][]> = {
  'three discards within a second': [
    [0, discard(0x001)],
    [300, discard(0x121)],
    [600, discard(0x241)],
  ],
  'peng on a discard': [
    [0, discard(0x041)],
    [
      300,
      () => {
        table.playEffectByName(Sound.Effect_Peng);
        table.playVoiceById(Sound.VOICE_PENG);
      },
    ],
    [900, discard(0x131)],
  ],
  'self-drawn win, coins flying': [
    [0, () => table.playVoiceById(Sound.VOICE_ZIMO)],
    [0, play('g_zimo_01.mp3', Sound.EFFECT_HU_ZIMO)],
    [900, play('m_qingwin_zimo.mp3', 'm_basewin.mp3')],
    [1000, play(Sound.EFFECT_SCORECHANGE)],
    [1200, play(Sound.EFFECT_SCORECHANGE)],
  ],
  'three winners on one discard': [
    [0, discard(0x081)],
    [200, () => table.playVoiceById(Sound.VOICE_YIPAODUOXIANG)],
    [200, play('m_basewin.mp3', 'sound_32fan.mp3', 'hu_effect_rob.mp3', Sound.EFFECT_SCORECHANGE)],
    [1300, play('qidui.mp3', Sound.EFFECT_SCORECHANGE)],
    [1500, play('result_win.mp3')],
  ],
};

const decibels = (value: number) => 20 * Math.log10(value);

export async function run(): Promise<Record<string, string>> {
  const recorder = new Recorder();
  Object.assign(host, { audio: recorder });
  Object.assign(Date, { now: () => 1e12 + recorder.time });
  Object.assign(Math, { random: () => 0 });
  table.playBg(Sound.BG_NORAML);
  while (!recorder.hasMusic) await new Promise(resolve => setTimeout(resolve, 10));

  const figures: Record<string, string> = {};
  for (const [name, moves] of Object.entries(moments)) {
    // the first time only loads the sounds
    for (let round = 0; round < 2; round++) {
      sdkconst.audioMgr.clearPool();
      await recorder.record(4000, moves);
      await new Promise(resolve => setTimeout(resolve, 300));
    }
    const all = recorder.mix(() => true);
    const spoken = recorder.heard.filter(sound => sound.isVoice);
    const level = (isMeant: (sound: Heard) => boolean) => {
      const mixed = recorder.mix(isMeant);
      const parts = spoken.flatMap(({ start, end }) => [...mixed.subarray(start, end)]);
      return loudness(Float32Array.from(parts), RATE);
    };
    const above = level(sound => sound.isVoice) - level(sound => !sound.isVoice);
    const peak = decibels(all.reduce((most, value) => Math.max(most, Math.abs(value)), 0));
    figures[name] = `peak ${peak.toFixed(1)} dB, ${loudness(all, RATE).toFixed(1)} LUFS, voice ${above.toFixed(1)} dB above the rest (${
      recorder.heard.length
    } sounds, ${spoken.length} spoken)`;
  }
  return figures;
}
