import { HZXLFan as Fan } from '../def/HZXLFanDef';

/** An example of a hand. Tiles are written as on paper: ranks, then w for characters, t for bamboos, b for dots; z is the red dragon. */
export interface SuggestFanExample {
  fanType: number;
  description: string;
  melds?: string;
  /** The last tile is the one that wins. */
  hand?: string;
  pair?: string;
}

// prettier-ignore
export const SUGGEST_FAN_EXAMPLES: readonly SuggestFanExample[] = [
  { fanType: Fan.WIN_TYPE_JIU_LIAN_BAO_DENG, description: '同花色1-1-1-2-3-4-5-6-7-8-9-9-9，听任意一张同花色牌', hand: '11123456789995b' },
  { fanType: Fan.WIN_TYPE_SHI_BA_LUO_HAN, description: '四组明杠或暗杠加一对将牌', melds: '9999w 8888w 7777w 6666b', pair: '88b' },
  { fanType: Fan.WIN_TYPE_QING_YAO_JIU, description: '全部由1、9组成的碰碰胡', melds: '111w 999w 111t 999t', pair: 'zz' },
  { fanType: Fan.WIN_TYPE_LIAN_QI_DUI, description: '七对连续数字的对子', hand: '11223344556677w' },
  { fanType: Fan.WIN_TYPE_LV_YI_SE, description: '全部由绿一色组成的牌型', hand: '22223466688444t' },
  { fanType: Fan.WIN_TYPE_SAN_LONG_QI_DUI, description: '七对中包含三组相同的对子', hand: '11113333w555588b' },
  { fanType: Fan.WIN_TYPE_SI_AN_KE, description: '四组暗刻（全部是自己摸的刻子）', melds: '1111w', hand: '666w22266688t' },
  { fanType: Fan.WIN_TYPE_SHI_ER_JIN_CHA, description: '特殊牌型，十二张特定牌的组合', melds: '1111t 2222b 4444b', hand: '34552t' },
  { fanType: Fan.WIN_TYPE_SHUANG_LONG_QI_DUI, description: '七对中包含两组相同的对子', hand: '11113333w556688b' },
  { fanType: Fan.WIN_TYPE_SI_JIE_GAO, description: '四组连续数字的刻子或顺子', melds: '111t 222t', hand: '333444t88b' },
  { fanType: Fan.WIN_TYPE_JIANG_DUI, description: '全部由2、5、8组成的碰碰胡', hand: '222555888w22555b' },
  { fanType: Fan.WIN_TYPE_LONG_QI_DUI, description: '七对中包含一组相同的对子', hand: '1111337788w6688b' },
  { fanType: Fan.WIN_TYPE_SAN_JIE_GAO, description: '三组连续数字的刻子或顺子', melds: '111t', hand: '222333t22678b' },
  { fanType: Fan.WIN_TYPE_QUAN_XIAO, description: '全部由1、2、3组成的牌型', melds: '111w 222w', hand: '11223333t' },
  { fanType: Fan.WIN_TYPE_QUAN_ZHONG, description: '全部由4、5、6组成的牌型', melds: '444w', hand: '456666w45666t' },
  { fanType: Fan.WIN_TYPE_QUAN_DA, description: '全部由7、8、9组成的牌型', melds: '777w', hand: '78999w778899t' },
  { fanType: Fan.WIN_TYPE_SAN_AN_KE, description: '三组暗刻（全部是自己摸的刻子）', hand: '111222666w45666t' },
  { fanType: Fan.WIN_TYPE_DA_YU_WU, description: '全部由6、7、8、9组成的牌型', hand: '789999w66678999t' },
  { fanType: Fan.WIN_TYPE_XIAO_YU_WU, description: '全部由1、2、3、4组成的牌型', melds: '111w', hand: '333w12323444t' },
  { fanType: Fan.WIN_TYPE_QUAN_DAN, description: '全部由1、3、5、7、9组成的牌型', melds: '111w 777w 999w 111b', hand: '55b' },
  { fanType: Fan.WIN_TYPE_QUAN_SHUANG, description: '全部由2、4、6、8组成的牌型', melds: '222w 666w 888w 222b', hand: '44b' },
  { fanType: Fan.WIN_TYPE_QI_DUI, description: '七个对子', hand: '11335577w778899b' },
  { fanType: Fan.WIN_TYPE_QIN_YI_SE, description: '全部由同一种花色组成', hand: '11123445688899t' },
];

/** The first that the table has for one of the fans. */
export const getSuggestFanExample = (fans: readonly number[]): SuggestFanExample | undefined =>
  SUGGEST_FAN_EXAMPLES.find(({ fanType }) => fans.includes(fanType));
