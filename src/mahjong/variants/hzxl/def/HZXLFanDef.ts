/** Names and numbers of the red-dragon game, most of them of its wins. */

/** A win's pattern: id, constant's name, shown name, display priority, multiplier, picture slot. 0 and '' stand for none. */
type FanRow = readonly [id: number, constant: string, name: string, priority: number, multiplier: number, slot: string];

// prettier-ignore
const FANS = [
  [20, 'WIN_TYPE_PING_HU', '', 0, 0, ''],
  [21, 'WIN_TYPE_PON_PON_HU', '碰碰胡', 67, 2, 'pph'],
  [22, 'WIN_TYPE_QI_DUI', '七对', 77, 4, 'qd'],
  [23, 'WIN_TYPE_QIN_YI_SE', '清一色', 78, 8, 'qys'],
  [24, 'WIN_TYPE_LONG_QI_DUI', '龙七对', 88, 32, 'lqd'],
  [25, 'WIN_TYPE_JIN_GOU_DIAO', '金钩钓', 76, 4, 'jgd'],
  [26, 'WIN_TYPE_JIU_LIAN_BAO_DENG', '九莲宝灯', 100, 512, 'jlbd'],
  [27, 'WIN_TYPE_SHI_BA_LUO_HAN', '十八罗汉', 99, 512, 'sblh'],
  [28, 'WIN_TYPE_QING_YAO_JIU', '清幺九', 98, 256, 'qyj'],
  [29, 'WIN_TYPE_LIAN_QI_DUI', '连七对', 97, 256, 'l7d'],
  [30, 'WIN_TYPE_LV_YI_SE', '绿一色', 96, 256, 'lys'],
  [31, 'WIN_TYPE_SAN_LONG_QI_DUI', '三龙七对', 95, 128, 'slqd'],
  [32, 'WIN_TYPE_SI_AN_KE', '四暗刻', 94, 128, 'siak'],
  [33, 'WIN_TYPE_SHI_ER_JIN_CHA', '十二金钗', 93, 64, 'sejc'],
  [34, 'WIN_TYPE_SHUANG_LONG_QI_DUI', '双龙七对', 92, 64, 'shuanglqd'],
  [35, 'WIN_TYPE_SI_JIE_GAO', '四节高', 91, 64, 'sijg'],
  [36, 'WIN_TYPE_JIANG_DUI', '将对', 90, 32, 'jiangd'],
  [37, 'WIN_TYPE_DI_HE', '地胡', 89, 32, ''],
  [38, 'WIN_TYPE_SAN_JIE_GAO', '三节高', 87, 16, 'sjg'],
  [39, 'WIN_TYPE_QUAN_XIAO', '全小', 86, 16, 'quanx'],
  [40, 'WIN_TYPE_QUAN_ZHONG', '全中', 85, 16, 'quanz'],
  [41, 'WIN_TYPE_QUAN_DA', '全大', 84, 16, 'quand'],
  [42, 'WIN_TYPE_SAN_AN_KE', '三暗刻', 83, 8, 'sak'],
  [43, 'WIN_TYPE_DA_YU_WU', '大于五', 82, 8, 'dy5'],
  [44, 'WIN_TYPE_XIAO_YU_WU', '小于五', 81, 8, 'xy5'],
  [45, 'WIN_TYPE_QUAN_DAN', '全单', 80, 8, 'quandan'],
  [46, 'WIN_TYPE_QUAN_SHUANG', '全双', 79, 8, 'quans'],
  [47, 'WIN_TYPE_QUAN_DAI_YAO', '全带幺', 75, 4, 'qdy'],
  [48, 'WIN_TYPE_YI_TIAO_LONG', '一条龙', 74, 4, 'ytl'],
  [49, 'WIN_TYPE_SU_HU', '素胡', 73, 4, 'suh'],
  [50, 'WIN_TYPE_KAN_ZHANG', '坎张', 72, 2, 'kanz'],
  [51, 'WIN_TYPE_YI_BAN_GAO', '一般高', 70, 2, 'ybg'],
  [52, 'WIN_TYPE_SHUANG_AN_KE', '双暗刻', 69, 2, 'shuangak'],
  [53, 'WIN_TYPE_SHUANG_TONG_KE', '双同刻', 68, 2, 'stk'],
  [54, 'WIN_TYPE_DUAN_YAO_JIU', '断幺九', 66, 2, 'dy9'],
  [55, 'WIN_TYPE_LIAN_LIU', '连六', 65, 2, 'lls'],
  [56, 'WIN_TYPE_LAO_SHAO_FU', '老少副', 64, 2, 'lsf'],
  [57, 'WIN_TYPE_MEN_QING', '门清', 63, 2, 'mq'],
  [58, 'WIN_TYPE_JUE_ZHANG', '绝张', 62, 2, 'juez'],
  [59, 'WIN_TYPE_BIAN_ZHANG', '边张', 71, 2, 'bianz'],] as const satisfies readonly FanRow[];

/** How a hand was won: id, both names of its constant, shown name, display priority, picture slot. */
type ModeRow = readonly [id: number, constant: string, alias: string, name: string, priority: number, slot: string];

// prettier-ignore
const MODES = [
  [1, 'WIN_MODE_PAO_HU', 'WIN_MODE_DIANPAO', '点炮胡', 920, ''],
  [2, 'WIN_MODE_ZI_MO', 'WIN_MODE_ZIMO', '自摸胡', 930, ''],
  [3, 'WIN_MODE_KON_KAI', 'WIN_MODE_GANGHUA', '杠开', 980, 'gskh'],
  [4, 'WIN_MODE_KON_PAO', 'WIN_MODE_GANGPAO', '杠炮', 970, 'gsp'],
  [5, 'WIN_MODE_QIANG_KON_HU', 'WIN_MODE_QIANGGANG', '抢杠胡', 960, 'qgh'],
  [6, 'WIN_MODE_HAI_DI', 'WIN_MODE_HAIDILAO', '海底', 950, 'hdly'],
  [7, 'WIN_MODE_HAI_DI_PAO', 'WIN_MODE_HAIDIPAO', '海底炮', 940, 'hdp'],
  [8, 'WIN_MODE_TIAN_HU', 'WIN_MODE_TIANHU', '天胡', 1000, 'tianh'],
  [9, 'WIN_MODE_DI_HU', 'WIN_MODE_DIHU', '地胡', 990, 'dh'],
] as const satisfies readonly ModeRow[];

type Constants<Row extends readonly [number, ...unknown[]], Column extends 1 | 2> = {
  readonly [R in Row as R[Column] & string]: R[0];
};

/** `WIN_TYPE_PING_HU` to `WIN_TYPE_BIAN_ZHANG`. */
export const HZXLFan = Object.fromEntries(FANS.map(([id, constant]) => [constant, id])) as Constants<(typeof FANS)[number], 1>;

/** The nine win modes, each under both of its names. */
export const HZXLWinMode = Object.fromEntries(
  MODES.flatMap(([id, constant, alias]) => [
    [constant, id],
    [alias, id],
  ]),
) as Constants<(typeof MODES)[number], 1> & Constants<(typeof MODES)[number], 2>;

/** Marks in place of a fan for a seat that didn't win. */
export const HZXLNoWin = { WIN_TYPE_POCHAN: -4, WIN_TYPE_HUAZHU: -3, WIN_TYPE_WEITING: -2, WIN_TYPE_WEIHU: -1 } as const;

/** Both as the table shows them: id, name, priority, picture slot. */
export const HZXL_FANS = FANS.map(([id, , name, priority, , slot]) => [id, name, priority, slot] as const);
export const HZXL_MODES = MODES.map(([id, , , name, priority, slot]) => [id, name, priority, slot] as const);

type Lookup<T> = Readonly<Record<number, T | undefined>>;

function lookup<T>(entries: readonly (readonly [number, T])[]): Lookup<T> {
  return Object.fromEntries(entries.filter(([, value]) => value));
}

/** Shown names of fans and win modes. */
export const WINNAMES: Lookup<string> = lookup([
  ...FANS.map(([id, , name]) => [id, name] as const),
  ...MODES.map(([id, , , name]) => [id, name] as const),
]);
export const WIN_TYPE_PRIORITY: Lookup<number> = lookup(FANS.map(([id, , , priority]) => [id, priority]));
export const WIN_TYPE_MULTIPLIER: Lookup<number> = lookup(FANS.map(([id, , , , multiplier]) => [id, multiplier]));

/** Last part of the picture names of fans, win modes and special results. */
export const SLOT_NAME: Lookup<string> = lookup([
  ...FANS.map(([id, , , , , slot]) => [id, slot] as const),
  ...MODES.map(([id, , , , , slot]) => [id, slot] as const),
  [HZXLNoWin.WIN_TYPE_POCHAN, 'pc'],
  [HZXLNoWin.WIN_TYPE_HUAZHU, 'hz'],
  [HZXLNoWin.WIN_TYPE_WEITING, 'wt'],
]);
