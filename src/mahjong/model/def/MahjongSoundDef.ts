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
} as const;

export type VoiceTable = Readonly<Record<number, readonly string[] | undefined>>;

/** Every line may have several takes. */
function voices(folder: 'girl' | 'boy'): VoiceTable {
  const take = (line: string) => `${folder}/${folder[0]}_${line}.mp3`;
  return {
    [VOICE.VOICE_CHI]: [take('chi')],
    [VOICE.VOICE_PENG]: [take('peng_01'), take('peng_02'), take('peng_03')],
    [VOICE.VOICE_GANG]: [take('gang_01'), take('gang_02')],
    [VOICE.VOICE_BUGANG]: [take('bugang')],
    [VOICE.VOICE_ANGANG]: [take('angang')],
    [VOICE.VOICE_TING]: [take('ting')],
    [VOICE.VOICE_HU]: [take('hu_01'), take('hu_02')],
    [VOICE.VOICE_ZIMO]: [take('zimo_01'), take('zimo_02'), take('zimo_03')],
    [VOICE.VOICE_YIPAODUOXIANG]: [take('yipaoduoxiang')],
    [VOICE.VOICE_HAIDILAOYUE]: [take('haidilaoyue')],
    [VOICE.VOICE_GANGKAI]: [take('gangkai_01'), take('gangkai_02'), take('gangkai_03')],
  };
}

const DIALECT_PUTONGHUA = 'putonghua';
const MAHJONG_DEFAULT = 'mahjong';

/** By game, sex and dialect. Dialects that nobody has spoken yet fall back on Putonghua. */
const VOICE_CONFIG: Readonly<Record<string, Readonly<Record<number, Readonly<Record<string, VoiceTable | undefined>>>>>> = {
  [MAHJONG_DEFAULT]: {
    [SEX_FEMALE]: { [DIALECT_PUTONGHUA]: voices('girl') },
    [SEX_MALE]: { [DIALECT_PUTONGHUA]: voices('boy') },
  },
};

export const MahjongSoundDef = {
  GAME_DISCARD: 'm_DaPai.mp3',
  GAME_TRUST: 'm_TuoGuan.mp3',
  GAME_UNTRUST: 'm_TuoGuanJieChu.mp3',
  GAME_JIESUAN_PAIZI: 'result_paizi.mp3',
  EFFECT_SCORECHANGE: 'score_change.mp3',
  EFFECT_HU_ZIMO: 'hu_zimo.mp3',
  HUANPAIYX: 'huanpaiyx.mp3',
  SOUND_BUTTON_CONFIG: { BUTTON_DEFAULT: 'click_general.mp3', BUTTON_RETURN: 'click_return.mp3' },
  EMOTION_FENNU: 'emotion_fennu.mp3',
  EMOTION_WEIQU: 'emotion_weiqu.mp3',
  EMOTION_GAOXING: 'emotion_gaoxing.mp3',
  EMOTION_SHAOXIANG: 'emotion_shaoxiang.mp3',
  EMOTION_ZHAXIN: 'emotion_zhaxin.mp3',
  EMOTION_BOXING: 'emotion_boxing.mp3',

  Effect_Peng: 'effect_peng.mp3',
  Effect_Gang: 'effect_gang.mp3',
  Effect_AnGang: 'effect_angang.mp3',

  BG_NORAML: 'bg_normal.mp3',
  BG_LOBBY: 'bg_lobby.mp3',

  ...VOICE,
  VOICE_CONFIG,
  MAHJONG_DEFAULT,
  SEX_FEMALE,
  SEX_MALE,
  DIALECT_PUTONGHUA,
  DIALECT_SICHUAN: 'sichuan',
  DIALECT_HAEB: 'haeb',
} as const;
