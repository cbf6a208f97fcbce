import type { TableVoices } from '../../framework/helpers/GameGuide';
import { sdkconst } from '../../framework/sdkconst';
import { MahjongDef, tileRank, tileSuit } from '../model/def/MahjongDef';
import { MahjongSoundDef as Sound } from '../model/def/MahjongSoundDef';

const SUIT_VOICES = ['wan', 'tiao', 'tong'];

/** Plays what the table, the hall and the result windows let the player hear. */
export class MahjongSoundProxy implements TableVoices {
  private static _instance: MahjongSoundProxy | null = null;
  private music = '';
  private sex: number = Sound.SEX_FEMALE;
  private dialect: string = Sound.DIALECT_PUTONGHUA;

  static get Instance(): MahjongSoundProxy {
    return (MahjongSoundProxy._instance ??= new MahjongSoundProxy());
  }

  playEffectByName(file: string): void {
    sdkconst.audioMgr.playEffect(file);
  }

  playEffectById(file: string): void {
    this.playEffectByName(file);
  }

  playVoiceByName(file: string): void {
    this.playEffectByName(file);
  }

  /** One take of the line, in the voice last chosen. */
  playVoiceById(voice: number): void {
    const spoken = Sound.VOICE_CONFIG[Sound.MAHJONG_DEFAULT][this.sex];
    sdkconst.audioMgr.playEffectRandom((spoken[this.dialect] ?? spoken[Sound.DIALECT_PUTONGHUA])?.[voice] ?? []);
  }

  playTileVoice(tile: number): void {
    const suit = SUIT_VOICES[tileSuit(tile)];
    const name = tile === MahjongDef.HONGZHONGHUN_TILE_ID ? 'hongzhong' : suit && `${suit}${tileRank(tile) + 1}`;
    if (name && tile > 0) this.playVoiceByName(`${this.sex === Sound.SEX_MALE ? 'boy' : 'girl'}/${name}.mp3`);
  }

  playBg(file: string): void {
    this.music = file;
    sdkconst.audioMgr.playMusic(file);
  }

  getBgPath(): string {
    return this.music;
  }

  /** `SEX_FEMALE` or `SEX_MALE`, the same numbers as in the player's settings. */
  setSex(sex: number): void {
    this.sex = sex === Sound.SEX_MALE ? Sound.SEX_MALE : Sound.SEX_FEMALE;
  }

  /** Null is Putonghua. */
  setDialect(dialect: string | null): void {
    this.dialect = dialect ?? Sound.DIALECT_PUTONGHUA;
  }
}
