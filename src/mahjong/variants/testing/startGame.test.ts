import { expect, it } from 'vitest';
import { startClient } from '../../../../test/support/client';
import { director, instantiate } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { prefabs } from '../../../generated/prefabs';
import { type GameName, games } from './games';

it.each(Object.keys(games) as GameName[])('%s joins as soon as its code is there, and opens its own table', async name => {
  const { game, scene } = games[name];
  const client = startClient();
  const code = await prefabs[`startGameCodeNode_${name}.prefab`]();
  director.canvas.addChild(instantiate(code.default));
  sdkconst.gameSystemMgr.getGameSystem(game.type)!.enterGame({ matchId: 1, gameType: game.type, tourneyId: 1, productId: 7 });
  expect(client.opened.at(-1)!.name).toBe(`${scene.name}.prefab`);
});
