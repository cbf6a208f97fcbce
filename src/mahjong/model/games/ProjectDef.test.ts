import { expect, it } from 'vitest';
import { GameType } from '../../../services/def/GameDef';
import { ProjectDef } from './ProjectDef';

const { MJDZ, MJXZ, MJXL, MJHZXL, MJHAEB, MJTDH, UNKNOWN } = GameType;

it('tells what friends may play, and which games belong together', () => {
  expect(ProjectDef.getFdGameTypes()).toEqual([MJDZ, MJXZ, MJXL, MJHAEB, MJTDH]);
  expect([MJDZ, MJXL, MJHZXL, MJTDH].map(ProjectDef.getZoneGameids)).toEqual([[MJDZ], [MJXZ], [], [MJXZ]]);
});

it('explains each game on a page of its own', () => {
  const { games, getHelpPrefab } = ProjectDef;
  expect(new Set(games.map(({ gameType }) => getHelpPrefab(gameType))).size).toBe(games.length);
});

it('has an answer for a game that it has never heard of', () => {
  const { getTile, getGameInfo, getGameName, getDialectDef, getHelpPrefab, getRuleConfig, isOpenFd, getGameFdId, getOrder } = ProjectDef;
  const questions = [getGameInfo, getGameName, getDialectDef, getHelpPrefab, getRuleConfig, isOpenFd, getGameFdId, getOrder];
  expect(questions.map(ask => ask(UNKNOWN))).toEqual([null, '', null, null, null, false, 0, 0]);
  expect(() => getTile(UNKNOWN)).toThrow('GameSys no exist');
});
