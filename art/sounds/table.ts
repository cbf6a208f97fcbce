/**
 * Every synthesised sound: file name, bundle and the recipe that makes it.
 * Names of voices are in `art/voices/lines.ts`.
 */
import { effects } from './effects';
import { music } from './music';

export interface SoundRow {
  file: string;
  bundle: string;
  /** samples in -1..1, `RATE` of them a second */
  make: () => Float32Array;
  kind: 'effect' | 'music';
}

const ui = 'resources';
const table = 'module_mahjong_audio';
const emotion = 'module_mahjong_emotion';

const effectRows: [file: string, bundle: string, recipe: keyof typeof effects][] = [
  // windows and buttons
  ['click_general.mp3', ui, 'click'],
  ['click_return.mp3', ui, 'clickBack'],
  ['window_open.mp3', ui, 'windowOpen'],
  ['window_close.mp3', ui, 'windowClose'],
  ['notice.mp3', ui, 'notice'],
  ['coin.mp3', 'module_hall_common', 'coin'],
  ['reward.mp3', 'module_hall_common', 'reward'],
  // tiles
  ['m_ShaiZi.mp3', table, 'dice'],
  ['m_FaPai.mp3', table, 'deal'],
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
  ['m_basewin.mp3', table, 'win'],
  ['hu_zimo.mp3', table, 'winSelf'],
  ['hu_effect_rob.mp3', table, 'fanSmall'],
  ['sound_32fan.mp3', table, 'fanBig'],
  ['sound_jiehu.mp3', table, 'fanSmall'],
  ['sound_qingyisest.mp3', table, 'fanMiddle'],
  ['sound_qingyisezimo.mp3', table, 'fanMiddle'],
  ['sound_haopaibuhuan.mp3', table, 'sparkle'],
  ['sound_duogen.mp3', table, 'fanMiddle'],
  ['result_paizi.mp3', table, 'result'],
  ['result_win.mp3', table, 'resultWin'],
  ['result_lose.mp3', table, 'resultLose'],
  ['match_begin.mp3', table, 'gong'],
  // horses
  ['fanpai.mp3', table, 'flip'],
  ['zhongma.mp3', table, 'horseHit'],
  ['ma_1_3.mp3', table, 'fanMiddle'],
  ['ma_4_8.mp3', table, 'fanBig'],
  ['add_horse.mp3', table, 'hooves'],
  ['huanpaiSCF.mp3', table, 'exchange'],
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

export const sounds: SoundRow[] = [
  ...effectRows.map(([file, bundle, recipe]): SoundRow => ({ file, bundle, make: effects[recipe], kind: 'effect' })),
  { file: 'bg_lobby.mp3', bundle: 'module_hall_common', make: music.lobby, kind: 'music' },
  { file: 'bg_normal.mp3', bundle: table, make: music.table, kind: 'music' },
];
