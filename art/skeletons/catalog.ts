/**
 * Every skeleton: the file that draws it, its bundle and its name. Its animations stand in that file. Kept free of imports, so
 * that asking costs nothing.
 */
export interface Entry {
  /** stem of the three files */
  name: string;
  bundle: string;
  /** module below this folder whose default export holds a maker under that name */
  source: string;
}

type Row = [source: string, bundle: string, names: string];

const rows: Row[] = [
  // the host: `idle` in the hall, `animation` while the game loads
  ['host/hall', 'module_hallscene', 'hall_host'],
  ['host/emotions', 'module_login_scene', 'login_loading'],
  ['host/emotions', 'module_mahjong_emotion', 'majiangzai1 shaoxiang_baifo01 mjzzzhuangche'],
  // thrown at a seat: `fly` on its way, `hit` where it lands, `aim` before
  ['effects/thrown', 'module_mahjong_emotion', 'emotion_boxing emotion_kiss emotion_sling emotion_cheer emotion_lash'],

  // a tapping hand for guides: `animation`
  ['effects/table', 'module_hall_common', 'finger'],
  // around the table: whose turn it is (`animation`), who deals (`animation`), light on the cloth (`normal`, `hu`)
  ['effects/table', 'module_mahjong_common', 'discard_marker dealer table_cloth'],
  ['effects/table', 'module_mahjonghlxl_sub', 'zhuanpai huanpai haopaibuhuan skeleton lianggen'],
  ['effects/calls', 'module_mahjong_action_effect', 'gangpenghuzimo'],
  ['effects/table', 'module_mahjong_action_effect', 'guafeng xiayuWeima dapai dapaiNew mj_wt_bh eff_light_bg eff_tingpai'],
  ['effects/score', 'module_mahjong_score_effect', 'score_effect numAnimation mj_piaofen_gaoji_yanhua'],
  ['effects/score', 'module_mahjong_score_effect', 'mj_piaofen_gaoji_guangxian_56 mj_piaofen_gaoji_guangxian_234'],

  // fans: those of every game, then the large ones that are fetched while nobody waits for them
  ['effects/table', 'module_mahjong_paixing_effect', 'tongyongpaixing tongyongpaixing_legacy'],
  ['effects/fans', 'module_mahjong_paixing_effect', 'tianhu dihu gangshangkaihua haidilaoyue 3DMJ_fx_jingoudiao qinglong'],
  ['effects/fans', 'module_mahjong_paixing_effect', 'paixing_haohualong paixing_longqidui paixing_qingpeng paixing_qingjingoudiao'],
  ['effects/fans', 'module_mahjong_paixing_effect_new', 'qingyise sananke sianke shisanyao lvyise ziyise qinglianqidui yisesanjiegao'],
  ['effects/fans', 'module_mahjong_paixing_effect_new', 'yisesijiegao shibaluohan paixing_shierjinchai jiulianbaodeng paixing_jiangdui'],
  ['effects/fans', 'module_mahjong_paixing_effect_new', 'haohuaqidui_hz quanda dayuwu paixing_quandanshuang dasixi da_xiao_sanyuan'],
  ['effects/fans', 'module_mahjong_paixing_effect_new', 'qingyaojiu qixingbukao'],

  // matches, stages and results
  ['effects/stages', 'module_game_begin', 'mj_bisaikaishi'],
  ['effects/stages', 'module_game_playview', 'eff_duijukaishiz'],
  ['effects/stages', 'module_game_promote', 'eff_jinji_bg eff_jinji_loop coin_taizi coin_fullscreen jinji_01 jinji_02'],
  ['host/tournament', 'module_game_promote', 'anim_jinji'],
  ['host/results', 'module_game_common', 'result_host result_lights'],
  ['effects/stages', 'module_game_tournament', 'eff_jiesuan_01 eff_jiesuan_02'],
  ['host/tournament', 'module_game_tournament', 'tournament_host'],
  ['effects/honour', 'module_honor_upgrade', 'honor_upgrade'],

  // horses: what opens their reveal, tiles that turn over and either hit or miss, their faces, how many hit, fireworks and streamers
  ['effects/horses', 'module_game_paoma', 'horse_hit horse_miss horse_faces ef_ma_number0_18 horse_fireworks horse_streamers'],
  ['effects/horses', 'module_game_paoma', 'horse_title dizhuqueren quemen_zuihouyizhang01'],
  // Harbin: the treasure tile appears (`animation`), the lock of a closed door (`loop`, `end`)
  ['effects/harbin', 'module_mahjonghaeb', 'haeb_chitingpengting loubao baozhongbao haeb_bao haeb_lock'],
];

export const catalog: Entry[] = rows.flatMap(([source, bundle, names]) => names.split(' ').map(name => ({ name, bundle, source })));
