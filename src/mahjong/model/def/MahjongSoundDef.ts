/** File names of the table's sounds, and what its voices say. */

/** Values of the player's own voice setting. */
const SEX_FEMALE = 1;
const SEX_MALE = 2;

const VOICE = {
  VOICE_CHI: 1,
  VOICE_PENG: 2,
  VOICE_GANG: 3,
  VOICE_BUGANG: 4,
  VOICE_ANGANG: 5,
  VOICE_TING: 6,
  VOICE_HU: 7,
  VOICE_ZIMO: 8,
  VOICE_YIPAODUOXIANG: 9,
  VOICE_HAIDILAOYUE: 12,
  VOICE_GANGKAI: 14,
  /** With the number of a phrase, from 1. */
  VOICE_CHAT: 20,
} as const;

export type VoiceTable = Readonly<Record<number, readonly string[] | undefined>>;

const DIALECT_PUTONGHUA = 'putonghua';
const DIALECT_SICHUAN = 'sichuan';
const DIALECT_HAEB = 'haeb';
const MAHJONG_DEFAULT = 'mahjong';

/** What a file's name begins with, by sex and dialect; a tile's name follows: `boy/wan1.mp3`. */
const VOICE_PREFIX: Readonly<Record<number, Readonly<Record<string, string | undefined>>>> = {
  [SEX_FEMALE]: { [DIALECT_PUTONGHUA]: 'girl/', [DIALECT_SICHUAN]: 'sichuan/girl/', [DIALECT_HAEB]: 'haeb_fe_' },
  [SEX_MALE]: { [DIALECT_PUTONGHUA]: 'boy/', [DIALECT_SICHUAN]: 'sichuan/boy/', [DIALECT_HAEB]: 'haeb_ma_' },
};

/** Every line may have several takes. */
function voices(sex: number, dialect: string): VoiceTable {
  const takes = (...lines: string[]) => lines.map(line => `${VOICE_PREFIX[sex][dialect]}${sex === SEX_MALE ? 'b' : 'g'}_${line}.mp3`);
  return {
    [VOICE.VOICE_CHI]: takes('chi'),
    [VOICE.VOICE_PENG]: takes('peng_01', 'peng_02', 'peng_03'),
    [VOICE.VOICE_GANG]: takes('gang_01', 'gang_02'),
    [VOICE.VOICE_BUGANG]: takes('bugang'),
    [VOICE.VOICE_ANGANG]: takes('angang'),
    [VOICE.VOICE_TING]: takes('ting'),
    [VOICE.VOICE_HU]: takes('hu_01', 'hu_02'),
    [VOICE.VOICE_ZIMO]: takes('zimo_01', 'zimo_02', 'zimo_03'),
    [VOICE.VOICE_YIPAODUOXIANG]: takes('yipaoduoxiang'),
    [VOICE.VOICE_HAIDILAOYUE]: takes('haidilaoyue'),
    [VOICE.VOICE_GANGKAI]: takes('gangkai_01', 'gangkai_02', 'gangkai_03'),
  };
}

/** Harbin has fewer calls, and six phrases to chat with. */
function harbinVoices(sex: number): VoiceTable {
  const takes = (...lines: string[]) => lines.map(line => `${VOICE_PREFIX[sex][DIALECT_HAEB]}${line}.mp3`);
  const phrases = [1, 2, 3, 4, 5, 6].map(n => [VOICE.VOICE_CHAT + n, [`${sex === SEX_MALE ? 'b' : 'g'}_haebchat${n}.mp3`]] as const);
  return {
    [VOICE.VOICE_CHI]: takes('chi'),
    [VOICE.VOICE_PENG]: takes('peng', 'peng2'),
    [VOICE.VOICE_GANG]: takes('gang'),
    [VOICE.VOICE_BUGANG]: takes('gang'),
    [VOICE.VOICE_ANGANG]: takes('angang'),
    [VOICE.VOICE_TING]: takes('ting'),
    [VOICE.VOICE_HU]: takes('hu', 'hu2'),
    [VOICE.VOICE_ZIMO]: takes('zimo', 'zimothree'),
    ...Object.fromEntries(phrases),
  };
}

const voicesOf = (sex: number) => ({
  [DIALECT_PUTONGHUA]: voices(sex, DIALECT_PUTONGHUA),
  [DIALECT_SICHUAN]: voices(sex, DIALECT_SICHUAN),
  [DIALECT_HAEB]: harbinVoices(sex),
});

/** By game, sex and dialect. What a dialect doesn't have is said in Putonghua. */
const VOICE_CONFIG: Readonly<Record<string, Readonly<Record<number, Readonly<Record<string, VoiceTable | undefined>>>>>> = {
  [MAHJONG_DEFAULT]: { [SEX_FEMALE]: voicesOf(SEX_FEMALE), [SEX_MALE]: voicesOf(SEX_MALE) },
};

export const MahjongSoundDef = {
  GAME_DISCARD: 'm_DaPai.mp3',
  /** Once a second at the end of the user's time. */
  GAME_CLOCK: 'm_DaoJiShi.mp3',
  GAME_TRUST: 'm_TuoGuan.mp3',
  GAME_UNTRUST: 'm_TuoGuanJieChu.mp3',
  GAME_JIESUAN_PAIZI: 'result_paizi.mp3',
  EFFECT_SCORECHANGE: 'score_change.mp3',
  EFFECT_HU_ZIMO: 'hu_zimo.mp3',
  HUANPAIYX: 'huanpaiyx.mp3',
  /** The user alone keeps a suit, and most of his hand is of it. */
  DUZHANYISE: 'duzhanyise.mp3',
  SOUND_BUTTON_CONFIG: { BUTTON_DEFAULT: 'click_general.mp3', BUTTON_RETURN: 'click_return.mp3' },
  EMOTION_FENNU: 'emotion_fennu.mp3',
  EMOTION_WEIQU: 'emotion_weiqu.mp3',
  EMOTION_GAOXING: 'emotion_gaoxing.mp3',
  EMOTION_SHAOXIANG: 'emotion_shaoxiang.mp3',
  EMOTION_ZHAXIN: 'emotion_zhaxin.mp3',
  EMOTION_BOXING: 'emotion_boxing.mp3',
  EMOTION_KISS: 'emotion_kiss.mp3',
  EMOTION_SLING: 'emotion_sling.mp3',
  EMOTION_CHEER: 'emotion_cheer.mp3',
  EMOTION_LASH: 'emotion_lash.mp3',

  Effect_Peng: 'effect_peng.mp3',
  Effect_Gang: 'effect_gang.mp3',
  Effect_AnGang: 'effect_angang.mp3',

  BG_NORAML: 'bg_normal.mp3',
  BG_LOBBY: 'bg_lobby.mp3',
  WELCOME: 'welcome.mp3',

  ...VOICE,
  VOICE_CONFIG,
  VOICE_PREFIX,
  MAHJONG_DEFAULT,
  SEX_FEMALE,
  SEX_MALE,
  DIALECT_PUTONGHUA,
  DIALECT_SICHUAN,
  DIALECT_HAEB,
} as const;
