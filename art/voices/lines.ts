/**
 * Every spoken line: file name, what is said, and its pinyin with tone numbers for the synthesiser.
 *
 * Lines of the table exist twice, as `girl/NAME` and `boy/NAME`; the others are said once.
 * `make.ts` speaks them into `art/voices/`, whose files are committed.
 */
export type Speaker = 'girl' | 'boy';

export interface Line {
  /** below `art/voices/`, and the name the program plays it by */
  file: string;
  text: string;
  pinyin: string;
  speaker: Speaker;
  /** 'call' is shouted over the table, 'say' is told to the player */
  manner: 'call' | 'say';
  bundle: string;
}

const numbers = ['一', '二', '三', '四', '五', '六', '七', '八', '九'];
const pinyinOfNumber = ['yi1', 'er4', 'san1', 'si4', 'wu3', 'liu4', 'qi1', 'ba1', 'jiu3'];
/** "one" changes its tone with the word that follows */
const suits = [
  { key: 'wan', text: '万', pinyin: 'wan4', one: 'yi2' },
  { key: 'tiao', text: '条', pinyin: 'tiao2', one: 'yi4' },
  { key: 'tong', text: '筒', pinyin: 'tong3', one: 'yi4' },
];

const tiles: [name: string, text: string, pinyin: string][] = [
  ...suits.flatMap(suit =>
    numbers.map((number, i): [string, string, string] => [
      `${suit.key}${i + 1}`,
      number + suit.text,
      `${i ? pinyinOfNumber[i] : suit.one} ${suit.pinyin}`,
    ]),
  ),
  ['hongzhong', '红中', 'hong2 zhong1'],
];

const calls: [name: string, text: string, pinyin: string][] = [
  ['chi', '吃', 'chi1'],
  ['peng_01', '碰', 'peng4'],
  ['peng_02', '碰一个', 'peng4 yi2 ge4'],
  ['peng_03', '我碰', 'wo3 peng4'],
  ['gang_01', '杠', 'gang4'],
  ['gang_02', '开杠', 'kai1 gang4'],
  ['angang', '暗杠', 'an4 gang4'],
  ['bugang', '补杠', 'bu3 gang4'],
  ['ting', '听牌', 'ting1 pai2'],
  ['hu_01', '胡了', 'hu2 le5'],
  ['hu_02', '胡', 'hu2'],
  ['zimo_01', '自摸', 'zi4 mo1'],
  ['zimo_02', '自摸胡了', 'zi4 mo1 hu2 le5'],
  ['zimo_03', '哈哈，自摸', 'ha1 ha1, zi4 mo1'],
  ['yipaoduoxiang', '一炮多响', 'yi2 pao4 duo1 xiang3'],
  ['gangpao', '杠上炮', 'gang4 shang4 pao4'],
  ['gangkai_01', '杠上开花', 'gang4 shang4 kai1 hua1'],
  ['gangkai_02', '杠开', 'gang4 kai1'],
  ['gangkai_03', '哇，杠上开花', 'wa1, gang4 shang4 kai1 hua1'],
  ['haidilaoyue', '海底捞月', 'hai3 di3 lao1 yue4'],
  ['qiangganghu', '抢杠胡', 'qiang3 gang4 hu2'],
];

/** Said once, by the girl: names of fans and the announcer at the table. */
const fans: [file: string, text: string, pinyin: string][] = [
  ['g_peng_01.mp3', '碰', 'peng4'],
  ['g_peng_02.mp3', '碰一个', 'peng4 yi2 ge4'],
  ['g_peng_03.mp3', '我碰', 'wo3 peng4'],
  ['g_gang_01.mp3', '杠', 'gang4'],
  ['g_gang_02.mp3', '开杠', 'kai1 gang4'],
  ['g_hu_02.mp3', '胡', 'hu2'],
  ['g_zimo_01.mp3', '自摸', 'zi4 mo1'],
  ['g_zimo_02.mp3', '自摸胡了', 'zi4 mo1 hu2 le5'],
  ['g_zimo_03.mp3', '哈哈，自摸', 'ha1 ha1, zi4 mo1'],
  ['g_yipaoduoxiang.mp3', '一炮多响', 'yi2 pao4 duo1 xiang3'],
  ['g_gangpao.mp3', '杠上炮', 'gang4 shang4 pao4'],
  ['g_effect_gangrob.mp3', '抢杠胡', 'qiang3 gang4 hu2'],
  ['qiangganghu.mp3', '抢杠胡', 'qiang3 gang4 hu2'],
  ['gangkai.mp3', '杠上开花', 'gang4 shang4 kai1 hua1'],
  ['sound_haidilaoyue.mp3', '海底捞月', 'hai3 di3 lao1 yue4'],
  ['m_pengpengwin.mp3', '碰碰胡', 'peng4 peng4 hu2'],
  ['qidui.mp3', '七对', 'qi1 dui4'],
  ['m_qingwin_zimo.mp3', '清一色', 'qing1 yi2 se4'],
  ['m_qingwin_pao.mp3', '清一色', 'qing1 yi2 se4'],
  ['m_jingoudiao.mp3', '金钩钓', 'jin1 gou1 diao4'],
  ['m_qingpengwin.mp3', '清碰', 'qing1 peng4'],
  ['m_qinggoudiao.mp3', '清金钩钓', 'qing1 jin1 gou1 diao4'],
  ['tianhu.mp3', '天胡', 'tian1 hu2'],
  ['dihu.mp3', '地胡', 'di4 hu2'],
  ['haopaibuhuan.mp3', '好牌不换', 'hao3 pai2 bu2 huan4'],
  ['duzhanyise.mp3', '独占一色', 'du2 zhan4 yi2 se4'],
];

const tournament: [file: string, text: string, pinyin: string][] = [
  ['promotion_normal_1.mp3', '恭喜晋级', 'gong1 xi3 jin4 ji2'],
  ['promotion_normal_2.mp3', '晋级成功，继续加油', 'jin4 ji2 cheng2 gong1, ji4 xu4 jia1 you2'],
  ['promotion_final_1.mp3', '恭喜进入决赛', 'gong1 xi3 jin4 ru4 jue2 sai4'],
  ['promotion_final_2.mp3', '决赛就在眼前，加油', 'jue2 sai4 jiu4 zai4 yan3 qian2, jia1 you2'],
  ['promotion_award_first_1.mp3', '恭喜进入奖励圈', 'gong1 xi3 jin4 ru4 jiang3 li4 quan1'],
  ['promotion_award_first_2.mp3', '奖励到手，继续冲', 'jiang3 li4 dao4 shou3, ji4 xu4 chong1'],
  ['promotion_award_1.mp3', '晋级啦，奖励更多了', 'jin4 ji2 la5, jiang3 li4 geng4 duo1 le5'],
  ['promotion_award_2.mp3', '再进一步，大奖等着你', 'zai4 jin4 yi2 bu4, da4 jiang3 deng3 zhe5 ni3'],
  ['promotion_out.mp3', '别灰心，下次再来', 'bie2 hui1 xin1, xia4 ci4 zai4 lai2'],
  ['diploma_champion_1.mp3', '恭喜夺得冠军', 'gong1 xi3 duo2 de2 guan4 jun1'],
  ['diploma_champion_2.mp3', '冠军就是你', 'guan4 jun1 jiu4 shi4 ni3'],
  ['diploma_runnerup_1.mp3', '恭喜获得亚军', 'gong1 xi3 huo4 de2 ya4 jun1'],
  ['diploma_runnerup_2.mp3', '亚军，真厉害', 'ya4 jun1, zhen1 li4 hai4'],
  ['diploma_third_1.mp3', '恭喜获得季军', 'gong1 xi3 huo4 de2 ji4 jun1'],
  ['diploma_third_2.mp3', '季军，好样的', 'ji4 jun1, hao3 yang4 de5'],
  ['diploma_superior_1.mp3', '成绩优秀，恭喜获奖', 'cheng2 ji4 you1 xiu4, gong1 xi3 huo4 jiang3'],
  ['diploma_superior_2.mp3', '恭喜获奖', 'gong1 xi3 huo4 jiang3'],
  ['diploma_tryhard_1.mp3', '继续努力，下次一定行', 'ji4 xu4 nu3 li4, xia4 ci4 yi2 ding4 xing2'],
];

/** Heard in the Harbin game while dialect voices are on; `haeb_fe_NAME` and `haeb_ma_NAME`. */
const harbin: [name: string, text: string, pinyin: string][] = [
  ...tiles,
  ['chi', '吃', 'chi1'],
  ['peng', '碰', 'peng4'],
  ['peng2', '碰了', 'peng4 le5'],
  ['gang', '杠', 'gang4'],
  ['angang', '暗杠', 'an4 gang4'],
  ['ting', '上听', 'shang4 ting1'],
  ['hu', '胡', 'hu2'],
  ['hu2', '胡啦', 'hu2 la5'],
  ['pinghu', '平胡', 'ping2 hu2'],
  ['kadang', '夹胡', 'jia1 hu2'],
  ['zimo', '自摸', 'zi4 mo1'],
  ['zimothree', '自摸啦，给钱给钱', 'zi4 mo1 la5, gei3 qian2 gei3 qian2'],
  ['mobao', '摸宝', 'mo1 bao3'],
  ['loubao', '搂宝', 'lou1 bao3'],
  ['guadafeng', '刮大风', 'gua1 da4 feng1'],
  ['baozhongbao', '宝中宝', 'bao3 zhong1 bao3'],
  ['chiting', '吃听', 'chi1 ting1'],
  ['pengting', '碰听', 'peng4 ting1'],
];

const atTable = 'module_mahjong_audio';
const bothSpeakers = (['girl', 'boy'] as const).flatMap(speaker => {
  const initial = speaker[0];
  return [
    ...tiles.map(([name, text, pinyin]): Line => ({
      file: `${speaker}/${name}.mp3`,
      text,
      pinyin,
      speaker,
      manner: 'call',
      bundle: atTable,
    })),
    ...calls.map(([name, text, pinyin]): Line => ({
      file: `${speaker}/${initial}_${name}.mp3`,
      text,
      pinyin,
      speaker,
      manner: 'call',
      bundle: atTable,
    })),
  ];
});

export const lines: Line[] = [
  ...bothSpeakers,
  ...fans.map(([file, text, pinyin]): Line => ({ file, text, pinyin, speaker: 'girl', manner: 'call', bundle: atTable })),
  ...tournament.map(([file, text, pinyin]): Line => ({
    file,
    text,
    pinyin,
    speaker: 'girl',
    manner: 'say',
    bundle: 'module_game_tournament',
  })),
  ...harbin.flatMap(([name, text, pinyin]) =>
    (['girl', 'boy'] as const).map((speaker): Line => ({
      file: `haeb_${speaker === 'girl' ? 'fe' : 'ma'}_${name}.mp3`,
      text,
      pinyin,
      speaker,
      manner: 'call',
      bundle: 'module_mahjonghaeb',
    })),
  ),
  { file: 'haeb_chiting.mp3', text: '吃听', pinyin: 'chi1 ting1', speaker: 'girl', manner: 'call', bundle: 'module_mahjonghaeb' },
  { file: 'haeb_pengting.mp3', text: '碰听', pinyin: 'peng4 ting1', speaker: 'girl', manner: 'call', bundle: 'module_mahjonghaeb' },
  {
    file: 'welcome.mp3',
    text: '欢迎回来，祝您好手气',
    pinyin: 'huan1 ying2 hui2 lai2, zhu4 nin2 hao3 shou3 qi4',
    speaker: 'girl',
    manner: 'say',
    bundle: 'module_hall_common',
  },
];
