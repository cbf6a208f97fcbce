/*
 * Maps effect ids to the files that may be heard with them, of which `EffectManager` draws one at
 * random when the game has no sound or spoken line of its own. It looks an id up after turning it
 * into the common one, so the rows are mostly keyed by common ids. Table effects that have no
 * common counterpart stand here under their own numbers.
 */
import { MahjongEffectDef as Table } from '../../model/def/MahjongEffectDef';
import { MahjongSoundDef as Sound } from '../../model/def/MahjongSoundDef';
import { FLOWER_PIG } from '../../model/def/TableNumbers';
import { MahjongLocalEffectIds as Id } from './MahjongLocalEffectIds';

/**
 * Read while the module loads, so the takes borrowed below stay female Putonghua whatever voice
 * the player chooses later.
 */
const spoken = Sound.VOICE_CONFIG[Sound.MAHJONG_DEFAULT][Sound.SEX_FEMALE][Sound.DIALECT_PUTONGHUA]!;
/**
 * Three takes at most; `slice` copies, so the voice table keeps its full list.
 */
const GANGKAI = spoken[Sound.VOICE_GANGKAI]!.slice(0, 3);
const HAIDILAOYUE = spoken[Sound.VOICE_HAIDILAOYUE]!;

/** What is heard with a common effect: one of the files. */
// prettier-ignore
const rows: readonly (readonly [files: readonly string[], effects: readonly number[]])[] = [
  [['g_zimo_01.mp3'], [Id.EF_MODE_ZiMo]],
  [['g_hu_02.mp3'], [Id.EF_MODE_DianPao]],
  [['g_yipaoduoxiang.mp3'], [Id.EF_MODE_YiPaoDuoX]],
  [['g_gangpao.mp3'], [Id.EF_MODE_GangPao]],
  [['g_effect_gangrob.mp3'], [Id.EF_MODE_QiangGang]],
  [['sound_jiehu.mp3'], [Id.EF_MODE_JieHu]],
  [GANGKAI, [Id.EF_MODE_GangKai]],
  [HAIDILAOYUE, [Id.EF_MODE_HaiDiLao]],
  [['g_haidipao.mp3'], [Id.EF_MODE_HaiDiPao]],
  [['g_chiting.mp3'], [Id.EF_OP_ChiTing]],
  [['g_tuiyu.mp3'], [Table.EFFECT_TUIYU]],
  [['g_zhuanyi.mp3'], [Table.EFFECT_ZHUANYI]],
  [['m_Huazhu.mp3'], [FLOWER_PIG]],
  [['hu_effect_rob.mp3'], [
    Id.EF_FAN_PingHu, Id.EF_FAN_JiHu, Id.EF_FAN_MenQing, Id.EF_FAN_KaDang, Id.EF_FAN_JiangDui, Id.EF_FAN_DuanYaoJiu,
    Id.EF_FAN_BianZhang, Id.EF_FAN_QuanDa, Id.EF_FAN_QuanXiao, Id.EF_FAN_QuanZhong, Id.EF_FAN_DaYuWu, Id.EF_FAN_XiaoYuWu,
    Id.EF_FAN_LaoShaoFu, Id.EF_FAN_ShuangTongKe, Id.EF_FAN_SuHu, Id.EF_FAN_QuanDan, Id.EF_FAN_QuanShuang, Id.EF_FAN_QuanDaiYao,
    Id.EF_FAN_KanZhang, Id.EF_FAN_YiBanGao,
  ]],
  [['m_pengpengwin.mp3'], [Id.EF_FAN_PengPengHu]],
  [['qidui.mp3'], [Id.EF_FAN_QiDui, Id.EF_FAN_LongQiDui, Id.EF_FAN_ShuangLongQiDui, Id.EF_FAN_LianQiDui, Id.EF_FAN_SanLongQiDui]],
  [['m_qingwin_zimo.mp3'], [Id.EF_FAN_QingYiSe]],
  [['m_jingoudiao.mp3'], [Id.EF_FAN_JinGouGou]],
  [['sound_qingyisest.mp3'], [Id.EF_FAN_FengYiSe, Id.EF_FAN_WuHuaGuo]],
  [['sound_qingyisezimo.mp3'], [Id.EF_FAN_JiangYiSe]],
  [['sound_32fan.mp3'], [
    Id.EF_FAN_QuanQiuRen, Id.EF_FAN_DaDiaoChe, Id.EF_FAN_HunYiSe, Id.EF_FAN_YiTiaoLong, Id.EF_FAN_SiHun, Id.EF_FAN_ShiSanLan,
    Id.EF_FAN_QingQiDui, Id.EF_FAN_HaoHuaQiDui, Id.EF_FAN_ShiSanBuKao, Id.EF_FAN_HunPeng, Id.EF_FAN_QXShiSanLan, Id.EF_FAN_SanJieGao,
    Id.EF_FAN_ShiErJinCha, Id.EF_FAN_SiJieGao, Id.EF_FAN_ShiBaLuoHan, Id.EF_FAN_JiuLianBaoDeng, Id.EF_FAN_LvYiSe, Id.EF_FAN_QingYaoJiu,
    Id.EF_FAN_ShiSanYao,
  ]],
  [['m_qingpengwin.mp3'], [Id.EF_FAN_QingPeng]],
  [['m_qinggoudiao.mp3'], [Id.EF_FAN_QingJinGouGou]],
  [['tianhu.mp3'], [Id.EF_FAN_TianHu]],
  [['dihu.mp3'], [Id.EF_FAN_DiHu]],
];

/**
 * Turns each row into one entry per effect: the `qidui.mp3` row gives five ids that share one
 * array. An id listed in two rows would keep the later one, and an id in none gives undefined, for
 * which no file is played.
 */
export const SOUND_CFG: Readonly<Record<number, readonly string[] | undefined>> = Object.fromEntries(
  rows.flatMap(([files, effects]) => effects.map(effect => [effect, files])),
);
