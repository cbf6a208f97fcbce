import { mahjongReq } from '../src/mahjong/model/msg/MahjongReq';
import { afterAll, afterEach, beforeAll, describe, expect, it, vi } from 'vitest';
import { rulesFor } from '../server/rules/games';
import { seededRandom } from '../server/table/random';
import { director, instantiate, type Node } from '../src/engine';
import { installSpriteLoading } from '../src/framework/asset/spriteLoading';
import { sdkconst } from '../src/framework/sdkconst';
import { time } from '../src/framework/timer/ZorvTime';
import { MahjongCommonScene } from '../src/mahjong/table/MahjongCommonScene';
import { type GameName, games } from '../src/mahjong/variants/testing/games';
import { aroundToShow, shownAround, shownTiles, tilesToShow } from './hands/shownTable';
import { Sitting, TOO_LONG } from './hands/Sitting';
import { isAtRest, TappingPlayer } from './hands/TappingPlayer';

/** Of the client's clock, in ms. */
const FRAME = 40;

let sitting: Sitting;
let scene: Node | null = null;
let compared = 0;
const faults: unknown[] = [];

/** The table's scene stands on the screen and follows the hands. */
function showTable(): void {
  if (scene?.isValid) return scene.getComponent(MahjongCommonScene)!._updateUIData();
  scene = instantiate(games[sitting.name].scene);
  director.canvas.addChild(scene);
}

const playView = () => scene!.getComponent(MahjongCommonScene)!.playView;

/** Time flies while something moves. Whenever all has come to rest, the table must show its state. */
function frame(): void {
  const ms = isAtRest() ? 1 : FRAME;
  vi.setSystemTime(Date.now() + ms);
  // the server gives the player all the time he needs
  time.setServerTime(sitting.clock.now() / 1000);
  director.tick(ms / 1000);
  const { table } = sitting;
  if (!scene || !table || !isAtRest()) return;
  const { matchinfo, startMatchinfo } = sdkconst.userMatch;
  // cleared for the next table
  if (table.hasOpenDoor() && matchinfo === startMatchinfo) {
    try {
      expect(shownTiles(scene.getChildByName('mahjongBord')!)).toEqual(tilesToShow(table));
      const isInPlay = table.hasFixedMissing() || rulesFor(sitting.name).opening.length === 0;
      if (isInPlay && !table.isResultStage()) expect(shownAround(playView())).toEqual(aroundToShow(table));
      compared++;
    } catch (fault) {
      faults.push(fault);
    }
  }
  sitting.player.decide();
}

describe.each(Object.keys(games) as GameName[])('%s', game => {
  beforeAll(async () => {
    installSpriteLoading();
    sitting = await Sitting.start(31, game);
    vi.useFakeTimers({ toFake: ['Date'] });
    sdkconst.msgCenter.offAll(sitting.player);
    sitting.player = new TappingPlayer(sitting.game, seededRandom(32));
    sitting.game.openScene = showTable;
    sitting.onFrame = frame;
    await sitting.playFirstHand();
  });

  afterEach(() => {
    expect(sitting.errors).toEqual([]);
    if (faults.length > 0) throw faults[0];
  });

  afterAll(async () => {
    scene?.destroy();
    scene = null;
    compared = 0;
    faults.length = 0;
    await sitting.end();
    vi.useRealTimers();
  });

  it('shows exactly the tiles of the state whenever the table has come to rest', async () => {
    for (let hand = 0; hand < 8 || compared < 250; hand++) await sitting.playNextHand();
  }, 120_000);

  it('shows them after a lost connection, at every choice', async () => {
    for (let cut = 0; cut < 5; cut++) {
      const { rest } = await sitting.playUntilStuck(2);
      await sitting.reconnect();
      sitting.player.playOn();
      await rest;
    }
  }, 120_000);

  it('shows them after a while in the background', async () => {
    const { rest } = await sitting.playUntilStuck(2);
    sitting.clock.advance(TOO_LONG);
    for (let i = 0; i < 20; i++) await new Promise(setImmediate);
    sitting.game._onSwitchFront();
    sitting.player.playOn();
    await rest;
    expect(sdkconst.msgQueue['paused']).toBe(false);
  }, 120_000);

  it('shows them after a time without a line', async () => {
    const { rest } = await sitting.missTurns();
    mahjongReq.sendMahjongTrust(sitting.table.selfSeat, false);
    sitting.player.playOn();
    await rest;
    expect(sdkconst.msgQueue['paused']).toBe(false);
  }, 120_000);
});
