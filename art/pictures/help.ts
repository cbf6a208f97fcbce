import type { Canvas } from '@napi-rs/canvas';
import { HZXLFan, HZXLWinMode, WIN_TYPE_MULTIPLIER, WINNAMES } from '../../src/mahjong/variants/hzxl/def/HZXLFanDef';
import { HARBIN_EXAMPLES, HELP_ROWS, type HelpImage, HelpPxjsConfig } from '../../src/hall/help/HelpPxjsConfig';
import { GameType } from '../../src/services/def/GameDef';
import { palette, ramps } from '../palette';
import { webp } from '../pipeline/atlas';
import { at, box, down, paint, textWidth, word, type Ctx } from '../pipeline/draw';
import type { OutFile } from '../pipeline/job';
import { looseTile } from './entrance';
import { host } from './host';
import { DRAGON, suitLetters } from './tiles/faces';

/* Pages of the help window: one row a winning hand, with an example. They lie on an ivory sheet. */

export interface Row {
  name: string;
  /** shown beside the name: "8倍" */
  worth?: string;
  text: string;
  /** `111w 5Zb Z`: groups of tiles, Z a red dragon; the last group stands apart and wins */
  tiles?: string;
}

export function group(code: string): [suit: number, rank: number][] {
  if (/^Z+$/.test(code)) return [...code].map(() => [DRAGON, 0]);
  const suit = suitLetters[code.at(-1)!];
  return [...code.slice(0, -1)].map(rank => (rank === 'Z' ? [DRAGON, 0] : [suit, Number(rank) - 1]));
}

/** Tiles are drawn once a size and then only copied. */
const stamps = new Map<string, Canvas>();
function stampTile(ctx: Ctx, [suit, rank]: [number, number], x: number, y: number, size: number) {
  const [w, h] = [84, 112];
  const key = `${suit} ${rank} ${size}`;
  let stamp = stamps.get(key);
  if (!stamp)
    stamps.set(
      key,
      (stamp = paint(w * size, h * size, SCALE, inner =>
        at(inner, (w / 2) * size, (h / 2) * size, () => looseTile(inner, suit, rank), { scale: size }),
      )),
    );
  ctx.drawImage(stamp, x - (w / 2) * size, y - (h / 2) * size, w * size, h * size);
}
const SCALE = 1.6;

const GAP = 7;
const LAST_GAP = 16;
/** Width of a line of tiles at scale 1, and of its gaps, which keep their size. */
function lineWidth(codes: string): [tiles: number, gaps: number] {
  const groups = codes.split(' ');
  const gaps = groups.length > 1 ? (groups.length - 2) * GAP + LAST_GAP : 0;
  return [groups.map(code => group(code).length).reduce((sum, count) => sum + count) * 65, gaps];
}

/** Draws from `x` on, smaller than `scale` when it would be wider than `room`. */
function tileLine(ctx: Ctx, codes: string, x: number, y: number, scale: number, room: number, centred = false) {
  const [tiles, gaps] = lineWidth(codes);
  const size = Math.min(scale, (room - gaps) / tiles);
  if (centred) x += (room - gaps - tiles * size) / 2;
  const groups = codes.split(' ').map(group);
  groups.forEach((part, i) => {
    if (i) x += i === groups.length - 1 ? LAST_GAP : GAP;
    for (const tile of part) {
      stampTile(ctx, tile, x + 32.5 * size, y, size);
      x += 65 * size;
    }
  });
}

function drawRow(ctx: Ctx, { name, worth, text, tiles }: Row, y: number, width: number, height: number) {
  box(ctx, 6, y + 4, width - 12, height - 8, 16, down(ctx, y, y + height, '#fffaf0', '#f4ead2'), '#e3d4ae', 1.4);
  const line = tiles ? y + 27 : y + height / 2;
  word(ctx, name, 24, line, { size: 27, fill: '#b3262a', align: 'left' });
  let x = 24 + textWidth(ctx, name, 27) + 12;
  if (worth) {
    const w = textWidth(ctx, worth, 18) + 20;
    box(ctx, x, line - 13, w, 26, 13, down(ctx, line - 13, line + 13, ramps.gold.light, ramps.gold.mid, ramps.gold.deep));
    word(ctx, worth, x + w / 2, line, { size: 18, fill: palette.goldInk });
    x += w + 12;
  }
  word(ctx, text, x, line, { size: 21, family: 'sans', fill: '#6f6450', align: 'left', maxWidth: width - x - 20 });
  if (tiles) tileLine(ctx, tiles, 22, y + height / 2 + 22, Math.min(0.66, (height - 58) / 94), width - 44);
}

/** A game's rows, on the pages that the help window lists. */
function pages(images: readonly HelpImage[], rows: Row[]): OutFile[] {
  const left = [...rows];
  const files = images.map(({ asset, width, height }) => {
    const page = paint(width, height, SCALE, ctx => {
      let y = 0;
      while (y < height && left.length) {
        const row = left.shift()!;
        const rowHeight = row.tiles ? HELP_ROWS.hand : HELP_ROWS.line;
        drawRow(ctx, row, y, width, rowHeight);
        y += rowHeight;
      }
      if (y !== height) throw new Error(`the rows of ${asset} are ${y} high, not ${height}`);
    });
    return { path: asset, data: page.encodeSync('webp', 82) };
  });
  if (left.length) throw new Error(`no page has room for "${left[0].name}"`);
  return files;
}

const fan = (id: number, text: string, tiles: string): Row => ({
  name: WINNAMES[id] ?? '平胡',
  worth: `${WIN_TYPE_MULTIPLIER[id] ?? 1}倍`,
  text,
  tiles,
});
const F = HZXLFan;

const dragonRows: Row[] = [
  fan(F.WIN_TYPE_JIU_LIAN_BAO_DENG, '一种花色的1112345678999，听这种花色的任意一张', '1112345678999b 5b'),
  fan(F.WIN_TYPE_SHI_BA_LUO_HAN, '四个杠加一对将', '9999w 8888w 7777w 6666b 8b 8b'),
  fan(F.WIN_TYPE_QING_YAO_JIU, '只有一和九的碰碰胡', '111w 999w 111t 999t Z Z'),
  fan(F.WIN_TYPE_LIAN_QI_DUI, '同花色七个相连的对子', '1122334455667w 7w'),
  fan(F.WIN_TYPE_LV_YI_SE, '只有二、三、四、六、八条', '222t 333t 444t 666t 8t 8t'),
  fan(F.WIN_TYPE_SAN_LONG_QI_DUI, '七对里有三组四张相同的牌', '1111w 3333w 5555b 8b 8b'),
  fan(F.WIN_TYPE_SI_AN_KE, '四个自己摸齐的刻子', '111w 666w 222t 666t 8t 8t'),
  fan(F.WIN_TYPE_SHI_ER_JIN_CHA, '三个杠', '1111t 2222b 4444b 345t 2t 2t'),
  fan(F.WIN_TYPE_SHUANG_LONG_QI_DUI, '七对里有两组四张相同的牌', '1111w 3333w 55b 66b 8b 8b'),
  fan(F.WIN_TYPE_SI_JIE_GAO, '同花色四个刻子或四个顺子，数字依次加一', '111t 222t 333t 444t 8b 8b'),
  fan(F.WIN_TYPE_JIANG_DUI, '只有二、五、八的碰碰胡', '222w 555w 888w 555b 2b 2b'),
  fan(F.WIN_TYPE_LONG_QI_DUI, '七对里有四张相同的牌', '1111w 33w 77w 88w 66b 8b 8b'),
  fan(F.WIN_TYPE_DI_HE, '没人碰杠时，闲家胡自己摸的第一张或庄家打的第一张', '123w 456w 789w 22b 55b 5b'),
  fan(F.WIN_TYPE_SAN_JIE_GAO, '同花色三个刻子或三个顺子，数字依次加一', '111t 222t 333t 678b 2b 2b'),
  fan(F.WIN_TYPE_QUAN_XIAO, '只有一、二、三', '111w 222w 123t 123t 3t 3t'),
  fan(F.WIN_TYPE_QUAN_ZHONG, '只有四、五、六', '444w 456w 456t 666t 6w 6w'),
  fan(F.WIN_TYPE_QUAN_DA, '只有七、八、九', '777w 789w 789t 789t 8t 8t'),
  fan(F.WIN_TYPE_SAN_AN_KE, '三个自己摸齐的刻子', '111w 222w 666w 456t 6t 6t'),
  fan(F.WIN_TYPE_DA_YU_WU, '只有六、七、八、九', '789w 999w 666t 789t 9t 9t'),
  fan(F.WIN_TYPE_XIAO_YU_WU, '只有一、二、三、四', '111w 333w 123t 234t 4t 4t'),
  fan(F.WIN_TYPE_QUAN_DAN, '只有单数', '111w 777w 999w 111b 5b 5b'),
  fan(F.WIN_TYPE_QUAN_SHUANG, '只有双数', '222w 666w 888w 222b 4b 4b'),
  fan(F.WIN_TYPE_QIN_YI_SE, '只有一种花色', '111t 234t 456t 888t 9t 9t'),
  fan(F.WIN_TYPE_QI_DUI, '七个对子', '11w 33w 55w 77w 77b 88b 9b 9b'),
  fan(F.WIN_TYPE_JIN_GOU_DIAO, '碰杠四次，手里只剩一张牌', '333w 555w 222b 777b 8b 8b'),
  fan(F.WIN_TYPE_QUAN_DAI_YAO, '每组牌和将都带一或九', '123w 789w 111b 789b 9w 9w'),
  fan(F.WIN_TYPE_YI_TIAO_LONG, '同花色一到九各一张', '123w 456w 789w 555b 2b 2b'),
  fan(F.WIN_TYPE_SU_HU, '胡牌时没有红中', '234w 567w 345b 888b 2w 2w'),
  fan(F.WIN_TYPE_KAN_ZHANG, '只听一个顺子中间的那张', '345w 678w 222b 77b 46b 5b'),
  fan(F.WIN_TYPE_BIAN_ZHANG, '只听12的3或89的7', '345w 678w 222b 77b 12b 3b'),
  fan(F.WIN_TYPE_YI_BAN_GAO, '两个一样的顺子', '345w 345w 678b 222b 9w 9w'),
  fan(F.WIN_TYPE_SHUANG_AN_KE, '两个自己摸齐的刻子', '333w 777w 345b 678b 2w 2w'),
  fan(F.WIN_TYPE_SHUANG_TONG_KE, '两种花色的刻子数字相同', '333w 333b 567w 678b 2w 2w'),
  fan(F.WIN_TYPE_PON_PON_HU, '四个刻子或杠加一对将', '333w 777w 222b 888b 5b 5b'),
  fan(F.WIN_TYPE_DUAN_YAO_JIU, '没有一和九', '234w 567w 345b 678b 5w 5w'),
  fan(F.WIN_TYPE_LIAN_LIU, '同花色六张相连的牌', '234w 567w 111b 789b 5b 5b'),
  fan(F.WIN_TYPE_LAO_SHAO_FU, '同花色的123和789', '123w 789w 555b 678b 2b 2b'),
  fan(F.WIN_TYPE_MEN_QING, '没有碰过，也没有明杠', '234w 678w 345b 789b 5w 5w'),
  fan(F.WIN_TYPE_JUE_ZHANG, '另外三张都已经亮在桌上', '234w 678w 345b 888b 5w 5w'),
  fan(F.WIN_TYPE_PING_HU, '四组牌加一对将，没有别的番；这里碰过九筒', '123w 67Zw 456b 999b 2b 2b'),
];

const modeRows: Row[] = (
  [
    [HZXLWinMode.WIN_MODE_TIAN_HU, '庄家拿到的十四张牌就能胡', '加32倍'],
    [HZXLWinMode.WIN_MODE_KON_KAI, '杠后补到的那张牌自摸', '乘2'],
    [HZXLWinMode.WIN_MODE_KON_PAO, '胡别人杠后打出的那张牌', '乘2'],
    [HZXLWinMode.WIN_MODE_QIANG_KON_HU, '别人补杠的那张牌正是所听的牌', '乘2'],
    [HZXLWinMode.WIN_MODE_HAI_DI, '摸到牌墙最后一张时自摸', '乘2'],
    [HZXLWinMode.WIN_MODE_HAI_DI_PAO, '牌墙摸完后胡别人打出的牌', '乘2'],
    [HZXLWinMode.WIN_MODE_ZI_MO, '胡自己摸到的牌，其他三家都付', '不加倍'],
  ] as const
).map(([id, text, worth]) => ({ name: WINNAMES[id]!, text, worth }));

/** What the Sichuan hands are worth; of one suit some are worth more. */
const sichuanRows: Row[] = [
  { name: '平胡', worth: '1倍', text: '四组牌加一对将', tiles: '123w 456w 678b 999b 5w 5w' },
  { name: '碰碰胡', worth: '2倍', text: '四个刻子或杠加一对将', tiles: '333w 777w 222b 888b 5b 5b' },
  { name: '清一色', worth: '4倍', text: '只有一种花色', tiles: '111t 234t 456t 888t 9t 9t' },
  { name: '七对', worth: '4倍', text: '七个对子', tiles: '11w 33w 55w 77w 77b 88b 9b 9b' },
  { name: '金钩钓', worth: '4倍', text: '碰杠四次，手里只剩一张牌', tiles: '333w 555w 222b 777b 8b 8b' },
  { name: '龙七对', worth: '8倍', text: '七对里有四张相同的牌', tiles: '1111w 33w 77w 88w 66b 8b 8b' },
  { name: '清碰', worth: '8倍', text: '一种花色的碰碰胡', tiles: '222t 444t 666t 999t 8t 8t' },
  { name: '清七对', worth: '16倍', text: '一种花色的七对', tiles: '11t 22t 44t 55t 77t 88t 9t 9t' },
  { name: '清金钩钓', worth: '16倍', text: '一种花色的金钩钓', tiles: '222b 444b 666b 777b 8b 8b' },
  { name: '清龙七对', worth: '32倍', text: '一种花色的龙七对', tiles: '1111t 33t 55t 66t 88t 9t 9t' },
  { name: '将对', worth: '8倍', text: '好友房可选：只有二、五、八的碰碰胡', tiles: '222w 555w 888w 555b 2b 2b' },
  { name: '幺九', worth: '8倍', text: '好友房可选：每组牌和将都带一或九；清一色的32倍', tiles: '123w 789w 111b 789b 9w 9w' },
];
const concealed: Row = { name: '门清', worth: '乘2', text: '没有碰过，也没有明杠；七对不算', tiles: '234w 678w 345b 789b 5w 5w' };
const noEnds: Row = { name: '中张', worth: '乘2', text: '没有一和九，也叫断幺九；将对不算', tiles: '234w 567w 345b 678b 5w 5w' };
const roots: Row = { name: '根', worth: '乘2', text: '每有四张相同的牌，杠也算；龙七对已经含一根', tiles: '5555w 123w 678b 345b 9b 9b' };
const optional = (row: Row): Row => ({ ...row, text: `好友房可选：${row.text}` });
const sichuanModes: Row[] = [
  { name: '杠上花', worth: '乘2', text: '杠后补到的那张牌自摸' },
  { name: '杠上炮', worth: '乘2', text: '胡别人杠后打出的那张牌' },
  { name: '抢杠胡', worth: '乘2', text: '别人补杠的那张牌正是所听的牌' },
  { name: '海底捞月', worth: '乘2', text: '牌墙最后一张自摸；胡最后打出的那张叫海底炮，也乘2' },
  { name: '天胡', worth: '32倍起', text: '好友房可选：庄家拿到的十四张牌就能胡；不超过封顶' },
  { name: '地胡', worth: '32倍起', text: '好友房可选：没人碰杠时，闲家胡自己摸的第一张或庄家打的第一张' },
];
const flowRows: Row[] = [...sichuanRows, concealed, noEnds, roots, ...sichuanModes];
const battleRows: Row[] = [
  ...sichuanRows,
  roots,
  optional(concealed),
  optional(noEnds),
  { name: '一条龙', worth: '乘4', text: '好友房可选：同花色一到九各一张', tiles: '123w 456w 789w 555b 2b 2b' },
  { name: '夹心五', worth: '乘2', text: '好友房可选：只听四和六中间的五', tiles: '345w 678w 222b 77b 46b 5b' },
  { name: '卡张', worth: '乘2', text: '好友房可选：只听一个顺子中间的那张', tiles: '345w 678w 222b 77b 35b 4b' },
  { name: '边张', worth: '乘2', text: '好友房可选：只听12的3或89的7', tiles: '345w 678w 222b 77b 12b 3b' },
  { name: '绝张', worth: '乘2', text: '好友房可选：另外三张都已经亮在桌上', tiles: '234w 678w 345b 888b 5w 5w' },
  { name: '自摸', worth: '乘2', text: '好友房也可以改成不加倍，每家多付1倍底分' },
  ...sichuanModes,
];

const pairs: Row = { name: '七对', worth: '4倍', text: '七个对子', tiles: '11w 33w 55w 77w 77b 88b 9b 9b' };
const oneSuit: Row = { name: '清一色', worth: '4倍', text: '只有一种花色，红中除外', tiles: '111t 234t 456t 888t 9t 9t' };
const plain: Row = { name: '平胡', worth: '1倍', text: '四组牌加一对将，没有别的牌型', tiles: '123w 67Zw 456b 999b 2b 2b' };
const triplets: Row = { name: '碰碰胡', worth: '2倍', text: '四个刻子或杠加一对将', tiles: '333w 777w 222b 888b 5b 5b' };
const commonRows: Row[] = [plain, triplets, oneSuit, pairs, { name: '报听', worth: '乘2', text: '报听以后胡牌' }];
const horseRows: Row[] = [
  plain,
  { name: '无混', worth: '2倍', text: '胡牌时手里没有红中', tiles: '234w 567w 345b 888b 2w 2w' },
  { name: '混吊', worth: '2倍', text: '红中做将，来哪张数牌都能胡', tiles: '234w 567w 345b 888b Z 2w' },
  oneSuit,
  pairs,
  { ...triplets, worth: '4倍' },
  { name: '四大金刚', worth: '16倍', text: '四个杠加一对将，不再算碰碰胡', tiles: '1111w 5555w 3333b 8888b 2b 2b' },
  { name: '杠上开花', worth: '2倍', text: '杠后补到的那张牌自摸', tiles: '5555w 234w 678b 999b 4b 4b' },
  { name: '抢杠胡', worth: '2倍', text: '别人补杠的那张牌正是所听的牌，由他付三家的分' },
];

/** They stand below the rules that they explain. */
export const harbinRows: Row[] = [
  { name: '能报听', text: '碰过八条，三色、幺九、刻子齐全；听三筒和六筒', tiles: '888t 234b 123w 99t 45b 6b' },
  { name: '卡当', worth: '乘2', text: '只听四筒和六筒中间的五筒', tiles: '888t 234b 123w 99t 46b 5b' },
  { name: '摸宝', worth: '4倍', text: '宝牌是一筒：不是听的牌，摸到也能胡', tiles: '888t 234b 123w 99t 45b 1b' },
  { name: '宝中宝', worth: '16倍', text: '宝牌是六筒：正好是听的牌，又摸到它', tiles: '888t 234b 123w 99t 45b 6b' },
  { name: '刮大风', worth: '8倍', text: '手里有七万刻子，摸到第四张', tiles: '234b 123w 99t 45b 777w 7w' },
];

export const hands: readonly (readonly [GameType, Row[]])[] = [
  [GameType.MJHZXL, [...dragonRows, ...modeRows]],
  [GameType.MJXL, flowRows],
  [GameType.MJXZ, battleRows],
  [GameType.MJDZ, commonRows],
  [GameType.MJTDH, horseRows],
];

export const drawHelpPages = (): OutFile[] => [
  ...hands.flatMap(([game, rows]) => pages(HelpPxjsConfig.getImages(game)!, rows)),
  ...pages([HARBIN_EXAMPLES.ready, HARBIN_EXAMPLES.ways], harbinRows),
];

// --- the first rules a new player sees

interface Lesson {
  file: string;
  title: string;
  /** `tiles` a line each */
  steps: { head: string; text: string[]; tiles: string[] }[];
}
const lessons: Lesson[] = [
  {
    file: 'hzxl_rule_1',
    title: '三步就会',
    steps: [
      { head: '换三张', text: ['开局选三张同花色的牌', '和别人交换'], tiles: ['258w'] },
      { head: '定缺一门', text: ['三种花色里选一种不要', '先把它打光'], tiles: ['147t'] },
      { head: '凑成一副', text: ['四组牌加一对将', '就能胡'], tiles: ['123w 456w', '789w 345b', '88b'] },
    ],
  },
  {
    file: 'hzxl_rule_2',
    title: '红中是癞子',
    steps: [
      { head: '什么都能当', text: ['红中可以顶替', '任何一张牌'], tiles: ['Z 46b'] },
      { head: '多留几张', text: ['红中越多', '越容易听牌'], tiles: ['ZZ 7w'] },
      { head: '打出翻倍', text: ['每打出一张红中', '以后胡牌多乘2'], tiles: ['Z'] },
    ],
  },
  {
    file: 'hzxl_rule_3',
    title: '胡了接着打',
    steps: [
      { head: '不会散场', text: ['胡牌以后继续摸牌', '还能再胡'], tiles: ['222b 5b'] },
      { head: '番越大越赚', text: ['清一色、七对、龙七对', '倍数一路翻上去'], tiles: ['1111t'] },
      { head: '记得听牌', text: ['牌墙摸完还没听牌', '要赔给听牌的人'], tiles: ['89w 7w'] },
    ],
  },
  {
    file: 'dzmj_rule',
    title: '大众麻将怎么打',
    steps: [
      { head: '吃碰杠', text: ['上家的牌可以吃', '谁的牌都能碰和杠'], tiles: ['345w'] },
      { head: '凑成一副', text: ['四组牌加一对将', '就能胡'], tiles: ['123w 456w', '345t 678b', '22b'] },
      { head: '翻中牌', text: ['胡牌以后再翻几张牌', '手里有的就算中，多赢一份'], tiles: ['159t'] },
    ],
  },
];

function drawLesson(ctx: Ctx, { title, steps }: Lesson) {
  box(ctx, 4, 30, 992, 526, 34, down(ctx, 30, 556, palette.jade, palette.jadeDeep));
  box(ctx, 4, 26, 992, 520, 34, down(ctx, 26, 546, '#ffffff', palette.ivory, '#f3e8cf'));
  word(ctx, title, 500, 82, { size: 52, fill: down(ctx, 56, 108, '#ff8a5c', '#cf2b2b'), lines: [['#fff1cf', 10]] });
  steps.forEach(({ head, text, tiles }, i) => {
    const x = 34 + i * 316;
    const { light, mid, deep } = ramps[(['red', 'jade', 'orange'] as const)[i]];
    box(ctx, x, 134, 300, 384, 24, down(ctx, 134, 518, '#fff6df', '#f0e2bf'), '#e3d4ae', 2);
    box(ctx, x, 134, 300, 62, 24, down(ctx, 134, 196, light, mid, deep));
    word(ctx, `${i + 1}. ${head}`, x + 150, 165, { size: 30, fill: '#ffffff', lines: [[deep, 6]] });
    const scale = tiles.length > 1 ? 0.57 : 0.98;
    tiles.forEach((line, n) => tileLine(ctx, line, x + 16, 288 + (n - (tiles.length - 1) / 2) * 56, scale, 268, true));
    text.forEach((line, n) => word(ctx, line, x + 150, 398 + n * 38, { size: 23, family: 'sans', fill: '#4a4335', maxWidth: 276 }));
  });
  at(ctx, 58, 60, () => host(ctx, { leftArm: 'none', rightArm: 'none', legs: false }), { scale: 0.2, angle: -8 });
}

export const drawLessons = (): OutFile[] => lessons.map(lesson => webp(lesson.file, 1000, 560, SCALE, ctx => drawLesson(ctx, lesson), 88));
