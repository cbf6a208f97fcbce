import { expect, it } from 'vitest';
import { startClient, TestGame } from '../../../test/support/client';
import { sdkconst } from '../../framework/sdkconst';
import { GameType } from '../def/GameDef';
import { getStageDisplayCounts, getStageFormat, getStageRound } from './StageResult';

function openTable() {
  startClient();
  const game = new TestGame();
  sdkconst.gameSystemMgr.addGameSystemMap(GameType.MJDZ, game);
  sdkconst.gameSystemMgr.setCurGameSystem(GameType.MJDZ);
  return game.createGameData(1, GameType.MJDZ);
}

it('finds a player by his id in any form, else by his seat', () => {
  const table = openTable();

  const look = { avatar: 'https://heads.example/a', vip: 60, items: { 1005: 300 }, equipped: { 1: 5 } };
  const first = table.setPlayerInfo({ uid: ' 1234 ', seat: 0, ...look });
  expect(first).toMatchObject({ userId: 1234, ...look });
  expect(table.setPlayerInfo({ userid: 1234, seat: 2 })).toBe(first);
  expect(table.setPlayerInfo({ seatorder: 2, nickname: '已离开' })).toBe(first);
  expect(first).toMatchObject({ userId: 1234, seat: 2, nickName: '已离开' });

  const long = '12345678901234567890';
  const second = table.setPlayerInfo({ uid: long, seat: 3 });
  expect([second.userId, table.getPlayerInfoById(long)]).toEqual([long, second]);
  expect([table.getPlayerCount(), table.getPlayerInfo(1)]).toEqual([2, undefined]);
  second.setScore(500);
  table.setPlayerInfo({ uid: long, seat: 2 });
  expect([table.playerInfoMap, second.getScore()]).toEqual([[second], 500]);
});

it('ranks the players by score, and those who have the same by seat', () => {
  const table = openTable();
  [10, 30, 30].forEach((score, seat) => table.setPlayerInfo({ uid: seat + 1, seat }).setScore(score));
  expect([0, 1, 2, 3].map(seat => table.getPlayerRankBySeat(seat))).toEqual([3, 1, 2, -1]);
});

it('keeps a stage round within the stage', () => {
  const rounds = [16, 8, 4].map(count => ({ format: `f${count}`, count, games: 1 }));
  expect([5, -1, 1].map(round => getStageRound({ rounds, round })?.count)).toEqual([4, 16, 8]);
  expect([getStageFormat({ rounds: [] }), getStageFormat({ rounds, round: 2 })]).toEqual(['', 'f4']);
  expect(getStageDisplayCounts({ rounds })).toEqual([16, 8, 4]);
});
