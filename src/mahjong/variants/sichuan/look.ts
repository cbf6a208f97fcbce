import { type EffectConfig, flyingName } from '../../effects/def/EffectConfig';
import type { GameEffects } from '../../effects/def/GameEffects';
import { MahjongLocalEffectIds as Id } from '../../effects/def/MahjongLocalEffectIds';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEffectDef as Table } from '../../model/def/MahjongEffectDef';
import { FLOWER_PIG, WinMode as Mode } from '../../model/def/TableNumbers';
import { type FanRow, FanTable } from '../../model/games/FanTable';
import { gameLook } from '../../model/games/GameLook';
import { RAIN_AND_WIND } from '../../model/games/kongMoney';
import { SichuanFan as Fan } from './fanIds';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;

// prettier-ignore
const FANS: readonly FanRow[] = [
  [Fan.PLAIN, '平胡', 1, 'ph', Id.EF_FAN_PingHu],
  [Fan.TRIPLETS, '碰碰胡', 13, 'pph', Id.EF_FAN_PengPengHu],
  [Fan.SEVEN_PAIRS, '七对', 21, 'qd', Id.EF_FAN_QiDui],
  [Fan.ONE_SUIT, '清一色', 22, 'qys', Id.EF_FAN_QingYiSe],
  [Fan.DRAGON_PAIRS, '龙七对', 31, 'lqd', Id.EF_FAN_LongQiDui],
  [Fan.LAST_TILE_ALONE, '金钩钓', 20, 'jgd', Id.EF_FAN_JinGouGou],
  [Fan.ONE_SUIT_TRIPLETS, '清碰', 30, 'qingp', Id.EF_FAN_QingPeng],
  [Fan.ONE_SUIT_PAIRS, '清七对', 41, 'qqd', Id.EF_FAN_QingQiDui],
  [Fan.ONE_SUIT_ALONE, '清金钩钓', 40, 'qjgd', Id.EF_FAN_QingJinGouGou],
  [Fan.ONE_SUIT_DRAGON_PAIRS, '清龙七对', 51, 'qlqd', Id.EF_FAN_QingLongQi],
  [Fan.FIVE_IN_THE_MIDDLE, '夹心五', 10, 'jxw', Id.EF_FAN_JiaXinWu],
  [Fan.LAST_COPY, '绝张', 9, 'juez', Id.EF_FAN_JueZhang],
  [Fan.MIDDLE, '卡张', 7, 'kazhang', Id.EF_FAN_KanZhang],
  [Fan.ONE_TO_NINE, '一条龙', 23, 'ytl', Id.EF_FAN_YiTiaoLong],
  [Fan.CONCEALED, '门清', 3, 'mq', Id.EF_FAN_MenQing],
  [Fan.NO_TERMINALS, '中张', 11, 'dy9', Id.EF_FAN_DuanYaoJiu],
  [Fan.ALL_TERMINALS, '幺九', 33, 'yaoj'],
  [Fan.TWO_FIVE_EIGHT, '将对', 32, 'jiangd', Id.EF_FAN_JiangDui],
  [Fan.EDGE, '边张', 6, 'bianzhang', Id.EF_FAN_BianZhang],
  [FLOWER_PIG, '花猪', 0, 'hz'],
];

// prettier-ignore
const MODES: readonly FanRow[] = [
  [Mode.DISCARD, '点炮', 920, '', Id.EF_MODE_DianPao],
  [Mode.SELF_DRAWN, '自摸', 930, '', Id.EF_MODE_ZiMo],
  [Mode.AFTER_KONG, '杠上花', 980, 'gskh', Id.EF_MODE_GangKai],
  [Mode.DISCARD_AFTER_KONG, '杠上炮', 970, 'gsp', Id.EF_MODE_GangPao],
  [Mode.ROBBED_KONG, '抢杠胡', 960, 'qgh', Id.EF_MODE_QiangGang],
  [Mode.LAST_DRAW, '海底捞月', 950, 'hdly', Id.EF_MODE_HaiDiLao],
  [Mode.LAST_DISCARD, '海底炮', 940, 'hdp', Id.EF_MODE_HaiDiPao],
  [Mode.HEAVENLY, '天胡', 1000, 'tianh', Id.EF_FAN_TianHu],
  [Mode.EARTHLY, '地胡', 990, 'dh', Id.EF_FAN_DiHu],
];

/** Effect of a win with as many kinds held four times, from 2 to 4. */
export const rootsEffect = (roots: number): number => 300 + roots;

/** Clear of the win's own name. */
const ROOTS_PLACE = { [SIDE_LEFT]: [0, 110], [SIDE_OPPOSITE]: [0, -110], [SIDE_RIGHT]: [0, 110], [SIDE_BOTTOM]: [0, 110] } as const;
const roots = (anime: string): EffectConfig => ({ spine: { url: 'lianggen.json', anime, speed: 2, offset: ROOTS_PLACE } });
const ROOTS_SOUND = ['sound_duogen.mp3'];

export const SICHUAN_EFFECTS: GameEffects = {
  // kongs are paid at once, which wind and rain stand for
  remap: { [Table.EFFECT_GANG]: Table.EFFECT_GUAFENG_BIG, [Table.EFFECT_ANGANG]: Table.EFFECT_XIAYU },
  looks: {
    // called otherwise than at other tables
    [Id.EF_FAN_KanZhang]: flyingName('ty_kazhang.png'),
    [Id.EF_FAN_DuanYaoJiu]: flyingName('ty_zhongzhang.png'),
    [rootsEffect(2)]: roots('liang'),
    [rootsEffect(3)]: roots('san'),
    [rootsEffect(4)]: roots('si'),
  },
  sounds: { [rootsEffect(2)]: ROOTS_SOUND, [rootsEffect(3)]: ROOTS_SOUND, [rootsEffect(4)]: ROOTS_SOUND },
};

/** Both Sichuan games name, rank and show their wins alike. */
export const SICHUAN_LOOK = gameLook({
  fans: new FanTable(FANS, MODES),
  rootFans: [Fan.DRAGON_PAIRS, Fan.ONE_SUIT_DRAGON_PAIRS],
  effects: SICHUAN_EFFECTS,
  kongMoney: RAIN_AND_WIND,
  soundsForSeveral: false,
  modesAtWinner: [Mode.EARTHLY, Mode.ROBBED_KONG],
  // from the first draw on
  longestWall: 107,
});
