import { mahjongReq } from '../src/mahjong/model/msg/MahjongReq';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { sdkconst } from '../src/framework/sdkconst';
import { MahjongDef } from '../src/mahjong/model/def/MahjongDef';
import type { GameName } from '../src/mahjong/variants/testing/games';
import { ApiMsgEnum } from '../src/network/def/ApiMsgEnum';
import { dump } from './hands/dump';
import { Sitting } from './hands/Sitting';
import { seatOf, tableOf } from './hands/seatView';
import { CLAIMS, Tally, WINS } from './hands/Tally';
import { Watcher } from './hands/Watcher';

/** Just enough for the room. */
const LEAST_COINS = 30_000;
/** The first test plays until it has seen everything; the rarest comes once in some 700 hands. */
const MOST_HANDS = 5000;

let sitting: Sitting;
let watcher: Watcher;
let tally: Tally;

/** Each test around it begins after the player's first hand. */
function sitDown(game: GameName): void {
  beforeEach(async () => {
    sitting = await Sitting.start(12, game);
    watcher = new Watcher(sitting);
    tally = new Tally(sitting);
    await sitting.playFirstHand();
  });

  afterEach(async () => {
    await sitting.end();
    if (watcher.faults.length > 0) throw watcher.faults[0];
    expect(sitting.errors).toEqual([]);
  });
}

/** What has to happen in each game before its hands count as played. */
const GAMES: Record<GameName, readonly string[]> = {
  mjhzxl: [...CLAIMS, ...WINS],
  mjxl: [...CLAIMS, '自摸', '点炮', '一炮多响', '查叫'],
  mjsc: [...CLAIMS, '自摸', '点炮', '一炮多响', '退雨'],
  mjtdh: [...CLAIMS, '补马', '平胡', '无混', '七对', '杠上开花', '抢杠胡', '一炮多响'],
  mjdz: [...CLAIMS, '吃', '吃听', '听', '平胡', '七对', '一炮多响'],
  mjhaeb: [...CLAIMS, '吃', '吃听', '碰听', '听', '平胡', '自摸', '卡当', '摸宝', '搂宝', '刮大风', '一炮多响', '流局'],
};

describe.each(Object.entries(GAMES) as [GameName, readonly string[]][])('%s', (game, wanted) => {
  sitDown(game);

  it('has the same table as the server after every message, whatever is claimed and won', async () => {
    for (let hand = 0; hand < MOST_HANDS && tally.missing(wanted).length > 0; hand++) await sitting.playNextHand();
    expect(tally.missing(wanted)).toEqual([]);
    expect(watcher.compared).toBeGreaterThan(1000);
  }, 600_000);

  it('has the same table after a lost connection as if nothing had happened', async () => {
    for (let cut = 0; cut < 4; cut++) {
      const { rest } = await sitting.playUntilStuck(3);
      const before = dump(sitting.table);
      await sitting.reconnect();
      expect(dump(sitting.table)).toBe(before);
      sitting.player.playOn();
      await rest;
    }
  });

  it('catches up with a hand that went on without it', async () => {
    const { rest } = await sitting.missTurns();
    expect(sitting.table.isSelfTrust()).toBe(true);
    mahjongReq.sendMahjongTrust(sitting.table.selfSeat, false);
    await sitting.until(() => !sitting.table.isSelfTrust() || sitting.table.isResultStage());
    sitting.player.playOn();
    await rest;
  });

  it('has the result of a hand that ended without it', async () => {
    await sitting.missEnd();
    const { table } = sitting;
    const own = table.getSelfPlayerInfo()!;
    expect([table.isResultStage(), table.bonusRewards]).toEqual([true, expect.objectContaining({ bonus_type: 'fixed' })]);
    expect(own.getScore()).toBe(seatOf(tableOf(sitting.server, sitting.uid)!, sitting.uid)!.coins);
    expect(own.getnCurScore()).toBe(own.getScore()! - own.getInitScore());
  });

  it('applies what piled up in the background at once', async () => {
    const { rest } = await sitting.playUntilStuck(2);
    const { msgQueue } = sdkconst;
    msgQueue.pauseMsg(MahjongDef.HoldMsg.HOLD_BIT_WIN);
    sitting.letServerPlay();
    await sitting.until(() => msgQueue['pending'].length >= watcher.pending);
    expect(watcher.pending).toBeGreaterThan(1);
    sitting.game._onSwitchFront();
    expect(watcher.pending).toBe(0);
    sitting.player.playOn();
    await rest;
  });
});

/** What no game plays differently. */
describe('between the hands', () => {
  sitDown('mjhzxl');

  it('goes on at a new table after losing everything in the middle of a hand', async () => {
    const isOut = (seat: number) => sitting.table.getPlayerInfo(seat)?.isBankrupt() ?? false;
    // early enough that the others go on
    const isBankrupt = () =>
      isOut(sitting.table.selfSeat) && [0, 1, 2, 3].filter(isOut).length === 1 && sitting.table.getLeftTileCount() > 10;
    for (let hand = 0; hand < MOST_HANDS; hand++) {
      let isOver = false;
      void sitting.playNextHand(LEAST_COINS).then(() => (isOver = true));
      await sitting.until(() => isOver || isBankrupt());
      if (!isOver) break;
    }
    const { table } = sitting;
    expect(isBankrupt()).toBe(true);
    await sitting.playNextHand();
    expect(sitting.table).not.toBe(table);
    expect(sitting.table.isResultStage()).toBe(true);
  });

  it('plays at the next table although the line drops as it is called there', async () => {
    const { table } = sitting;
    let calls = 0;
    sitting.onSend(name => name === ApiMsgEnum.StartClientAck && calls++ === 0 && sitting.loseConnection());
    await sitting.playNextHand();
    expect(calls).toBeGreaterThan(1);
    expect([sitting.table === table, sitting.table.isResultStage()]).toEqual([false, true]);
  });

  it('leaves for the hall and sits down again', async () => {
    const opened: string[] = [];
    sdkconst.uiManager.showInRootAsync = view => opened.push(view.name);
    sdkconst.gameSystem.reqExitMatch();
    await sitting.hearView(ApiMsgEnum.ExitMatchAck);
    sitting.game.exitToHallFromGame();
    sitting.game.exitToHallFromGame();
    expect(opened).toEqual(['hallScene.prefab']);
    // what the table's scene does when it closes
    sitting.game.ExitGame();
    sitting.game.clear();
    await sitting.playFirstHand();
    expect(sitting.table.isResultStage()).toBe(true);
  });
});
