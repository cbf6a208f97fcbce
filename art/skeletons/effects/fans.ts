import type { Makers } from '../load';
import { Rig } from '../rig';
import { wholeWord } from './letters';
import { fan, type Fan } from './shows';

type Row = [file: string, animation: string, word: string, look?: Omit<Fan, 'word'>];

/** Fans that fill the screen. A file with several rows holds several animations. */
const rows: Row[] = [
  ['tianhu', 'tianhu', '天胡', { weather: 'stars' }],
  ['dihu', 'dihu', '地胡', { weather: 'stars' }],
  ['gangshangkaihua', 'gangshangkaihua', '杠上开花', { tone: 'pink', weather: 'petals' }],
  ['haidilaoyue', 'haidilaoyue', '海底捞月', { tone: 'blue', weather: 'stars' }],
  ['qingyise', 'qingyise', '清一色', { weather: 'petals' }],
  ['3DMJ_fx_jingoudiao', 'FX_jingoudiao', '金钩钓', { weather: 'coins', length: 2.3 }],
  ['qinglong', 'qinglong', '一条龙', { tone: 'jade', weather: 'leaves' }],
  ['paixing_haohualong', 'paixing_qingqidui', '清七对', { tone: 'red', weather: 'papers', length: 2.4 }],
  ['paixing_haohualong', 'paixing_shuanglongqidui', '双龙七对', { weather: 'coins', length: 2.4 }],
  ['paixing_haohualong', 'paixing_sanlongqidui', '三龙七对', { weather: 'coins', length: 2.4 }],
  ['paixing_haohualong', 'paixing_qinglongqidui', '清龙七对', { weather: 'coins', length: 2.4 }],
  ['paixing_longqidui', 'paixing_longqidui', '龙七对', { weather: 'coins', length: 2.4 }],
  ['paixing_qingpeng', 'paixing_qingpeng', '清碰', { tone: 'red', weather: 'petals' }],
  ['paixing_qingjingoudiao', 'dudiaojiangxue', '清金钩钓', { weather: 'coins' }],
  ['sananke', 'sananke', '三暗刻', { tone: 'violet' }],
  ['sianke', 'sianke', '四暗刻', { tone: 'violet', weather: 'stars' }],
  ['shisanyao', 'shisanyao', '十三幺', { weather: 'stars' }],
  ['lvyise', 'lvyise', '绿一色', { tone: 'jade', weather: 'leaves' }],
  ['ziyise', 'ziyise', '字一色', { weather: 'papers' }],
  ['qinglianqidui', 'qinglianqidui', '连七对', { tone: 'jade', weather: 'leaves' }],
  ['yisesanjiegao', 'show', '三节高', { tone: 'blue' }],
  ['yisesijiegao', 'show', '四节高', { tone: 'blue', weather: 'stars' }],
  ['shibaluohan', 'shibaluohan', '十八罗汉', { weather: 'coins' }],
  ['paixing_shierjinchai', 'show', '十二金钗', { tone: 'pink', weather: 'coins' }],
  ['jiulianbaodeng', 'jiulianbaodeng', '九莲宝灯', { weather: 'petals' }],
  ['paixing_jiangdui', 'qixingbukao', '将对', { tone: 'red' }],
  ['quanda', 'quanda', '全大', { tone: 'red' }],
  ['quanda', 'quanxiao', '全小', { tone: 'blue' }],
  ['quanda', 'quanzhong', '全中', { tone: 'jade' }],
  ['dayuwu', 'dayuwu', '大于五', { tone: 'red' }],
  ['dayuwu', 'xiaoyuwu', '小于五', { tone: 'blue' }],
  ['paixing_quandanshuang', 'xiaoyuwu', '全单', { tone: 'violet' }],
  ['paixing_quandanshuang', 'dayuwu', '全双', { tone: 'sky' }],
  ['dasixi', 'dasixi', '大四喜', { weather: 'papers' }],
  ['dasixi', 'xiaosixi', '小四喜', { weather: 'papers' }],
  ['da_xiao_sanyuan', 'dasanyuan', '大三元', { tone: 'red', weather: 'papers' }],
  ['da_xiao_sanyuan', 'xiaosanyuan', '小三元', { tone: 'red', weather: 'papers' }],
  ['qingyaojiu', 'qingyaojiu', '清幺九', { weather: 'stars' }],
  ['qingyaojiu', 'hunyaojiu', '混幺九', { weather: 'stars' }],
  ['qixingbukao', 'quanbukao', '全不靠', { tone: 'blue' }],
  ['qixingbukao', 'qixingbukao', '七星不靠', { tone: 'violet', weather: 'stars' }],
];

/** The word by the file and its animation. */
export const grandTexts = Object.fromEntries(rows.map(([file, animation, word]) => [`${file}.json ${animation}`, word]));

/** Seven pairs with kongs among them. The program chooses which: it puts one of the words into both slots. */
function dragonPairs(): Rig {
  const rig = new Rig('haohuaqidui_hz', 1);
  const length = 2.4;
  const { clip } = fan(rig, 'haohuaqidui', { word: '', weather: 'coins', length });
  rig.bone('word', 'root');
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
    for (const [, animation, word, look] of rows.filter(row => row[0] === file)) fan(rig, animation, { ...look, word });
    return rig;
  };

export default makers;
