import type { Sample } from '../../framework/ui/Sample';
import { GameType } from '../../services/def/GameDef';

const player = (userId: string, nickName: string, score: number, ...[zimocount, jiepaocount, dianpaocount, gangcount]: number[]) => {
  const counts = { zimocount, jiepaocount, dianpaocount, gangcount };
  return { userId, nickName, avatar: userId, figureId: 0, score, counts };
};

const result = {
  tableId: 482913,
  gameType: GameType.MJXL,
  hands: 8,
  ownerId: '3',
  endedAt: Date.UTC(2026, 4, 3, 13, 7, 33),
  players: [player('3', '阿榕', -26, 1, 2, 6, 0), player('8', '雨巷', 74, 5, 4, 1, 3), player('11', '不打七筒', -40, 0, 1, 7, 1), player('14', '老白茶', -8, 2, 2, 3, 0)], // prettier-ignore
};

export default {
  data: { result, isLive: true },
  states: { three: { data: { result: { ...result, players: result.players.slice(1) }, isLive: true } }, history: { data: { result } } },
} satisfies Sample;
