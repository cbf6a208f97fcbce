/** Effects that all games share, by id. Games have numbers of their own for fans and ways to win, below 200. */
// prettier-ignore
export const MahjongLocalEffectIds = {
  EF_NULL: 10000,

  // ways to win
  EF_MODE_ZiMo: 10001, EF_MODE_DianPao: 10002, EF_MODE_YiPaoDuoX: 10003, EF_MODE_GangPao: 10004, EF_MODE_QiangGang: 10005,
  EF_MODE_JieHu: 10006, EF_MODE_GangKai: 10007, EF_MODE_HaiDiLao: 10008, EF_MODE_MingLou: 10009, EF_MODE_DuiBao: 10010,
  EF_MODE_MoBao: 10011, EF_MODE_GuaDaFeng: 10012, EF_MODE_BaoZhongBao: 10013, EF_MODE_LouBao: 10014, EF_MODE_HaiDiPao: 10015,
  EF_NO_TING: 10016,

  // calls
  EF_OP_Chi: 10020, EF_OP_Peng: 10021, EF_OP_Ting: 10022, EF_OP_Gang: 10023, EF_OP_AnGang: 10024, EF_OP_XiGang: 10025,
  EF_OP_XuanGang: 10026, EF_OP_ChiTing: 10027, EF_OP_PengTing: 10028, EF_OP_KanBao: 10029, EF_OP_Hu: 10030, EF_OP_Guo: 10031,

  // fans
  EF_FAN_PingHu: 10040, EF_FAN_JiHu: 10041, EF_FAN_MenQing: 10042, EF_FAN_KaDang: 10043, EF_FAN_PengPengHu: 10050, EF_FAN_QiDui: 10051,
  EF_FAN_QingYiSe: 10052, EF_FAN_JinGouGou: 10053, EF_FAN_FengYiSe: 10054, EF_FAN_JiangYiSe: 10055, EF_FAN_QuanQiuRen: 10056,
  EF_FAN_DaDiaoChe: 10057, EF_FAN_HunYiSe: 10058, EF_FAN_WuHuaGuo: 10059, EF_FAN_HunYaoJiu: 10060, EF_FAN_YiTiaoLong: 10061,
  EF_FAN_SiHun: 10062, EF_FAN_ShiSanLan: 10063, EF_FAN_HaoHuaQiDui: 10070, EF_FAN_QingQiDui: 10071, EF_FAN_QingPeng: 10072,
  EF_FAN_QingJinGouGou: 10073, EF_FAN_XiaoSiXi: 10074, EF_FAN_XiaoSanYuan: 10075, EF_FAN_JiaXinWu: 10076, EF_FAN_HunDiao: 10077,
  EF_FAN_ShiSanBuKao: 10080, EF_FAN_HunPeng: 10081, EF_FAN_QXShiSanLan: 10082, EF_FAN_LongQiDui: 10083, EF_FAN_SanAnKe: 10084,
  EF_FAN_SiAnKe: 10085, EF_FAN_LianLiu: 10086, EF_FAN_ShuangAnKe: 10087, EF_FAN_ShuangLongQiDui: 10088, EF_FAN_SanJieGao: 10089,
  EF_FAN_TianHu: 10090, EF_FAN_DiHu: 10091, EF_FAN_ShiErJinCha: 10092, EF_FAN_SiJieGao: 10093, EF_FAN_LianQiDui: 10094,
  EF_FAN_ShiBaLuoHan: 10095, EF_FAN_ShiSanYao: 10096, EF_FAN_JiuLianBaoDeng: 10097, EF_FAN_JiangDui: 10098, EF_FAN_QingLongQi: 10099,
  EF_FAN_DuanYaoJiu: 10100, EF_FAN_BianZhang: 10101, EF_FAN_QuanDa: 10102, EF_FAN_QuanXiao: 10103, EF_FAN_QuanZhong: 10104,
  EF_FAN_DaYuWu: 10105, EF_FAN_XiaoYuWu: 10106, EF_FAN_LaoShaoFu: 10107, EF_FAN_LvYiSe: 10108, EF_FAN_SanLongQiDui: 10109,
  EF_FAN_ShuangTongKe: 10110, EF_FAN_SuHu: 10111, EF_FAN_QuanDan: 10112, EF_FAN_QuanShuang: 10113, EF_FAN_QuanDaiYao: 10114,
  EF_FAN_KanZhang: 10115, EF_FAN_QingYaoJiu: 10116, EF_FAN_YiBanGao: 10117, EF_FAN_JueZhang: 10118, EF_FAN_DaSiXi: 10119,
  EF_FAN_DaSanYuan: 10120, EF_FAN_ZiYiSe: 10121, EF_FAN_MiaoShouHuiChun: 10122, EF_FAN_QuanBuKao: 10123,

  // ends of a hand, wind and rain for kongs
  EF_LIU_JU: 10150, EF_GUAFENG: 10151, EF_XIAYU: 10152, EF_WEI_TING: 11000,
} as const;
