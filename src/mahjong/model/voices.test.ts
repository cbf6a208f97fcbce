import { expect, it, vi } from 'vitest';
import { sdkconst } from '../../framework/sdkconst';
import { GameType } from '../../services/def/GameDef';
import { MahjongSoundDef } from './def/MahjongSoundDef';
import { chooseVoice } from './voices';

it("speaks a game's dialect unless the player wants none", () => {
  const tableVoices = { setSex: vi.fn(), setDialect: vi.fn() };
  const audioMgr = { sex: 2, isFangyanPause: false };
  const gameData = { gameType: GameType.MJXZ };
  Object.assign(sdkconst, { tableVoices, audioMgr, gameSystemMgr: { curGameSystem: { gameData } } });
  chooseVoice();
  expect(tableVoices.setSex).toHaveBeenLastCalledWith(2);
  expect(tableVoices.setDialect).toHaveBeenLastCalledWith(MahjongSoundDef.DIALECT_SICHUAN);
  audioMgr.isFangyanPause = true;
  chooseVoice();
  expect(tableVoices.setDialect).toHaveBeenLastCalledWith(null);
  Object.assign(audioMgr, { isFangyanPause: false });
  for (const [gameType, dialect] of [
    [GameType.MJHAEB, MahjongSoundDef.DIALECT_HAEB],
    [GameType.MJHZXL, null],
  ] as const) {
    gameData.gameType = gameType;
    chooseVoice();
    expect(tableVoices.setDialect).toHaveBeenLastCalledWith(dialect);
  }
});
