import { MahjongLocalEffectIds as Id } from '../../effects/def/MahjongLocalEffectIds';
import { MahjongEffectDef as Table } from '../../model/def/MahjongEffectDef';
import { type FanRow, FanTable } from '../../model/games/FanTable';
import { gameLook } from '../../model/games/GameLook';

// prettier-ignore
const FANS: readonly FanRow[] = [
  [20, '平胡', 1, 'ph', Id.EF_FAN_PingHu],
  [21, '碰碰胡', 13, 'pph', Id.EF_FAN_PengPengHu],
  [22, '七对', 21, 'qd', Id.EF_FAN_QiDui],
  [23, '清一色', 22, 'qys', Id.EF_FAN_QingYiSe],
  [24, '龙七对', 31, 'lqd', Id.EF_FAN_LongQiDui],
  [25, '金钩钓', 20, 'jgd', Id.EF_FAN_JinGouGou],
  [26, '清碰', 30, 'qingp', Id.EF_FAN_QingPeng],
  [27, '清七对', 41, 'qqd', Id.EF_FAN_QingQiDui],
  [28, '清金钩钓', 40, 'qjgd', Id.EF_FAN_QingJinGouGou],
  [29, '清龙七对', 51, 'qlqd', Id.EF_FAN_QingLongQi],
  [100, '夹心五', 10, 'jxw', Id.EF_FAN_JiaXinWu],
  [101, '绝张', 9, 'juez', Id.EF_FAN_JueZhang],
  [102, '卡张', 7, 'kazhang', Id.EF_FAN_KanZhang],
  [103, '一条龙', 23, 'ytl', Id.EF_FAN_YiTiaoLong],
  [104, '门清', 3, 'mq', Id.EF_FAN_MenQing],
  [105, '中张', 11, 'dy9', Id.EF_FAN_DuanYaoJiu],
  [106, '幺九', 33, 'yaoj'],
  [107, '将对', 32, 'jiangd', Id.EF_FAN_JiangDui],
  [108, '边张', 6, 'bianzhang', Id.EF_FAN_BianZhang],
];

const DEALT_HAND_OF_OTHERS = 9;
const ROBBED_KONG = 5;

// prettier-ignore
const MODES: readonly FanRow[] = [
  [1, '点炮', 920, '', Id.EF_MODE_DianPao],
  [2, '自摸', 930, '', Id.EF_MODE_ZiMo],
  [3, '杠上花', 980, 'gskh', Id.EF_MODE_GangKai],
  [4, '杠上炮', 970, 'gsp', Id.EF_MODE_GangPao],
  [ROBBED_KONG, '抢杠胡', 960, 'qgh', Id.EF_MODE_QiangGang],
  [6, '海底捞月', 950, 'hdly', Id.EF_MODE_HaiDiLao],
  [7, '海底炮', 940, 'hdp', Id.EF_MODE_HaiDiPao],
  [8, '天胡', 1000, 'tianh', Id.EF_FAN_TianHu],
  [DEALT_HAND_OF_OTHERS, '地胡', 990, 'dh', Id.EF_FAN_DiHu],
];

/** Both Sichuan games name, rank and show their wins alike, and pay for kongs at once: wind and rain. */
export const SICHUAN_LOOK = gameLook({
  fans: new FanTable(FANS, MODES),
  effects: { remap: { [Table.EFFECT_GANG]: Table.EFFECT_GUAFENG_BIG, [Table.EFFECT_ANGANG]: Table.EFFECT_XIAYU } },
  modesAtWinner: [DEALT_HAND_OF_OTHERS, ROBBED_KONG],
});
