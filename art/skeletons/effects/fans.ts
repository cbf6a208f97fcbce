import type { Makers } from '../load';
import { Rig } from '../rig';
import { wholeWord } from './letters';
import { fan, type Fan } from './shows';
import { tiles } from './tiles';

type Row = [file: string, animation: string, word: string, tiles: string, look?: Omit<Fan, 'word' | 'tiles'>];

/** Fans that fill the screen. A file with several rows holds several animations. */
const rows: Row[] = [
  ['tianhu', 'tianhu', '天胡', '', { weather: 'stars' }],
  ['dihu', 'dihu', '地胡', '', { weather: 'stars' }],
  ['gangshangkaihua', 'gangshangkaihua', '杠上开花', '', { tone: 'pink', weather: 'petals' }],
  ['haidilaoyue', 'haidilaoyue', '海底捞月', '', { tone: 'blue', weather: 'stars' }],
  ['qingyise', 'qingyise', '清一色', '111b 234b 567b 99b', { weather: 'petals' }],
  ['3DMJ_fx_jingoudiao', 'FX_jingoudiao', '金钩钓', '88t', { weather: 'coins', length: 2.3 }],
  ['qinglong', 'qinglong', '一条龙', '123456789t', { tone: 'jade', weather: 'leaves' }],
  ['paixing_haohualong', 'paixing_qingqidui', '清七对', '1122334455b', { tone: 'red', weather: 'papers', length: 2.4 }],
  ['paixing_haohualong', 'paixing_shuanglongqidui', '双龙七对', '1111b 5555b', { weather: 'coins', length: 2.4 }],
  ['paixing_haohualong', 'paixing_sanlongqidui', '三龙七对', '1111b 3333b 5555b', { weather: 'coins', length: 2.4 }],
  ['paixing_haohualong', 'paixing_qinglongqidui', '清龙七对', '5555b 1122b', { weather: 'coins', length: 2.4 }],
  ['paixing_longqidui', 'paixing_longqidui', '龙七对', '2222t 33t 55t', { weather: 'coins', length: 2.4 }],
  ['paixing_qingpeng', 'paixing_qingpeng', '清碰', '222w 555w 888w', { tone: 'red', weather: 'petals' }],
  ['paixing_qingjingoudiao', 'dudiaojiangxue', '清金钩钓', '99w', { weather: 'coins' }],
  ['sananke', 'sananke', '三暗刻', '??? ??? ???', { tone: 'violet' }],
  ['sianke', 'sianke', '四暗刻', '??? ??? ??? ???', { tone: 'violet', weather: 'stars' }],
  ['shisanyao', 'shisanyao', '十三幺', '19w 19t 19b ESWN ZFP', { weather: 'stars' }],
  ['lvyise', 'lvyise', '绿一色', '222t 333t 666t F', { tone: 'jade', weather: 'leaves' }],
  ['ziyise', 'ziyise', '字一色', 'EEE SSS ZZZ', { weather: 'papers' }],
  ['qinglianqidui', 'qinglianqidui', '连七对', '22334455667788t', { tone: 'jade', weather: 'leaves' }],
  ['yisesanjiegao', 'show', '三节高', '333b 444b 555b', { tone: 'blue' }],
  ['yisesijiegao', 'show', '四节高', '333b 444b 555b 666b', { tone: 'blue', weather: 'stars' }],
  ['shibaluohan', 'shibaluohan', '十八罗汉', '1111w 5555t 9999b', { weather: 'coins' }],
  ['paixing_shierjinchai', 'show', '十二金钗', '2222w 4444t 6666b', { tone: 'pink', weather: 'coins' }],
  ['jiulianbaodeng', 'jiulianbaodeng', '九莲宝灯', '1112345678999w', { weather: 'petals' }],
  ['paixing_jiangdui', 'qixingbukao', '将对', '222w 555t 888b', { tone: 'red' }],
  ['quanda', 'quanda', '全大', '777w 888t 999b', { tone: 'red' }],
  ['quanda', 'quanxiao', '全小', '111w 222t 333b', { tone: 'blue' }],
  ['quanda', 'quanzhong', '全中', '444w 555t 666b', { tone: 'jade' }],
  ['dayuwu', 'dayuwu', '大于五', '678w 789t 99b', { tone: 'red' }],
  ['dayuwu', 'xiaoyuwu', '小于五', '123w 234t 11b', { tone: 'blue' }],
  ['paixing_quandanshuang', 'xiaoyuwu', '全单', '111w 333t 555b', { tone: 'violet' }],
  ['paixing_quandanshuang', 'dayuwu', '全双', '222w 444t 666b', { tone: 'sky' }],
  ['dasixi', 'dasixi', '大四喜', 'EEE SSS WWW NNN', { weather: 'papers' }],
  ['dasixi', 'xiaosixi', '小四喜', 'EEE SSS WWW NN', { weather: 'papers' }],
  ['da_xiao_sanyuan', 'dasanyuan', '大三元', 'ZZZ FFF PPP', { tone: 'red', weather: 'papers' }],
  ['da_xiao_sanyuan', 'xiaosanyuan', '小三元', 'ZZZ FFF PP', { tone: 'red', weather: 'papers' }],
  ['qingyaojiu', 'qingyaojiu', '清幺九', '111w 999t 111b', { weather: 'stars' }],
  ['qingyaojiu', 'hunyaojiu', '混幺九', '111w 999b EEE', { weather: 'stars' }],
  ['qixingbukao', 'quanbukao', '全不靠', '147w 258t 369b', { tone: 'blue' }],
  ['qixingbukao', 'qixingbukao', '七星不靠', 'ESWN ZFP', { tone: 'violet', weather: 'stars' }],
];

/** Seven pairs with kongs among them. The program chooses which: it puts one of the words into both slots. */
function dragonPairs(): Rig {
  const rig = new Rig('haohuaqidui_hz', 1);
  const length = 2.4;
  const { clip } = fan(rig, 'haohuaqidui', { word: '', weather: 'coins', length, tiles: tiles('1111b 5555b 9999b') });
  rig.bone('word', 'root', { y: 28 });
  const [first, ...others] = (
    [
      ['haohuaqidui', '豪华七对'],
      ['longqidui', '龙七对'],
      ['shuanglongqidui', '双龙七对'],
      ['shuanghaoqidui', '三龙七对'],
    ] as const
  ).map(([name, text]) => wholeWord(name, text, 164));
  rig.slot('haohuaqidui', 'word', { picture: first });
  // the same word once more, flashing up
  rig.slot('haohuaqidui2', 'word', { picture: first, blend: 'additive', color: 'ffffff00' });
  for (const slot of ['haohuaqidui', 'haohuaqidui2']) for (const word of others) rig.attach(slot, word);
  clip.scale(
    'word',
    [0, 3],
    [0.24, 3],
    [0.42, 0.9, 'in'],
    [0.52, 1.06, 'out'],
    [0.62, 1],
    [length - 0.24, 1.05, 'linear'],
    [length, 1.3, 'in'],
  );
  clip.alpha('haohuaqidui', [0, 0], [0.24, 0, 'step'], [0.34, 1], [length - 0.24, 1], [length, 0]);
  clip.alpha('haohuaqidui2', [0, 0], [0.42, 0], [0.46, 0.9], [0.9, 0], [1.4, 0], [1.55, 0.4], [1.8, 0]);
  return rig;
}

const makers: Makers = { haohuaqidui_hz: dragonPairs };
for (const [file] of rows)
  makers[file] ??= () => {
    const rig = new Rig(file, 1);
    for (const [, animation, word, codes, look] of rows.filter(row => row[0] === file))
      fan(rig, animation, { ...look, word, tiles: tiles(codes) });
    return rig;
  };

export default makers;
