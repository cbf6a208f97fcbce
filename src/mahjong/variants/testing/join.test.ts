import { expect, it, vi } from 'vitest';
import { startClient } from '../../../../test/support/client';
import { director, instantiate, type Prefab } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { prefabs } from '../../../generated/prefabs';
import { GameUtil } from '../../../services/def/GameDef';
import { ProjectDef } from '../../model/games/ProjectDef';
import { type GameName, games } from './games';

const load = async (file: string): Promise<Prefab> => (await prefabs[file as keyof typeof prefabs]()).default;

it.each(Object.keys(games) as GameName[])('%s joins the program, opens its own table and speaks its dialect there', async name => {
  const client = startClient();
  const gameType = GameUtil.GameTypeString2Type(name);
  const setDialect = vi.fn();
  sdkconst.tableVoices = { setSex: vi.fn(), setDialect };
  director.root.addChild(instantiate(await load(`startGameCodeNode_${name}.prefab`)));
  sdkconst.gameSystemMgr.setCurGameSystem(gameType);
  sdkconst.gameSystemMgr.curGameSystem!.enterGame({ matchId: 1, gameType, tourneyId: 1, productId: 7 });
  expect(await load(client.opened.at(-1)!.name)).toBe(games[name].scene);
  expect(setDialect.mock.calls).toEqual([[ProjectDef.getDialectDef(gameType)]]);
});
