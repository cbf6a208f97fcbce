import { SLOT_NAME, WINNAMES } from '../../src/mahjong/variants/hzxl/def/HZXLFanDef';
import { ramps, type RampName } from '../palette';
import { atlas, type Picture } from '../pipeline/atlas';
import { at, clipped, darker, down, fade, linear, oval, radial, shape, textWidth, word, type Ctx } from '../pipeline/draw';
import type { OutFile } from '../pipeline/job';
import { looseTile } from './entrance';
import { roundBlock } from './surfaces';

/*
 * Words that fly over the table: names of fans, of actions and of what ended a hand.
 */

type Tone = 'plain' | 'fine' | 'grand' | 'loss';
const tones: Record<Tone, { ramp: RampName; rim: string }> = {
  plain: { ramp: 'jade', rim: '#07503b' },
  fine: { ramp: 'gold', rim: '#8a3a10' },
  grand: { ramp: 'gold', rim: '#8c1616' },
  loss: { ramp: 'blue', rim: '#1c3a82' },
};

/** A name in large letters that fill the box as far as they can. */
function name(ctx: Ctx, text: string, w: number, h: number, tone: Tone) {
  const { ramp, rim } = tones[tone];
  const { light, mid, deep } = ramps[ramp];
  const size = Math.min(h * 0.76, (h * 0.76 * (w - h * 0.2)) / textWidth(ctx, text, h * 0.76));
  const [x, y] = [w / 2, h * 0.48];
  const common = { size, spacing: 0 };
  word(ctx, text, x, y + size * 0.05, {
    ...common,
    fill: rim,
    lines: [[rim, size * 0.2]],
    shadow: ['rgba(0,0,0,.45)', size * 0.06, size * 0.03],
  });
  word(ctx, text, x, y, {
    ...common,
    fill: '#ffffff',
    lines: [
      ['#fff8e2', size * 0.19],
      [rim, size * 0.1],
    ],
  });
  word(ctx, text, x, y, { ...common, fill: down(ctx, y - size * 0.46, y + size * 0.46, '#ffffff', [0.25, light], [0.58, mid], deep) });
}

const namePictures = (prefix: string, names: Record<string, string>, size: [number, number], tone: (slot: string) => Tone) =>
  Object.entries(names).map(([slot, text]): Picture => ({
    name: prefix + slot,
    size,
    draw: ctx => name(ctx, text, ...size, tone(slot)),
  }));

const nameSheet = (
  atlasName: string,
  prefix: string,
  names: Record<string, string>,
  size: [number, number],
  tone: (slot: string) => Tone,
  scale: number,
): OutFile[] => atlas(atlasName, namePictures(prefix, names, size, tone), { scale, colours: 256 });

/** Sheets of one name each, for effects that show a single one: quick to fetch, and brought to the graphics card without a pause. */
const singleNames = (
  prefix: string,
  names: Record<string, string>,
  size: [number, number],
  tone: (slot: string) => Tone,
  scale: number,
): OutFile[] => Object.entries(names).flatMap(([slot, text]) => nameSheet(prefix + slot, prefix, { [slot]: text }, size, tone, scale));

const FLYING: [number, number] = [320, 110];
const ON_BADGE: [number, number] = [200, 56];
const lost = new Set(['pc', 'hz', 'wt', 'dh_loss']);

/** Names of the red-dragon game by the slot names of its table. */
const dragonNames = Object.fromEntries(
  Object.entries(SLOT_NAME).map(([id, slot]) => [slot, WINNAMES[Number(id)] ?? { pc: '破产', hz: '花猪', wt: '未听' }[slot!] ?? '']),
) as Record<string, string>;

/** Hands that score in the other five games. */
const handNames: Record<string, string> = {
  ph: '平胡',
  pph: '碰碰胡',
  qd: '七对',
  qys: '清一色',
  lqd: '龙七对',
  jgd: '金钩钓',
  qingp: '清碰',
  qqd: '清七对',
  qjgd: '清金钩钓',
  qlqd: '清龙七对',
  jxw: '夹心五',
  juez: '绝张',
  kazhang: '卡张',
  ytl: '一条龙',
  mq: '门清',
  dy9: '中张',
  yaoj: '幺九',
  jiangd: '将对',
  bianzhang: '边张',
};
const commonNames: Record<string, string> = {
  ...handNames,
  gskh: '杠上开花',
  gsp: '杠上炮',
  qgh: '抢杠胡',
  hdly: '海底捞月',
  hdp: '海底炮',
  tianh: '天胡',
  dh: '地胡',
  wh: '无混',
  hd: '混吊',
  sdjg: '四大金刚',
  pc: '破产',
  hz: '花猪',
  wt: '未听',
};

const badgeTone = (slot: string): Tone => (lost.has(slot) ? 'loss' : 'fine');

/** Names for the scores at the end of a hand. */
export const badges = (prefix: string, names: Record<string, string>) => namePictures(prefix, names, ON_BADGE, badgeTone);

export const drawDragonBadges = () => nameSheet('module_mahjonghzxl_piaofen', 'hz_txt_', dragonNames, ON_BADGE, badgeTone, 1.25);
export const drawDragonNames = () => nameSheet('module_mahjonghzxl_fanxing', 'hz_fanxing_', dragonNames, FLYING, () => 'grand', 1);
export const drawCommonBadges = () => nameSheet('module_mahjongcdxl_piaofen', 'cdxl_txt_', commonNames, ON_BADGE, badgeTone, 1.25);
export const drawCommonNames = () => nameSheet('module_mahjongcdxl_fanxing', 'cdxl_fanxing_', commonNames, FLYING, () => 'grand', 1);

/** Texts for the slot of the common fan effect. */
export const effectTexts: Record<string, string> = {
  yipaoduoxiang: '一炮多响',
  gangshangpao: '杠上炮',
  mobao: '摸宝',
  guadafeng: '刮大风',
  haidipao: '海底炮',
  pinghu: '平胡',
  suhu: '素胡',
  menqianqing: '门清',
  kadang: '卡当',
  jiaxinwu: '夹心五',
  hundiao: '混吊',
  pengpenghu: '碰碰胡',
  qidui: '七对',
  lianliu: '连六',
  jiangdui: '将对',
  duanyao: '断幺九',
  zhongzhang: '中张',
  bianzhang: '边张',
  laoshaofu: '老少副',
  shuangtongke: '双同刻',
  quandaiyao: '全带幺',
  kanzhang: '坎张',
  kazhang: '卡张',
  yaojiu: '幺九',
  yibangao: '一般高',
  hujuezhang: '绝张',
  wuhun: '无混',
  yitiaolong: '一条龙',
  shuanganke: '双暗刻',
  qiangganghu: '抢杠胡',
  hujiaozhuanyi: '呼叫转移',
};
export const drawEffectTexts = () => singleNames('ty_', effectTexts, FLYING, () => 'grand', 1.25);

/** Names that slide past on their own; the ending of the file name tells how much they are worth. */
const slidingNames: Record<string, string> = {
  zimo_pt: '自摸',
  dianpao_pt: '点炮',
  pinghu_pt: '平胡',
  menqing_pt: '门清',
  kadang_pt: '卡当',
  tdh_fantype_hundiao_pt: '混吊',
  tdh_fantype_wuhun_pt: '无混',
  lianliu_pt: '连六',
  duanyaojiu_pt: '断幺九',
  bianzhang_pt: '边张',
  laoshaofu_pt: '老少副',
  shuangtongke_pt: '双同刻',
  quandaiyao_pt: '全带幺',
  kanzhang_pt: '坎张',
  yibangao_pt: '一般高',
  juezhang: '绝张',
  yitiaolong_pt: '一条龙',
  guafeng_pt: '刮风',
  xiayu_pt: '下雨',
  shuanganke_pt: '双暗刻',
  suhu_pt: '素胡',
  liuju: '流局',
  weiting_new: '未听',
  huazhu: '花猪',
  qiangganghu_zhongdeng: '抢杠胡',
  yipaoduoxiang_zhongdeng: '一炮多响',
  gangshangpao_zhongdeng: '杠上炮',
  mobao_zhongdeng: '摸宝',
  haidipao_zhongdeng: '海底炮',
  pengpenghu_zhongdeng: '碰碰胡',
  qidui_zhongdeng: '七对',
  gangkai_zhongdeng: '杠上开花',
  haidilaoyue_zhongdeng: '海底捞月',
  jingougou_zhongdeng: '金钩钓',
  sananke_zhongdeng: '三暗刻',
  quanda_zhongdeng: '全大',
  quanxiao_zhongdeng: '全小',
  quanzhong_zhongdeng: '全中',
  dayuwu_zhongdeng: '大于五',
  xiaoyuwu_zhongdeng: '小于五',
  quandan_zhongdeng: '全单',
  quanshuang_zhongdeng: '全双',
  guadafeng_qiang: '刮大风',
  jiangdui_qiang: '将对',
  qingyise_qiang: '清一色',
  qingqidui_qiang: '清七对',
  qingpeng_qiang: '清碰',
  longqidui_qiang: '龙七对',
  shuanglongqidui_qiang: '双龙七对',
  sanlongqidui_qiang: '三龙七对',
  tianhu_qiang: '天胡',
  dihe_qiang: '地胡',
  baozhongbao_qiang: '宝中宝',
  loubao_qiang: '搂宝',
  sianke_qiang: '四暗刻',
  sanjiegao_qiang: '三节高',
  shierjincha_qiang: '十二金钗',
  sijiegao_qiang: '四节高',
  lianqidui_qiang: '连七对',
  shibaluohan_qiang: '十八罗汉',
  jiubaoliandeng_qiang: '九莲宝灯',
  lvyise_qiang: '绿一色',
  qingyaojiu_qiang: '清幺九',
};
const LOSSES = ['weiting_new', 'huazhu'];
const slidingTone = (slot: string): Tone =>
  slot.endsWith('qiang') ? 'grand' : slot.endsWith('zhongdeng') ? 'fine' : LOSSES.includes(slot) ? 'loss' : 'plain';

/** In this folder the result of one game looks for them too. */
export const drawSlidingNames = () =>
  singleNames('', slidingNames, [280, 92], slidingTone, 1.1).map(file => ({
    ...file,
    path: `effect/fanxing_new/${file.path}`,
  }));

/** Calls: one character on a disc, two on a band. */
const calls: Record<string, string> = {
  effect_texiaozi_chi: '吃',
  effect_texiaozi_peng: '碰',
  effect_texiaozi_gang: '杠',
  effect_texiaozi_hu: '胡',
  effect_texiaozi_ting: '听',
  effect_texiaozi_guo: '过',
  effect_texiaozi_chiting: '吃听',
  effect_texiaozi_pengting: '碰听',
  texiaozi_kanbao: '看宝',
};

/** A stroke of a broad brush behind a name; the higher the level, the warmer. */
function brushStroke(ctx: Ctx, w: number, h: number, level: number) {
  const [from, to] = [
    ['#0d5f4c', '#27b48a'],
    ['#a2470f', '#ffb24a'],
    ['#8c1616', '#ff6a45'],
  ][level - 1];
  const y = h / 2;
  const edge = h * 0.36;
  const fill = linear(
    ctx,
    0,
    0,
    w,
    0,
    fade(from, 0),
    [0.16, fade(from, 0.92)],
    [0.5, fade(to, 0.95)],
    [0.84, fade(from, 0.92)],
    [1, fade(from, 0)],
  );
  shape(
    ctx,
    `M${w * 0.02} ${y - edge * 0.5}Q${w * 0.3} ${y - edge * 1.15} ${w * 0.62} ${y - edge * 0.86}T${w * 0.98} ${y - edge * 0.4}L${w * 0.94} ${y + edge * 0.3}Q${w * 0.66} ${y + edge * 1.1} ${w * 0.34} ${y + edge * 0.9}T${w * 0.05} ${y + edge * 0.55}Z`,
    fill,
  );
  for (const [dy, alpha] of [
    [-0.82, 0.55],
    [0.86, 0.4],
  ])
    shape(
      ctx,
      `M${w * 0.12} ${y + edge * dy}Q${w / 2} ${y + edge * dy * 1.28} ${w * 0.88} ${y + edge * dy}`,
      undefined,
      linear(ctx, 0, 0, w, 0, 'rgba(255,240,190,0)', `rgba(255,240,190,${alpha})`, 'rgba(255,240,190,0)'),
      2.4,
    );
  if (level === 3)
    for (const side of [0.14, 0.86])
      oval(ctx, w * side, y, h * 0.42, h * 0.42, radial(ctx, w * side, y, h * 0.42, 'rgba(255,214,110,.55)', 'rgba(255,214,110,0)'));
}

export function drawCalls(): OutFile[] {
  const strokes = [1, 2, 3].flatMap(level =>
    (['erzi', 'sanzi', 'sizi'] as const).map((length, i): Picture => {
      const size: [number, number] = [300 + i * 70, 130];
      return { name: `lv${level}_${length}`, size, draw: ctx => brushStroke(ctx, ...size, level) };
    }),
  );
  const callPictures = Object.entries(calls).map(([file, text]): Picture => {
    const size: [number, number] = text.length > 1 ? [280, 150] : [150, 150];
    return {
      name: file,
      size,
      draw: ctx => {
        name(ctx, text, ...size, text === '过' ? 'loss' : text === '胡' ? 'grand' : 'fine');
      },
    };
  });
  return [...atlas('call_strokes', strokes, { scale: 1 }), ...atlas('calls', callPictures, { scale: 1.1, colours: 256 })];
}

/** A round button of the action panel. */
export function actionButton(ctx: Ctx, d: number, text: string, ramp: RampName) {
  roundBlock(ctx, d, ramps[ramp], 6);
  const size = text.length > 1 ? d * 0.4 : d * 0.6;
  const ink = ramp === 'gold' ? ramps.gold.ink : '#ffffff';
  word(ctx, text, d / 2, d / 2, { size, fill: ink, lines: ramp === 'gold' ? [] : [[darker(ramps[ramp].deep, 0.3), size * 0.13]] });
}

/** A claim and a declaration in one: half of the button has the colour of either. */
export function doubleButton(ctx: Ctx, d: number, text: string, [first, second]: [RampName, RampName]) {
  roundBlock(ctx, d, ramps[first], 6);
  clipped(
    ctx,
    () => ctx.rect(d / 2, 0, d / 2, d + 6),
    () => roundBlock(ctx, d, ramps[second], 6),
  );
  const size = d * 0.44;
  [...text].forEach((char, i) =>
    word(ctx, char, d / 2 + (i - 0.5) * size * 0.94, d / 2, {
      size,
      fill: '#ffffff',
      lines: [[darker(ramps[[first, second][i]].deep, 0.3), size * 0.15]],
    }),
  );
}

/** Four kongs as guardians, and the name of the hand they stand for, which slides in between them. */
export const drawGuardians = () => [
  ...atlas(
    'sidajingang',
    [
      // shown at less than half its size, as wide as the screen
      { name: 'sidajingang_role', size: [2752, 900], draw: guardians },
    ],
    { scale: 0.5 },
  ),
  ...atlas('sidajingang_name', [{ name: 'sidajingang_text', size: [520, 160], draw: ctx => name(ctx, '四大金刚', 520, 160, 'grand') }], {
    scale: 1.25,
  }),
];

function guardians(ctx: Ctx) {
  const [width, top, foot] = [2752, 170, 730];
  const across = (...stops: [number, string][]) => linear(ctx, 0, 0, width, 0, ...stops);
  ctx.fillStyle = across(
    [0, 'rgba(140,22,22,0)'],
    [0.14, 'rgba(150,26,24,.94)'],
    [0.5, 'rgba(255,130,60,.96)'],
    [0.86, 'rgba(150,26,24,.94)'],
    [1, 'rgba(140,22,22,0)'],
  ) as never;
  ctx.fillRect(0, top, width, foot - top);
  for (const y of [top, foot])
    shape(ctx, `M200 ${y}H2552`, undefined, across([0.1, 'rgba(255,226,140,0)'], [0.5, '#ffe28c'], [0.9, 'rgba(255,226,140,0)']), 10);
  const kongs: [x: number, suit: number, angle: number][] = [
    [330, 0, -8],
    [650, 1, -3],
    [2102, 2, 3],
    [2422, 0, 8],
  ];
  for (const [i, [x, suit, angle]] of kongs.entries())
    at(
      ctx,
      x,
      450,
      () => {
        // three alike below, the fourth on top of them
        for (const side of [-1, 1]) at(ctx, side * 19, 8, () => looseTile(ctx, suit, i === 3 ? 8 : 0), { angle: side * 9 });
        looseTile(ctx, suit, i === 3 ? 8 : 0);
      },
      { scale: 4.4, angle },
    );
}
