import { expect, it } from 'vitest';
import { startClient, TestGame } from '../../../test/support/client';
import { sdkconst } from '../../framework/sdkconst';
import { GameType } from '../def/GameDef';
import type { BaseMsgController } from './BaseMsgController';

class Controller implements BaseMsgController {
  readonly seats: number[] = [];

  init(): void {
    sdkconst.msgQueue.addMsgHandle('pbmj.MJDrawAck', (_table, answer: { seat: number }) => this.seats.push(answer.seat));
    sdkconst.msgCenter.on('lock' as string, this, (bit: number) => sdkconst.msgQueue.pauseMsg(bit));
  }

  unRegisterMsgHandle(): void {
    sdkconst.msgQueue.removeMsgHandler('pbmj.MJDrawAck');
  }

  removeEvent(): void {
    sdkconst.msgCenter.offAll(this);
  }

  Stop(): void {
    sdkconst.msgQueue.reset();
  }
}

it('ends the table before when another one opens, of this game or of another', () => {
  const client = startClient();
  const enter = (game: TestGame, gameType: GameType, productId: number) => {
    sdkconst.gameSystemMgr.addGameSystemMap(gameType, game);
    sdkconst.gameSystemMgr.setCurGameSystem(gameType);
    game.enterGame({ matchId: 1, gameType, tourneyId: 2, productId });
    const controller = new Controller();
    game.msgController = controller;
    controller.init();
    return controller;
  };
  const river = new TestGame();
  const battle = new TestGame();
  const first = enter(river, GameType.MJXL, 7);
  const second = enter(river, GameType.MJXL, 8);
  expect(river.gameData).toMatchObject({ matchId: 1, tourneyId: 2, productId: 8 });
  sdkconst.msgCenter.notify('lock' as string, 4);

  const third = enter(battle, GameType.MJXZ, 9);
  expect([river.gameData, river.msgController]).toEqual([null, null]);
  client.sayAtTable('pbmj.MJDrawAck', { seat: 3 });
  client.frames();
  expect([first.seats, second.seats, third.seats]).toEqual([[], [], [3]]);
  // only the open table's listeners are left to hold the queue
  sdkconst.msgCenter.offAll(third);
  expect(sdkconst.msgCenter.notify('lock' as string, 4)).toBe(false);
});

it('opens the scene of a table with all that it needs', () => {
  const client = startClient();
  const game = new TestGame();
  game.getDepsPrefabs = () => ['handCards.prefab'];
  game['openTableScene']('table.prefab');
  expect(client.opened).toMatchObject([{ name: 'table.prefab', depsList: ['handCards.prefab'] }]);
});
