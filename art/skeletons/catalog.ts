/** Which file draws which skeleton, and the bundle it belongs to. Kept free of imports, so that asking costs nothing. */
export interface Entry {
  /** file stem of the three files */
  name: string;
  bundle: string;
  /** module below this folder whose default export holds a maker under that name */
  source: string;
}

const from = (source: string, bundle: string, ...names: string[]): Entry[] => names.map(name => ({ name, bundle, source }));

export const catalog: Entry[] = [
  ...from('host/hall', 'module_hallscene', 'hall_host'),
  ...from('effects/calls', 'module_mahjong_action_effect', 'gangpenghuzimo'),
  ...from(
    'effects/fans',
    'module_mahjong_paixing_effect',
    'tianhu',
    'dihu',
    'gangshangkaihua',
    'haidilaoyue',
    '3DMJ_fx_jingoudiao',
    'qinglong',
    'paixing_haohualong',
    'paixing_longqidui',
    'paixing_qingpeng',
    'paixing_qingjingoudiao',
  ),
  ...from(
    'effects/fans',
    'module_mahjong_paixing_effect_new',
    'qingyise',
    'sananke',
    'sianke',
    'shisanyao',
    'lvyise',
    'ziyise',
    'qinglianqidui',
    'yisesanjiegao',
    'yisesijiegao',
    'shibaluohan',
    'paixing_shierjinchai',
    'jiulianbaodeng',
    'paixing_jiangdui',
    'quanda',
    'dayuwu',
    'paixing_quandanshuang',
    'dasixi',
    'da_xiao_sanyuan',
    'qingyaojiu',
    'qixingbukao',
  ),
  ...from(
    'effects/table',
    'module_mahjong_action_effect',
    'guafeng',
    'xiayuWeima',
    'dapai',
    'dapaiNew',
    'mj_wt_bh',
    'eff_light_bg',
    'eff_tingpai',
  ),
  ...from('effects/table', 'module_mahjong_paixing_effect', 'tongyongpaixing', 'tongyongpaixing_legacy'),
  ...from('effects/table', 'module_mahjong_common', 'discard_marker', 'dealer', 'table_cloth'),
  ...from('effects/table', 'module_mahjonghlxl_sub', 'zhuanpai', 'huanpai', 'haopaibuhuan', 'skeleton', 'lianggen'),
  ...from('effects/table', 'module_hall_common', 'finger'),
  ...from(
    'effects/score',
    'module_mahjong_score_effect',
    'score_effect',
    'numAnimation',
    'mj_piaofen_gaoji_yanhua',
    'mj_piaofen_gaoji_guangxian_56',
    'mj_piaofen_gaoji_guangxian_234',
  ),
  ...from('effects/stages', 'module_game_begin', 'mj_bisaikaishi'),
  ...from('effects/stages', 'module_game_playview', 'eff_duijukaishiz'),
  ...from(
    'effects/stages',
    'module_game_promote',
    'eff_jinji_bg',
    'eff_jinji_loop',
    'coin_taizi',
    'coin_fullscreen',
    'jinji_01',
    'jinji_02',
  ),
  ...from('effects/stages', 'module_game_tournament', 'eff_jiesuan_01', 'eff_jiesuan_02'),
  ...from('host/emotions', 'module_login_scene', 'login_loading'),
  ...from('host/emotions', 'module_mahjong_emotion', 'majiangzai1', 'shaoxiang_baifo01', 'mjzzzhuangche'),
];
