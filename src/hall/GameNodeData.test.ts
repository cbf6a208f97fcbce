import { beforeEach, describe, expect, it } from 'vitest';
import { sdkconst } from '../framework/sdkconst';
import { UserInfo } from '../services/data/UserInfo';
import { GameType } from '../services/def/GameDef';
import { buildGameNodeDataFromEntries, chooseTileLayout } from './GameNodeData';

beforeEach(() => void (sdkconst.userinfo = new UserInfo()));

describe('the layout of the games', () => {
  const entries = { 1: 'mjdz', 2: 'mjxl', 3: 'mjtdh', 4: 'mjhzxl', 5: 'mjsc', 6: 'mjhaeb' };

  it.each([
    ['the main game first', 'mjsc', entries, GameType.MJXZ, 'hallscene_xzmj_large.png'],
    ["the server's entries", '', entries, GameType.MJDZ, 'hallscene_dzmj_large.png'],
    ['the default for incomplete entries', 'mjnew', { ...entries, 6: '' }, GameType.MJHZXL, 'hallscene_hzxl_large.png'],
    ['the default without anything', '', {}, GameType.MJHZXL, 'hallscene_hzxl_large.png'],
  ])('takes %s', (_name, mainGameType, sent, large, largeImage) => {
    Object.assign(sdkconst.userinfo, { mainGameType, entries: sent });
    expect(chooseTileLayout()).toMatchObject({ large, largeImage });
  });

  it('follows the entries slot by slot', () => {
    expect(buildGameNodeDataFromEntries(entries)).toMatchObject({
      middle1: GameType.MJXL,
      middle2: GameType.MJTDH,
      small1: GameType.MJHZXL,
      small1Image: 'hallscene_hzmj_small.png',
      small3: GameType.MJHAEB,
    });
  });
});
