import { sdkconst } from '../../framework/sdkconst';
import type { Sample } from '../../framework/ui/Sample';
import { GameType } from '../../services/def/GameDef';

type Row = [nickName: string, score: number, ...counts: [zimo: number, jiepao: number, dianpao: number, gang: number]];

const ROWS: readonly Row[] = [
  ['阿榕', -26, 1, 2, 6, 0],
  ['雨巷', 74, 5, 4, 1, 3],
  ['不打七筒', -40, 0, 1, 7, 1],
  ['老白茶', -8, 2, 2, 3, 0],
];

/** The user is the first of the rows, and made the room. */
const ended = (rows: readonly Row[], isLive = true) => ({
  result: {
    tableId: 482913,
    gameType: GameType.MJXL,
    hands: 8,
    ownerId: sdkconst.userinfo.userId,
    endedAt: Date.UTC(2026, 4, 3, 13, 7, 33),
    players: rows.map(([nickName, score, zimocount, jiepaocount, dianpaocount, gangcount], i) => {
      const userId = i === 0 ? sdkconst.userinfo.userId : String(3 + 4 * i);
      return { userId, nickName, avatar: userId, figureId: 0, score, counts: { zimocount, jiepaocount, dianpaocount, gangcount } };
    }),
  },
  isLive,
});

const LARGE: readonly Row[] = [
  ['名字特别特别长的一位牌友', 12_480, 38, 24, 11, 23],
  ['Wolfgang Amadeus Theophilus', -12_096, 15, 14, 61, 13],
  ['春夏秋冬梅兰竹菊东南西北', -192, 20, 21, 37, 10],
  ['🀄️红中🀄️红中🀄️红中', -192, 12, 22, 33, 10],
];

export default {
  data: () => ended(ROWS),
  states: {
    three: { data: () => ended(ROWS.slice(0, 3)) },
    won: { data: () => ended([['阿榕', 60, 4, 3, 1, 2], ...ROWS.slice(2), ['雨巷', -12, 1, 1, 2, 0]]) },
    level: { data: () => ended(ROWS.map(([name]): Row => [name, 0, 0, 0, 0, 0])) },
    large: { data: () => ended(LARGE) },
    history: { data: () => ended(ROWS, false) },
  },
} satisfies Sample;
