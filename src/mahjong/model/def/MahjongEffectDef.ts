/** Effects that the table's own code asks for. The ids of fans and win modes lie below 200, the common effects from 10000 on. */
export const MahjongEffectDef = {
  EFFECT_CHI: 1001,
  EFFECT_PENG: 1002,
  EFFECT_GANG: 1003,
  EFFECT_ANGANG: 1004,
  EFFECT_TING: 1005,
  EFFECT_HU: 1006,
  EFFECT_GUO: 1007,
  EFFECT_ZIMO: 1008,
  /** dealt in; never shown */
  EFFECT_PAO: 1009,
  EFFECT_QI_DUI: 1010,
  EFFECT_QING_YI_SE: 1011,
  EFFECT_PENG_PENG_HU: 1012,
  EFFECT_LIU_JU: 1013,
  EFFECT_WEITING: 1014,
  EFFECT_SHUANG_PAO: 1015,
  EFFECT_DUO_PAO: 1016,
  EFFECT_QIANG_GANG: 1017,
  EFFECT_DUO_QIANG_GANG: 1018,
  EFFECT_CHANGEFLOWER: 1019,
  EFFECT_GUAFENG_BIG: 1020,
  EFFECT_GUAFENG_SMALL: 1021,
  EFFECT_XIAYU: 1022,
  EFFECT_TUIYU: 1023,
  /** kong money goes on to a winner */
  EFFECT_ZHUANYI: 1024,
} as const;
