import { expect, it } from 'vitest';
import { startClient, TestGame } from '../../../test/support/client';
import { sdkconst } from '../../framework/sdkconst';
import { GameType } from '../def/GameDef';
import { getStageDisplayCounts, getStageFormat, getStageRound } from './StageResult';

it('finds a player by his id in any form, else by his seat', () => {
  startClient();
  const game = new TestGame();
  sdkconst.gameSystemMgr.addGameSystemMap(GameType.MJDZ, game);
  sdkconst.gameSystemMgr.setCurGameSystem(GameType.MJDZ);
  const table = game.createGameData(1, GameType.MJDZ);

  const first = table.setPlayerInfo({ uid: ' 1234 ', seat: 0 });
  expect(first.userId).toBe(1234);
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

it('keeps a stage round within the stage', () => {
  const rounds = [16, 8, 4].map(count => ({ format: `f${count}`, count, games: 1 }));
  expect([5, -1, 1].map(round => getStageRound({ rounds, round })?.count)).toEqual([4, 16, 8]);
  expect([getStageFormat({ rounds: [] }), getStageFormat({ rounds, round: 2 })]).toEqual(['', 'f4']);
  expect(getStageDisplayCounts({ rounds })).toEqual([16, 8, 4]);
});
