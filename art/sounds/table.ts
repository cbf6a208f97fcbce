/** Every synthesised sound: file name, bundle and the recipe that makes it. Spoken lines are in `art/voices/`, music in `art/music/`. */
import { effects } from './effects';

export interface SoundRow {
  file: string;
  bundle: string;
  /** samples in -1..1, `RATE` of them a second */
  make: () => Float32Array;
}

const ui = 'resources';
const table = 'module_mahjong_audio';
const emotion = 'module_mahjong_emotion';

const effectRows: [file: string, bundle: string, recipe: keyof typeof effects][] = [
  // windows and buttons
  ['click_general.mp3', ui, 'click'],
  ['click_return.mp3', ui, 'clickBack'],
  ['notice.mp3', ui, 'notice'],
  ['coin.mp3', 'module_hall_common', 'coin'],
  // tiles
  ['m_ShaiZi.mp3', table, 'dice'],
  ['m_MoPai.mp3', table, 'draw'],
  ['m_PaiTanQi.mp3', table, 'lift'],
  ['m_DaPai.mp3', table, 'discard'],
  ['effect_peng.mp3', table, 'claim'],
  ['effect_gang.mp3', table, 'kong'],
  ['effect_angang.mp3', table, 'kongHidden'],
  ['huanpaiyx.mp3', table, 'exchange'],
  // events of the table
  ['m_DaoJiShi.mp3', table, 'tick'],
  ['m_TuoGuan.mp3', table, 'trustOn'],
  ['m_TuoGuanJieChu.mp3', table, 'trustOff'],
  ['guafengyx.mp3', table, 'wind'],
  ['xiayuyx.mp3', table, 'rain'],
  ['score_change.mp3', table, 'coins'],
  ['sound_haopaibuhuan.mp3', table, 'sparkle'],
  ['result_paizi.mp3', table, 'result'],
  ['match_begin.mp3', table, 'gong'],
  // horses
  ['fanpai.mp3', table, 'flip'],
  ['zhongma.mp3', table, 'horseHit'],
  ['add_horse.mp3', table, 'hooves'],
  // emotions thrown over the table
  ['emotion_fennu.mp3', emotion, 'angry'],
  ['emotion_weiqu.mp3', emotion, 'sad'],
  ['emotion_gaoxing.mp3', emotion, 'happy'],
  ['emotion_shaoxiang.mp3', emotion, 'incense'],
  ['emotion_zhaxin.mp3', emotion, 'crash'],
  ['emotion_boxing.mp3', emotion, 'punch'],
  ['emotion_kiss.mp3', emotion, 'kiss'],
  ['emotion_sling.mp3', emotion, 'sling'],
  ['emotion_cheer.mp3', emotion, 'cheer'],
  ['emotion_lash.mp3', emotion, 'lash'],
];

export const sounds = effectRows.map(([file, bundle, recipe]): SoundRow => ({ file, bundle, make: effects[recipe] }));
