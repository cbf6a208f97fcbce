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
];
