import { expect, it } from 'vitest';
import { startClient } from '../../../../test/support/client';
import { director, instantiate, type Prefab } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { prefabs } from '../../../generated/prefabs';
import { GameUtil } from '../../../services/def/GameDef';
import { type GameName, games } from './games';

const load = async (file: string): Promise<Prefab> => (await prefabs[file as keyof typeof prefabs]()).default;

it.each(Object.keys(games) as GameName[])('%s joins the program and opens its own table', async name => {
  const client = startClient();
  const gameType = GameUtil.GameTypeString2Type(name);
  director.root.addChild(instantiate(await load(`startGameCodeNode_${name}.prefab`)));
  sdkconst.gameSystemMgr.getGameSystem(gameType)!.enterGame({ matchId: 1, gameType, tourneyId: 1, productId: 7 });
  expect(await load(client.opened.at(-1)!.name)).toBe(games[name].scene);
});
