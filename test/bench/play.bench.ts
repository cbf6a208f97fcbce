import type { Page } from 'playwright-core';
import type { RunningServer } from '../../server/server';
import { seededRandom } from '../../server/table/random';
import type { director as Director, Node } from '../../src/engine';
import type { sdkconst as Sdkconst } from '../../src/framework/sdkconst';
import type { Spine } from '../../src/framework/spine/Spine';
import type { EffectManager } from '../../src/mahjong/effects/EffectManager';
import { MahjongEffectDef } from '../../src/mahjong/model/def/MahjongEffectDef';
import { EnumItem } from '../../src/services/def/ItemDef';
import { find, look, see, touch } from '../support/screen';
import { sitDown } from './atTable';
import type { Bench } from './Bench';
import { withBuiltPage } from './builtPage';
import { FastTime, paintSeldom, waitForHeartbeats } from './FastTime';

declare const director: typeof Director;
declare const sdkconst: typeof Sdkconst;

const HANDS = 200;
/** Everything has been shown once by then. */
const SETTLED = 10;
const SPEED = 20;
/** Within the bounds of the room that suits a new player. */
const PURSE = 100_000;
const UID = '100001';
/** So few tiles in the wall that the table is full. */
const FULL = 12;
const RESULT = 'landResult/frame/btns/btn_continue';

/** Waits for the end of the hand; a slow page may show no more of it than the result. */
async function untilFull(page: Page): Promise<void> {
  for (;;) {
    const seen = await look(page);
    if (find(seen, RESULT) || Number(find(seen, 'remainNumber')?.text || FULL) < FULL) return;
    await page.waitForTimeout(20);
  }
}

interface Frames {
  drawCalls: number;
  milliseconds: number;
}

/** Frames of the table in which every tile moves, while an effect plays if one is named. */
async function measureFrames(page: Page, effect?: number): Promise<Frames> {
  return page.evaluate(async wanted => {
    // what still moves comes to rest; nothing of it is drawn, because the drawings would still be waiting when the first frame is timed
    const { renderer } = director;
    director.renderer = null;
    for (let i = 0; i < 400; i++) director.tick(1 / 60);
    director.renderer = renderer;

    const show = { isOver: false };
    if (wanted !== undefined) {
      const layer = director.root.findChild('effectManager')!;
      layer.getComponent<EffectManager>('EffectManager')!.playEffectBySide(wanted, 3, () => void (show.isOver = true));
      // its skeleton has to come first
      while (!show.isOver && !layer.children.some(node => node.getComponent<Spine>('Spine')?.SpineData))
        await new Promise(requestAnimationFrame);
      if (show.isOver) throw new Error('the effect was over before it could be measured');
    }
    const tiles = ['tiles', 'ownTiles'].flatMap(name => director.root.findChild(name)!.children.filter(child => child.name === 'tile'));
    const times: number[] = [];
    let drawCalls = 0;
    for (let frame = 0; frame < 60 && !show.isOver; frame++) {
      for (const tile of tiles) tile.y += frame % 2 ? 1 : -1;
      const start = performance.now();
      director.tick(1 / 60);
      times.push(performance.now() - start);
      drawCalls = Math.max(drawCalls, director.stats.drawCalls);
      await new Promise(requestAnimationFrame);
    }
    // the middle one: now and then a frame waits for the software that draws
    return { drawCalls, milliseconds: times.sort((a, b) => a - b)[Math.floor(times.length / 2)] };
  }, effect);
}

/** What a page holds on to. */
async function countKept(page: Page): Promise<Record<string, number>> {
  const session = await page.context().newCDPSession(page);
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  const counts = await page.evaluate(() => {
    let nodeListeners = 0;
    const open: Node[] = [director.root];
    for (let node = open.pop(); node; node = open.pop()) {
      nodeListeners += node.listenerCount;
      open.push(...node.children);
    }
    const { nodes, textures } = director.stats;
    const { listeners } = (sdkconst.msgCenter as unknown as { dispatcher: { listeners: Map<string, { slots: unknown[] }> } }).dispatcher;
    const busListeners = [...listeners.values()].reduce((sum, { slots }) => sum + slots.filter(Boolean).length, 0);
    return { nodes, textures, nodeListeners, busListeners };
  });
  return { ...counts, 'memory, MB': Math.round(usedSize / 2 ** 20) };
}

const bench: Bench = {
  name: 'Playing: a full table, and many hands in one page',
  async run({ browser }) {
    const figures: Record<string, string | number> = {};
    const time = new FastTime();
    let hands = 0;
    // after the first one short hands, to see more of them
    const deal = () => (hands++ ? { wallCount: 12 } : {});
    const options = { clock: time, random: seededRandom(1), botDelay: () => 0, deal };
    const play = async (address: string, { lobby }: RunningServer) => {
      const page = await browser.newPage({ viewport: { width: 320, height: 180 } });
      await sitDown(page, address, time);

      await waitForHeartbeats(page);
      await time.run(page, SPEED);
      await untilFull(page);
      await time.run(page, 1);
      const still = await measureFrames(page);
      const withEffect = await measureFrames(page, MahjongEffectDef.EFFECT_QING_YI_SE);
      figures['draw calls of the full table (aim: at most 10)'] = still.drawCalls;
      figures['script time a frame, still'] = `${still.milliseconds.toFixed(2)} ms`;
      figures['script time a frame, during a win effect (aim: at most 8 ms)'] = `${withEffect.milliseconds.toFixed(2)} ms`;

      await paintSeldom(page);
      await time.run(page, SPEED);
      let first: Record<string, number> = {};
      for (let hand = 1; hand <= HANDS; hand++) {
        // who stays silent is played for by the server
        await see(page, RESULT);
        lobby.accounts.find(UID)!.items[EnumItem.COIN] = PURSE;
        while (find(await look(page), RESULT)) {
          await touch(page, RESULT);
          await page.waitForTimeout(100);
        }
        if (hand === SETTLED) first = await countKept(page);
      }
      const last = await countKept(page);
      for (const [what, count] of Object.entries(first))
        figures[`${what} after ${SETTLED} and ${HANDS} hands`] = `${count} -> ${last[what]}`;
      await page.close();
    };
    await withBuiltPage(play, 'test', options);
    return figures;
  },
};
export default bench;
