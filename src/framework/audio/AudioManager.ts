import type { HostVoice } from '../../host';
import type { SoundAsset } from '../../engine';
import { sdkconst } from '../sdkconst';
import { StorageUtil } from '../utils/StorageUtil';

declare module '../sdkconst' {
  interface Services {
    audioMgr: AudioManager;
  }
}

const MUSIC_VOLUME = 0.5;
/** A window's own click sound and its button's are one to the ear. */
const SAME_SOUND_MS = 60;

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
  private music: HostVoice | null = null;
  private musicOff = this.musicSwitch.get();
  /** Somebody needs silence for sounds of his own. */
  private musicPaused = false;

  /** What sounds, with what to do at its end. */
  private readonly effects = new Map<HostVoice, () => void>();
  private readonly startedAt = new Map<string, number>();
  private effectsOff = this.effectSwitch.get();
  private dialectOff = this.dialectSwitch.get();
  private phrasesOff = this.phraseSwitch.get();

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
    if (file === this.musicFile) return;
    this.stopMusic();
    this.musicFile = file;
    sdkconst.assetManager.load<SoundAsset>(file, 'audio', null, (error, asset) => {
      if (this.musicFile !== file || this.music) return;
      if (error || !asset) {
        this.musicFile = '';
        return;
      }
      this.music = asset.sound.play({ volume: MUSIC_VOLUME, loop: true });
      this.updateMusic();
    });
  }

  stopMusic(): void {
    this.musicFile = '';
    this.music?.stop();
    this.music = null;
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
    const now = Date.now();
    const isEcho = now - (this.startedAt.get(file) ?? 0) < SAME_SOUND_MS;
    if (this.effectsOff || isEcho || !file) return onEnd?.();
    this.startedAt.set(file, now);
    sdkconst.assetManager.load<SoundAsset>(file, 'audio', null, (error, asset) => {
      if (error || !asset || this.effectsOff) return onEnd?.();
      const end = () => {
        if (this.effects.delete(voice)) onEnd?.();
      };
      const voice = asset.sound.play({ volume: 1, loop, onEnd: end });
      this.effects.set(voice, end);
    });
  }

  playEffectRandom(files: readonly string[], loop = false, onEnd?: (() => void) | null): void {
    this.playEffect(files[Math.floor(Math.random() * files.length)] ?? '', loop, onEnd);
  }

  /** Ends every sounding effect. */
  clearPool(): void {
    for (const [voice, end] of [...this.effects]) {
      voice.stop();
      end();
    }
  }

  private updateMusic(): void {
    if (this.musicOff || this.musicPaused) this.music?.pause();
    else this.music?.resume();
  }
}
