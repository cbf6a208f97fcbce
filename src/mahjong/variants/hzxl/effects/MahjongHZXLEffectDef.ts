import { type EffectConfig, flyingName, grandFan } from '../../../effects/def/EffectConfig';
import type { GameEffects } from '../../../effects/def/GameEffects';
import { MahjongLocalEffectIds as Id } from '../../../effects/def/MahjongLocalEffectIds';
import { MahjongEffectDef as Table } from '../../../model/def/MahjongEffectDef';
import { HZXLFan as Fan, HZXLNoWin, HZXLWinMode as Win, SLOT_NAME } from '../def/HZXLFanDef';
import { MahjongHZXLSoundDef as Sound } from '../def/MahjongHZXLSoundDef';

/** The common effects of the game's fans and ways to win. */
export const HZXL_LOCAL_TO_COMMON_EFFECT_ID: Readonly<Record<number, number | undefined>> = {
  [Win.WIN_MODE_PAO_HU]: Id.EF_MODE_DianPao,
  [Win.WIN_MODE_ZI_MO]: Id.EF_MODE_ZiMo,
  [Win.WIN_MODE_KON_KAI]: Id.EF_MODE_GangKai,
  [Win.WIN_MODE_KON_PAO]: Id.EF_MODE_GangPao,
  [Win.WIN_MODE_QIANG_KON_HU]: Id.EF_MODE_QiangGang,
  [Win.WIN_MODE_HAI_DI]: Id.EF_MODE_HaiDiLao,
  [Win.WIN_MODE_HAI_DI_PAO]: Id.EF_MODE_HaiDiPao,
  [Win.WIN_MODE_TIAN_HU]: Id.EF_FAN_TianHu,
  [Fan.WIN_TYPE_PING_HU]: Id.EF_FAN_PingHu,
  [Fan.WIN_TYPE_PON_PON_HU]: Id.EF_FAN_PengPengHu,
  [Fan.WIN_TYPE_QI_DUI]: Id.EF_FAN_QiDui,
  [Fan.WIN_TYPE_QIN_YI_SE]: Id.EF_FAN_QingYiSe,
  [Fan.WIN_TYPE_LONG_QI_DUI]: Id.EF_FAN_LongQiDui,
  [Fan.WIN_TYPE_JIN_GOU_DIAO]: Id.EF_FAN_JinGouGou,
  [Fan.WIN_TYPE_JIU_LIAN_BAO_DENG]: Id.EF_FAN_JiuLianBaoDeng,
  [Fan.WIN_TYPE_SHI_BA_LUO_HAN]: Id.EF_FAN_ShiBaLuoHan,
  [Fan.WIN_TYPE_QING_YAO_JIU]: Id.EF_FAN_QingYaoJiu,
  [Fan.WIN_TYPE_LIAN_QI_DUI]: Id.EF_FAN_LianQiDui,
  [Fan.WIN_TYPE_LV_YI_SE]: Id.EF_FAN_LvYiSe,
  [Fan.WIN_TYPE_SAN_LONG_QI_DUI]: Id.EF_FAN_SanLongQiDui,
  [Fan.WIN_TYPE_SI_AN_KE]: Id.EF_FAN_SiAnKe,
  [Fan.WIN_TYPE_SHI_ER_JIN_CHA]: Id.EF_FAN_ShiErJinCha,
  [Fan.WIN_TYPE_SHUANG_LONG_QI_DUI]: Id.EF_FAN_ShuangLongQiDui,
  [Fan.WIN_TYPE_SI_JIE_GAO]: Id.EF_FAN_SiJieGao,
  [Fan.WIN_TYPE_JIANG_DUI]: Id.EF_FAN_JiangDui,
  [Fan.WIN_TYPE_DI_HE]: Id.EF_FAN_DiHu,
  [Fan.WIN_TYPE_SAN_JIE_GAO]: Id.EF_FAN_SanJieGao,
  [Fan.WIN_TYPE_QUAN_XIAO]: Id.EF_FAN_QuanXiao,
  [Fan.WIN_TYPE_QUAN_ZHONG]: Id.EF_FAN_QuanZhong,
  [Fan.WIN_TYPE_QUAN_DA]: Id.EF_FAN_QuanDa,
  [Fan.WIN_TYPE_SAN_AN_KE]: Id.EF_FAN_SanAnKe,
  [Fan.WIN_TYPE_DA_YU_WU]: Id.EF_FAN_DaYuWu,
  [Fan.WIN_TYPE_XIAO_YU_WU]: Id.EF_FAN_XiaoYuWu,
  [Fan.WIN_TYPE_QUAN_DAN]: Id.EF_FAN_QuanDan,
  [Fan.WIN_TYPE_QUAN_SHUANG]: Id.EF_FAN_QuanShuang,
  [Fan.WIN_TYPE_QUAN_DAI_YAO]: Id.EF_FAN_QuanDaiYao,
  [Fan.WIN_TYPE_YI_TIAO_LONG]: Id.EF_FAN_YiTiaoLong,
  [Fan.WIN_TYPE_SU_HU]: Id.EF_FAN_SuHu,
  [Fan.WIN_TYPE_KAN_ZHANG]: Id.EF_FAN_KanZhang,
  [Fan.WIN_TYPE_YI_BAN_GAO]: Id.EF_FAN_YiBanGao,
  [Fan.WIN_TYPE_SHUANG_AN_KE]: Id.EF_FAN_ShuangAnKe,
  [Fan.WIN_TYPE_SHUANG_TONG_KE]: Id.EF_FAN_ShuangTongKe,
  [Fan.WIN_TYPE_DUAN_YAO_JIU]: Id.EF_FAN_DuanYaoJiu,
  [Fan.WIN_TYPE_LIAN_LIU]: Id.EF_FAN_LianLiu,
  [Fan.WIN_TYPE_LAO_SHAO_FU]: Id.EF_FAN_LaoShaoFu,
  [Fan.WIN_TYPE_MEN_QING]: Id.EF_FAN_MenQing,
  [Fan.WIN_TYPE_JUE_ZHANG]: Id.EF_FAN_JueZhang,
  [Fan.WIN_TYPE_BIAN_ZHANG]: Id.EF_FAN_BianZhang,
  [HZXLNoWin.WIN_TYPE_WEITING]: Id.EF_WEI_TING,
};

/** Seven pairs with kongs among them have one skeleton, which holds all their names. */
const dragonPairs = (attachment: string) =>
  grandFan('haohuaqidui_hz.json', 'haohuaqidui', { speed: 1.25, attachment, slots: ['haohuaqidui', 'haohuaqidui2'] });

const HZXL_LOCAL_OVERRIDE_EFFECT_CFG: Readonly<Record<number, EffectConfig | undefined>> = {
  [Id.EF_FAN_QingYiSe]: grandFan('qingyise.json', 'qingyise', { speed: 1.2 }),
  [Id.EF_FAN_SanAnKe]: grandFan('sananke.json', 'sananke', { speed: 1.3 }),
  [Id.EF_FAN_SiAnKe]: grandFan('sianke.json', 'sianke', { speed: 1.25 }),
  [Id.EF_FAN_ShiSanYao]: grandFan('shisanyao.json', 'shisanyao', { speed: 1.2 }),
  [Id.EF_FAN_LvYiSe]: grandFan('lvyise.json', 'lvyise', { speed: 1.2 }),
  [Id.EF_FAN_ZiYiSe]: grandFan('ziyise.json', 'ziyise'),
  [Id.EF_FAN_LianQiDui]: grandFan('qinglianqidui.json', 'qinglianqidui', { speed: 1.25 }),
  [Id.EF_FAN_SanJieGao]: grandFan('yisesanjiegao.json', 'show'),
  [Id.EF_FAN_SiJieGao]: grandFan('yisesijiegao.json', 'show', { speed: 1.25 }),
  [Id.EF_FAN_ShiBaLuoHan]: grandFan('shibaluohan.json', 'shibaluohan'),
  [Id.EF_FAN_ShiErJinCha]: grandFan('paixing_shierjinchai.json', 'show'),
  [Id.EF_FAN_JiuLianBaoDeng]: grandFan('jiulianbaodeng.json', 'jiulianbaodeng'),
  [Id.EF_FAN_JiangDui]: grandFan('paixing_jiangdui.json', 'qixingbukao', { speed: 1.25 }),
  [Id.EF_FAN_LongQiDui]: dragonPairs('longqidui'),
  [Id.EF_FAN_ShuangLongQiDui]: dragonPairs('shuanglongqidui'),
  [Id.EF_FAN_SanLongQiDui]: dragonPairs('shuanghaoqidui'),
  [Id.EF_FAN_YiTiaoLong]: flyingName('ty_yitiaolong.png'),
  [Id.EF_FAN_SuHu]: flyingName('ty_suhu.png'),
  [Id.EF_FAN_ShuangAnKe]: flyingName('ty_shuanganke.png'),
  [Id.EF_MODE_GangPao]: flyingName('ty_gangshangpao.png'),
  [Id.EF_MODE_QiangGang]: flyingName('ty_qiangganghu.png'),
  [Id.EF_FAN_QuanDa]: grandFan('quanda.json', 'quanda', { speed: 1.2 }),
  [Id.EF_FAN_QuanXiao]: grandFan('quanda.json', 'quanxiao', { speed: 1.2 }),
  [Id.EF_FAN_QuanZhong]: grandFan('quanda.json', 'quanzhong', { speed: 1.2 }),
  [Id.EF_FAN_DaYuWu]: grandFan('dayuwu.json', 'dayuwu'),
  [Id.EF_FAN_XiaoYuWu]: grandFan('dayuwu.json', 'xiaoyuwu'),
  [Id.EF_FAN_QuanDan]: grandFan('paixing_quandanshuang.json', 'xiaoyuwu'),
  [Id.EF_FAN_QuanShuang]: grandFan('paixing_quandanshuang.json', 'dayuwu'),
  [Id.EF_FAN_DaSiXi]: grandFan('dasixi.json', 'dasixi', { speed: 1.25 }),
  [Id.EF_FAN_XiaoSiXi]: grandFan('dasixi.json', 'xiaosixi', { speed: 1.25 }),
  [Id.EF_FAN_DaSanYuan]: grandFan('da_xiao_sanyuan.json', 'dasanyuan', { speed: 1.25 }),
  [Id.EF_FAN_XiaoSanYuan]: grandFan('da_xiao_sanyuan.json', 'xiaosanyuan', { speed: 1.25 }),
  [Id.EF_FAN_QingYaoJiu]: grandFan('qingyaojiu.json', 'qingyaojiu', { speed: 1.2 }),
  [Id.EF_FAN_HunYaoJiu]: grandFan('qingyaojiu.json', 'hunyaojiu', { speed: 1.2 }),
  [Id.EF_FAN_QuanBuKao]: grandFan('qixingbukao.json', 'quanbukao', { speed: 1.25 }),
  [Id.EF_FAN_QXShiSanLan]: grandFan('qixingbukao.json', 'qixingbukao', { speed: 1.25 }),
};

const KONG = ['g_gang_01.mp3', 'g_gang_02.mp3'];

export const HZXL_EFFECTS: GameEffects = {
  // kongs are paid at once, which wind and rain stand for
  remap: { [Table.EFFECT_GANG]: Table.EFFECT_GUAFENG_BIG, [Table.EFFECT_ANGANG]: Table.EFFECT_XIAYU },
  toCommon: HZXL_LOCAL_TO_COMMON_EFFECT_ID,
  looks: HZXL_LOCAL_OVERRIDE_EFFECT_CFG,
  sounds: {
    [Id.EF_OP_Gang]: KONG,
    [Id.EF_OP_AnGang]: KONG,
    [Fan.WIN_TYPE_PON_PON_HU]: [Sound.HU_PENGPENG],
    [Fan.WIN_TYPE_JIN_GOU_DIAO]: [Sound.HU_JINGOUDIAO],
    [Fan.WIN_TYPE_QIN_YI_SE]: [Sound.HU_QING1SE_PAO],
    [Win.WIN_MODE_HAI_DI]: [Sound.SOUND_HAIDILAOYUE],
    [Win.WIN_MODE_KON_KAI]: [Sound.GANG_KAI],
    [Table.EFFECT_QIANG_GANG]: [Sound.QIANG_GANG_HU],
  },
  names: { prefix: 'hz_fanxing_', slots: SLOT_NAME },
};
