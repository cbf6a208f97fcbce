import type { SoundAsset } from '../../engine';
import { host, type HostVoice } from '../../host';
import { sdkconst } from '../sdkconst';
import { StorageUtil } from '../utils/StorageUtil';
import { effectVolume, MAX_EFFECTS, MUSIC_VOLUME, roomForCall } from './mix';
import { LineRank, Speech } from './Speech';

declare module '../sdkconst' {
  interface Services {
    audioMgr: AudioManager;
  }
}

/** A window's own click sound and its button's are one to the ear. */
const SAME_SOUND_MS = 60;
/** What takes longer to load belongs to a moment that is over. */
const LATE_MS = 1500;
/** ms until music whose package didn't come is asked for again. */
const MUSIC_RETRY = 5000;
/** Where a bundle keeps its spoken lines. */
const VOICES = 'voices/';

/** A switch that the device remembers. */
function stored(key: string) {
  return {
    get: () => StorageUtil.getLocalData(key) === 'true',
    set: (value: boolean) => StorageUtil.setLocalData(key, value),
  };
}

/** Plays music and effects by file name and keeps the player's sound switches. */
export class AudioManager {
  private readonly musicSwitch = stored('audio_music_off');
  private readonly effectSwitch = stored('audio_effect_off');
  private readonly dialectSwitch = stored('audio_fangyan_off');
  private readonly phraseSwitch = stored('audio_duanyu_off');

  private musicFile = '';
  /** The piece that the device has been given; it may be paused. */
  private playedFile = '';
  private musicOff = this.musicSwitch.get();
  /** Somebody needs silence for sounds of his own. */
  private musicPaused = false;

  private readonly speech = new Speech(() => this.balance());
  /** What sounds, with what to do at its end. */
  private readonly effects = new Map<HostVoice, { file: string; volume: number; end: () => void }>();
  private readonly startedAt = new Map<string, number>();
  private effectsOff = this.effectSwitch.get();
  private dialectOff = this.dialectSwitch.get();
  private phrasesOff = this.phraseSwitch.get();

  constructor() {
    // Half a word said to nobody isn't finished when the player comes back.
    host.on('hide', () => this.clearPool());
  }

  /** True: no background music. */
  get isMusicPause(): boolean {
    return this.musicOff;
  }
  set isMusicPause(off: boolean) {
    this.musicOff = off;
    this.musicSwitch.set(off);
    this.updateMusic();
  }

  /** True: no sound effects; those that sound end at once. */
  get isEffectPause(): boolean {
    return this.effectsOff;
  }
  set isEffectPause(off: boolean) {
    this.effectsOff = off;
    this.effectSwitch.set(off);
    if (off) this.clearPool();
  }

  /** True: the table's voices speak Putonghua only. */
  get isFangyanPause(): boolean {
    return this.dialectOff;
  }
  set isFangyanPause(off: boolean) {
    this.dialectOff = off;
    this.dialectSwitch.set(off);
  }

  /** True: no quick phrases and emotions at the table. */
  get isDuanyuPause(): boolean {
    return this.phrasesOff;
  }
  set isDuanyuPause(off: boolean) {
    this.phrasesOff = off;
    this.phraseSwitch.set(off);
  }

  /** Voice of the table: 1 female, 2 male. */
  get sex(): number {
    return Number(StorageUtil.getLocalData('audio_sex', 1)) === 2 ? 2 : 1;
  }
  set sex(value: number) {
    StorageUtil.setLocalData('audio_sex', value);
  }

  /** Plays a piece over and over until another takes its place. */
  playMusic(file: string): void {
    this.musicFile = file;
    this.updateMusic();
  }

  pauseMusic(): void {
    this.musicPaused = true;
    this.updateMusic();
  }

  resumeMusic(): void {
    this.musicPaused = false;
    this.updateMusic();
  }

  /** `onEnd` runs once, also when there is nothing to hear. */
  playEffect(file: string, loop = false, onEnd?: (() => void) | null): void {
    if (sdkconst.assetManager.has(file) && sdkconst.assetManager.getResUnit(file)?.path.startsWith(VOICES))
      return this.playVoice(file, LineRank.Announcement, onEnd);
    const now = Date.now();
    // a clock that was set back would silence the sound until it is as late again
    const isEcho = Math.abs(now - (this.startedAt.get(file) ?? 0)) < SAME_SOUND_MS;
    if (isEcho) return onEnd?.();
    this.startedAt.set(file, now);
    this.load(file, onEnd, ({ sound }) => {
      if (this.effects.size >= MAX_EFFECTS) return onEnd?.();
      const end = () => {
        if (this.effects.delete(voice)) onEnd?.();
      };
      const volume = effectVolume(this.effects.size);
      const voice = sound.play({ volume: volume * roomForCall(this.speech.isCalling), loop, onEnd: end });
      this.effects.set(voice, { file, volume, end });
    });
  }

  playEffectRandom(files: readonly string[], loop = false, onEnd?: (() => void) | null): void {
    this.playEffect(files[Math.floor(Math.random() * files.length)] ?? '', loop, onEnd);
  }

  /** Speaks a line when nothing more important is being said. */
  playVoice(file: string, rank: LineRank, onEnd?: (() => void) | null): void {
    const line = { file, rank, askedAt: Date.now(), onEnd };
    this.load(file, onEnd, ({ sound }) => this.speech.say(line, sound));
  }

  stopEffect(file: string): void {
    this.endEffects(effect => effect.file === file);
    this.speech.stop(file);
  }

  /** Ends every sounding effect and voice. */
  clearPool(): void {
    this.endEffects(() => true);
    this.speech.stop();
  }

  private balance(): void {
    const room = roomForCall(this.speech.isCalling);
    for (const [voice, { volume }] of this.effects) voice.volume = volume * room;
  }

  private endEffects(isMeant: (effect: { file: string }) => boolean): void {
    for (const [voice, effect] of [...this.effects]) {
      if (!isMeant(effect)) continue;
      voice.stop();
      effect.end();
    }
  }

  private load(file: string, onFail: (() => void) | null | undefined, done: (asset: SoundAsset) => void): void {
    if (this.effectsOff || !file) return onFail?.();
    const askedAt = Date.now();
    sdkconst.assetManager.load<SoundAsset>(file, 'audio', null, (error, asset) => {
      if (error || !asset || this.effectsOff || Date.now() - askedAt > LATE_MS) onFail?.();
      else done(asset);
    });
  }

  private updateMusic(): void {
    const { musicFile } = this;
    const { music } = host.audio;
    if (this.musicOff || this.musicPaused || !musicFile) return music.pause();
    if (musicFile === this.playedFile) return music.resume();
    sdkconst.assetManager.locate(musicFile, address => {
      if (this.musicFile !== musicFile || this.playedFile === musicFile || this.musicOff || this.musicPaused) return;
      if (!address) return void sdkconst.timer.once(MUSIC_RETRY, this, this.updateMusic);
      this.playedFile = musicFile;
      music.play(address, MUSIC_VOLUME);
    });
  }
}
