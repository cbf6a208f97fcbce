import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { type RunningServer, startServer } from '../server/server';
import { init } from '../src/app/init';
import type { WebLogin } from '../src/channel/WebLogin';
import { GameConfig } from '../src/framework/GameConfig';
import { gameUpdate, sdkconst } from '../src/framework/sdkconst';
import { ApiMsgEnum } from '../src/network/def/ApiMsgEnum';
import { networkNewMgr } from '../src/network/NetworkNewManager';
import { GameType } from '../src/services/def/GameDef';
import { SignDataManager } from '../src/services/match/SignDataManager';
import { TourneyManager } from '../src/services/match/TourneyManager';
import type { EnterGameParams } from '../src/services/system/BaseGameSystem';
import { TestGame } from './support/client';
import { fakeWindows } from './support/windows';

/** A table without views, which notes what it is told. */
class WatchedGame extends TestGame {
  /** Message names, by hand or by the history of a hand. */
  readonly live: string[] = [];
  readonly history: string[] = [];

  override enterGame(params: EnterGameParams): void {
    super.enterGame(params);
    for (const name of [ApiMsgEnum.MJGameStartAck, ApiMsgEnum.MJOpenDoorAck]) {
      sdkconst.msgQueue.addMsgHandle(name, (table: { isInHistory: boolean }) => (table.isInHistory ? this.history : this.live).push(name));
    }
    sdkconst.sceneManager.setCurScene('table.prefab', true);
    sdkconst.gameSystem.reqEnterMatch();
  }
}

let server: RunningServer;
let dataDir: string;

beforeAll(async () => {
  dataDir = await mkdtemp(join(tmpdir(), 'session-'));
  server = await startServer({ port: 0, dataDir, log: () => {}, botDelay: () => 0 });
  GameConfig.WS_PROD = `ws://127.0.0.1:${server.port}/ws`;
  GameConfig.OpenLog = false;
});

afterAll(async () => {
  networkNewMgr.close();
  await server.close();
  await rm(dataDir, { recursive: true });
});

/** Lets the client's frames run until something has happened. */
async function until(happened: () => unknown): Promise<void> {
  while (!happened()) {
    gameUpdate();
    await new Promise(setImmediate);
  }
}

it('registers, sits down at a coin table, loses the connection and is back in the same hand', async () => {
  init();
  fakeWindows();
  vi.spyOn(sdkconst.assetManager, 'loadBundle').mockImplementation((_name, done) => done(null, {} as never));
  const game = new WatchedGame();
  sdkconst.gameSystemMgr.addGameSystemMap(GameType.MJHZXL, game);
  let handshakes = 0;
  sdkconst.msgCenter.on('handshake_success', {}, () => handshakes++);

  sdkconst.networkMgr.connect();
  await until(() => handshakes);
  (sdkconst.sdkMgr.channel.getLogin() as WebLogin).register('xiaoming', 'geheim-123');
  await until(() => sdkconst.userinfo.userId);
  sdkconst.sceneManager.setCurScene('hallScene.prefab', false);

  sdkconst.matchSystem.TouneyListReq('mjhzxl');
  await until(() => SignDataManager.instance.getSignableMatchId(GameType.MJHZXL));
  const room = TourneyManager.getInstance().findAnyTourneyByMatchId(
    'mjhzxl',
    SignDataManager.instance.getSignableMatchId(GameType.MJHZXL),
  )!;
  sdkconst.gameSystem.SignupReq(room.match_type, room.id, room.serverid);
  await until(() => game.live.includes(ApiMsgEnum.MJOpenDoorAck));
  const table = game.gameData!;
  expect(table.getPlayerCount()).toBe(4);
  expect(table.getSelfPlayerInfo()?.userId).toBe(Number(sdkconst.userinfo.userId));

  networkNewMgr.handleClose();
  await until(() => game.history.includes(ApiMsgEnum.MJOpenDoorAck) && !table.isInHistory);
  expect(handshakes).toBe(2);
  expect(game.gameData).toBe(table);
  expect(game.history).toEqual(game.live);
});
