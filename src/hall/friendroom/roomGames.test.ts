import { afterEach, expect, it, vi } from 'vitest';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import { GameType } from '../../services/def/GameDef';
import { roomGames } from './roomGames';

const { MJDZ, MJXZ, MJTDH } = GameType;

afterEach(() => vi.restoreAllMocks());

it('begins with the game that was looked at last, as long as rooms can be opened for it', () => {
  expect(roomGames.getDefaultGameType()).toBe(MJXZ);
  roomGames.setDefaultGameType(MJTDH);
  expect(roomGames.getDefaultGameType()).toBe(MJTDH);
  vi.spyOn(ProjectDef, 'isOpenFd').mockImplementation(game => game !== MJTDH);
  expect(roomGames.getDefaultGameType()).toBe(MJDZ);
});
