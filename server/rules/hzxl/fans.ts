import { HZXLFan as Fan, WIN_TYPE_MULTIPLIER, WIN_TYPE_PRIORITY } from '../../../src/mahjong/variants/hzxl/def/HZXLFanDef';

/** Fans that depend on how the tiles are arranged, each with its bit. */
export const ARRANGED = bits([
  Fan.WIN_TYPE_PON_PON_HU,
  Fan.WIN_TYPE_QIN_YI_SE,
  Fan.WIN_TYPE_QING_YAO_JIU,
  Fan.WIN_TYPE_LV_YI_SE,
  Fan.WIN_TYPE_SI_AN_KE,
  Fan.WIN_TYPE_SI_JIE_GAO,
  Fan.WIN_TYPE_JIANG_DUI,
  Fan.WIN_TYPE_SAN_JIE_GAO,
  Fan.WIN_TYPE_QUAN_XIAO,
  Fan.WIN_TYPE_QUAN_ZHONG,
  Fan.WIN_TYPE_QUAN_DA,
  Fan.WIN_TYPE_SAN_AN_KE,
  Fan.WIN_TYPE_DA_YU_WU,
  Fan.WIN_TYPE_XIAO_YU_WU,
  Fan.WIN_TYPE_QUAN_DAN,
  Fan.WIN_TYPE_QUAN_SHUANG,
  Fan.WIN_TYPE_QUAN_DAI_YAO,
  Fan.WIN_TYPE_YI_TIAO_LONG,
  Fan.WIN_TYPE_KAN_ZHANG,
  Fan.WIN_TYPE_YI_BAN_GAO,
  Fan.WIN_TYPE_SHUANG_AN_KE,
  Fan.WIN_TYPE_SHUANG_TONG_KE,
  Fan.WIN_TYPE_DUAN_YAO_JIU,
  Fan.WIN_TYPE_LIAN_LIU,
  Fan.WIN_TYPE_LAO_SHAO_FU,
  Fan.WIN_TYPE_BIAN_ZHANG,
]);

/** Fans that hold or don't hold for a hand however its tiles are arranged, each with its bit. */
export const FIXED = bits([
  Fan.WIN_TYPE_JIN_GOU_DIAO,
  Fan.WIN_TYPE_JIU_LIAN_BAO_DENG,
  Fan.WIN_TYPE_SHI_BA_LUO_HAN,
  Fan.WIN_TYPE_SHI_ER_JIN_CHA,
  Fan.WIN_TYPE_DI_HE,
  Fan.WIN_TYPE_SU_HU,
  Fan.WIN_TYPE_MEN_QING,
  Fan.WIN_TYPE_JUE_ZHANG,
  Fan.WIN_TYPE_QI_DUI,
  Fan.WIN_TYPE_LONG_QI_DUI,
  Fan.WIN_TYPE_SHUANG_LONG_QI_DUI,
  Fan.WIN_TYPE_SAN_LONG_QI_DUI,
  Fan.WIN_TYPE_LIAN_QI_DUI,
]);

/** What a fan already contains and what therefore isn't counted beside it. */
// prettier-ignore
const CONTAINS: Readonly<Record<number, readonly number[]>> = {
  [Fan.WIN_TYPE_JIU_LIAN_BAO_DENG]: [Fan.WIN_TYPE_QIN_YI_SE, Fan.WIN_TYPE_MEN_QING],
  [Fan.WIN_TYPE_SHI_BA_LUO_HAN]: [Fan.WIN_TYPE_SHI_ER_JIN_CHA, Fan.WIN_TYPE_JIN_GOU_DIAO, Fan.WIN_TYPE_PON_PON_HU],
  [Fan.WIN_TYPE_QING_YAO_JIU]: [Fan.WIN_TYPE_PON_PON_HU, Fan.WIN_TYPE_QUAN_DAI_YAO, Fan.WIN_TYPE_QUAN_DAN, Fan.WIN_TYPE_SHUANG_TONG_KE],
  [Fan.WIN_TYPE_LIAN_QI_DUI]: [Fan.WIN_TYPE_QIN_YI_SE, Fan.WIN_TYPE_QI_DUI, Fan.WIN_TYPE_MEN_QING],
  [Fan.WIN_TYPE_LV_YI_SE]: [Fan.WIN_TYPE_QIN_YI_SE, Fan.WIN_TYPE_DUAN_YAO_JIU],
  [Fan.WIN_TYPE_SAN_LONG_QI_DUI]: [Fan.WIN_TYPE_QI_DUI, Fan.WIN_TYPE_MEN_QING],
  [Fan.WIN_TYPE_SI_AN_KE]: [Fan.WIN_TYPE_SAN_AN_KE, Fan.WIN_TYPE_SHUANG_AN_KE, Fan.WIN_TYPE_PON_PON_HU, Fan.WIN_TYPE_MEN_QING],
  [Fan.WIN_TYPE_SHUANG_LONG_QI_DUI]: [Fan.WIN_TYPE_QI_DUI, Fan.WIN_TYPE_MEN_QING],
  [Fan.WIN_TYPE_SI_JIE_GAO]: [Fan.WIN_TYPE_SAN_JIE_GAO, Fan.WIN_TYPE_PON_PON_HU, Fan.WIN_TYPE_LIAN_LIU],
  [Fan.WIN_TYPE_JIANG_DUI]: [Fan.WIN_TYPE_PON_PON_HU, Fan.WIN_TYPE_DUAN_YAO_JIU, Fan.WIN_TYPE_SHUANG_TONG_KE],
  [Fan.WIN_TYPE_LONG_QI_DUI]: [Fan.WIN_TYPE_QI_DUI, Fan.WIN_TYPE_MEN_QING],
  [Fan.WIN_TYPE_QUAN_XIAO]: [Fan.WIN_TYPE_XIAO_YU_WU],
  [Fan.WIN_TYPE_QUAN_ZHONG]: [Fan.WIN_TYPE_DUAN_YAO_JIU],
  [Fan.WIN_TYPE_QUAN_DA]: [Fan.WIN_TYPE_DA_YU_WU],
  [Fan.WIN_TYPE_SAN_AN_KE]: [Fan.WIN_TYPE_SHUANG_AN_KE],
  [Fan.WIN_TYPE_QUAN_SHUANG]: [Fan.WIN_TYPE_DUAN_YAO_JIU],
  [Fan.WIN_TYPE_QI_DUI]: [Fan.WIN_TYPE_MEN_QING],
  [Fan.WIN_TYPE_JIN_GOU_DIAO]: [Fan.WIN_TYPE_PON_PON_HU],
  [Fan.WIN_TYPE_YI_TIAO_LONG]: [Fan.WIN_TYPE_LIAN_LIU, Fan.WIN_TYPE_LAO_SHAO_FU],
  [Fan.WIN_TYPE_KAN_ZHANG]: [Fan.WIN_TYPE_BIAN_ZHANG],
};

export interface CountedFans {
  /** Fan ids, highest priority first; the plain win alone when nothing else holds. */
  fans: readonly number[];
  /** Their multipliers added up. */
  worth: number;
}

const counted = new Map<number, CountedFans>();

/** What a hand's fans are worth together, without those that a higher one contains. */
export function countFans(arranged: number, fixed: number): CountedFans {
  const key = fixed * 2 ** 26 + arranged;
  let result = counted.get(key);
  if (!result) counted.set(key, (result = addUp([...idsOf(ARRANGED, arranged), ...idsOf(FIXED, fixed)])));
  return result;
}

function addUp(held: number[]): CountedFans {
  const contained = new Set(held.flatMap(fan => CONTAINS[fan] ?? []));
  const fans = held.filter(fan => !contained.has(fan)).sort((a, b) => WIN_TYPE_PRIORITY[b]! - WIN_TYPE_PRIORITY[a]!);
  if (fans.length === 0) return { fans: [Fan.WIN_TYPE_PING_HU], worth: 1 };
  return { fans, worth: fans.reduce((sum, fan) => sum + WIN_TYPE_MULTIPLIER[fan]!, 0) };
}

function bits<const Ids extends readonly number[]>(ids: Ids): Readonly<Record<Ids[number], number>> {
  return Object.fromEntries(ids.map((id, i) => [id, 1 << i])) as Record<Ids[number], number>;
}

function idsOf(table: Readonly<Record<number, number>>, held: number): number[] {
  return Object.keys(table)
    .map(Number)
    .filter(id => (table[id]! & held) !== 0);
}
