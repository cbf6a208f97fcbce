import { MahjongEffectDef as Table } from '../../model/def/MahjongEffectDef';
import { MahjongLocalEffectIds as Id } from './MahjongLocalEffectIds';

/** The common effects that the table's own stand for. */
export const TABLE_TO_COMMON: Readonly<Record<number, number | undefined>> = {
  [Table.EFFECT_CHI]: Id.EF_OP_Chi,
  [Table.EFFECT_PENG]: Id.EF_OP_Peng,
  [Table.EFFECT_GANG]: Id.EF_OP_Gang,
  [Table.EFFECT_ANGANG]: Id.EF_OP_AnGang,
  [Table.EFFECT_TING]: Id.EF_OP_Ting,
  [Table.EFFECT_HU]: Id.EF_OP_Hu,
  [Table.EFFECT_GUO]: Id.EF_OP_Guo,
  [Table.EFFECT_ZIMO]: Id.EF_MODE_ZiMo,
  [Table.EFFECT_PAO]: Id.EF_MODE_DianPao,
  [Table.EFFECT_QI_DUI]: Id.EF_FAN_QiDui,
  [Table.EFFECT_QING_YI_SE]: Id.EF_FAN_QingYiSe,
  [Table.EFFECT_PENG_PENG_HU]: Id.EF_FAN_PengPengHu,
  [Table.EFFECT_LIU_JU]: Id.EF_LIU_JU,
  [Table.EFFECT_WEITING]: Id.EF_WEI_TING,
  [Table.EFFECT_SHUANG_PAO]: Id.EF_MODE_YiPaoDuoX,
  [Table.EFFECT_DUO_PAO]: Id.EF_MODE_YiPaoDuoX,
  [Table.EFFECT_QIANG_GANG]: Id.EF_MODE_QiangGang,
  [Table.EFFECT_DUO_QIANG_GANG]: Id.EF_MODE_QiangGang,
  [Table.EFFECT_GUAFENG_BIG]: Id.EF_GUAFENG,
  [Table.EFFECT_GUAFENG_SMALL]: Id.EF_GUAFENG,
  [Table.EFFECT_XIAYU]: Id.EF_XIAYU,
};
