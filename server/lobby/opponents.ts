import type { TablePlayer } from '../table/GameTable';
import type { MatchConfig } from './matches';

/** Built-in pictures of players, by their numbers from 1. */
export const FACES = 83;

const NAMES = [
  '老周', '小满', '阿榕', '芸姐', '大刘', '青禾', '阿宽', '丁香', '老茶客', '南风', '陈小酒', '糯米糍',
  '江边柳', '胡一把', '阿喜', '夏至', '王婶', '松果', '不打七筒', '豆花', '梁叔', '晚晴', '火锅底料', '小石头',
]; // prettier-ignore

/** Players of the server's own, who differ in name and face. */
export function serverPlayers(count: number, random: () => number): Omit<TablePlayer, 'coins'>[] {
  const names = [...NAMES];
  return Array.from({ length: count }, (_, index) => ({
    uid: String(900001 + index),
    nickname: names.splice(Math.floor(random() * names.length), 1)[0]!,
    avatar: String(1 + Math.floor(random() * FACES)),
    equipped: { 1: 1, 2: 1, 3: 1 },
    bot: true,
  }));
}

/** Three of them with coins that fit the room. */
export function dealOpponents(match: MatchConfig, random: () => number): TablePlayer[] {
  const most = match.maxCoins || match.minCoins * 3;
  const coins = () => Math.round(match.minCoins * 2 + random() * (most - match.minCoins * 2));
  return serverPlayers(3, random).map(player => ({ ...player, coins: coins() }));
}
