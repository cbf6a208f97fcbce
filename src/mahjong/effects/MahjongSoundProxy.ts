import { LineRank } from '../../framework/audio/Speech';
import { sdkconst } from '../../framework/sdkconst';
import { MahjongDef, tileRank, tileSuit } from '../model/def/MahjongDef';
import { MahjongSoundDef as Sound, type VoiceTable } from '../model/def/MahjongSoundDef';
import type { TableVoices } from '../model/voices';

const SUIT_VOICES = ['wan', 'tiao', 'tong'];
/** Heard at every hand, so that they have to be there at its first tile. */
const TABLE_SOUNDS = [Sound.GAME_DISCARD, Sound.Effect_Peng, Sound.Effect_Gang, Sound.Effect_AnGang, Sound.EFFECT_SCORECHANGE];

/** Plays what the table, the hall and the result windows let the player hear. */
export class MahjongSoundProxy implements TableVoices {
  private static _instance: MahjongSoundProxy | null = null;
  private music = '';
  private sex: number = Sound.SEX_FEMALE;
  private dialect: string = Sound.DIALECT_PUTONGHUA;
  private isFetchPlanned = false;
  private hasWelcomed = false;

  static get Instance(): MahjongSoundProxy {
    return (MahjongSoundProxy._instance ??= new MahjongSoundProxy());
  }

  playEffectByName(file: string): void {
    sdkconst.audioMgr.playEffect(file);
  }

  playVoiceByName(file: string): void {
    sdkconst.audioMgr.playVoice(file, LineRank.Announcement);
  }

  /** One take of the line, in the voice last chosen. */
  playVoiceById(voice: number): void {
    const takes = this.calls[voice] ?? [];
    if (takes.length) sdkconst.audioMgr.playVoice(takes[Math.floor(Math.random() * takes.length)], LineRank.Call);
  }

  /** A line that only the chosen dialect has; false when Putonghua is spoken. */
  playDialectLine(name: string): boolean {
    if (this.dialect === Sound.DIALECT_PUTONGHUA) return false;
    sdkconst.audioMgr.playVoice(this.spokenFile(name), LineRank.Announcement);
    return true;
  }

  playTileVoice(tile: number): void {
    const suit = SUIT_VOICES[tileSuit(tile)];
    const name = tile === MahjongDef.HONGZHONGHUN_TILE_ID ? 'hongzhong' : suit && `${suit}${tileRank(tile) + 1}`;
    if (name && tile > 0) sdkconst.audioMgr.playVoice(this.spokenFile(name), LineRank.Tile);
  }

  playBg(file: string): void {
    this.music = file;
    sdkconst.audioMgr.playMusic(file);
  }

  getBgPath(): string {
    return this.music;
  }

  /** Once a run, when the player comes into the hall. */
  playWelcomeEffect(): void {
    if (this.hasWelcomed) return;
    this.hasWelcomed = true;
    this.playVoiceByName(Sound.WELCOME);
  }

  stopWelcomeEffect(): void {
    sdkconst.audioMgr.stopEffect(Sound.WELCOME);
  }

  /** `SEX_FEMALE` or `SEX_MALE`, the same numbers as in the player's settings. */
  setSex(sex: number): void {
    this.sex = sex === Sound.SEX_MALE ? Sound.SEX_MALE : Sound.SEX_FEMALE;
    this.fetchSounds();
  }

  /** Null is Putonghua. */
  setDialect(dialect: string | null): void {
    this.dialect = dialect ?? Sound.DIALECT_PUTONGHUA;
    this.fetchSounds();
  }

  /** What the chosen voice says, by voice id. */
  private get calls(): VoiceTable {
    const spoken = Sound.VOICE_CONFIG[Sound.MAHJONG_DEFAULT][this.sex];
    return { ...spoken[Sound.DIALECT_PUTONGHUA], ...spoken[this.dialect] };
  }

  private spokenFile(name: string): string {
    const prefix = Sound.VOICE_PREFIX[this.sex];
    return `${prefix[this.dialect] ?? prefix[Sound.DIALECT_PUTONGHUA]}${name}.mp3`;
  }

  /** Sex and dialect are chosen when a game is entered, one after the other; the voices are fetched for both. */
  private fetchSounds(): void {
    if (this.isFetchPlanned) return;
    this.isFetchPlanned = true;
    queueMicrotask(() => {
      this.isFetchPlanned = false;
      const tiles = SUIT_VOICES.flatMap(suit => Array.from({ length: 9 }, (_, i) => `${suit}${i + 1}`));
      const spoken = [...tiles, 'hongzhong'].map(name => this.spokenFile(name));
      const calls = Object.values(this.calls).flatMap(takes => takes ?? []);
      for (const file of [...TABLE_SOUNDS, ...spoken, ...calls]) sdkconst.assetManager.preload(file, 'audio', null, () => {});
    });
  }
}
