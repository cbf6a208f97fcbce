import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { seededRandom } from '../server/table/random';
import { GameConfig } from '../src/framework/GameConfig';
import type { WxProductId } from '../src/services/def/PayDef';
import { Marketplace, STORES } from './payments/Marketplace';

// purchases that are given up for now
beforeEach(() => vi.spyOn(console, 'error').mockImplementation(() => {}));
afterEach(() => {
  GameConfig.channel_ = null;
  vi.restoreAllMocks();
});

const SYCEE: Partial<Record<WxProductId, number>> = { sycee_1_3: 30, sycee_2_12: 120, sycee_3_30: 300 };
const products = Object.keys(SYCEE) as WxProductId[];
const RUNS = 40;

describe.each(Object.keys(STORES))('purchases at %s', name => {
  it('credits every paid order once, whatever is lost, late, repeated or restarted', async () => {
    let paid = 0;
    for (let seed = 1; seed <= RUNS; seed++) {
      const random = seededRandom(seed);
      const oneOf = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)]!;
      const market = new Marketplace(STORES[name]!);
      market.pushes = seed % 2 === 0;
      market.repeats = () => random() < 0.2;
      market.delay = () => (random() < 0.2 ? random() * 15_000 : random() * 300);
      market.saving = () => random() * 1000;
      const moods = [['good'], ['good', 'good', 'lost', 'unanswered', 'refused'], ['refused', 'unanswered']] as const;
      let mood: (typeof moods)[number] = moods[0];
      market.luck = () => oneOf(mood);
      const happenings: [weight: number, happen: () => unknown][] = [
        [6, () => market.demand(oneOf(products))],
        [8, () => market.payAtCashier()],
        [6, () => market.reportPurchase()],
        [2, () => market.restore()],
        [2, () => (mood = oneOf(moods))],
        [1, () => market.disconnect()],
        [4, () => market.connect()],
        [1, () => market.restartClient()],
        [1, () => market.crashServer()],
      ];
      const deck = happenings.flatMap(([weight, happen]) => Array.from({ length: weight }, () => happen));
      for (let step = 0; step < 60; step++) {
        oneOf(deck)();
        await market.wait(oneOf([0, 200, 1000, 6000]));
      }
      // at last all goes well, and the player comes back later
      market.luck = () => 'good';
      market.delay = market.saving = () => 0;
      market.restartClient();
      market.restore();
      await market.wait(6000 * (market.unfinished.size + 2));

      const due = [...market.paid.values()].reduce((sum, product) => sum + SYCEE[product]!, 0);
      expect({ seed, faults: market.faults, sycee: market.sycee, unfinished: market.unfinished.size }).toEqual({
        seed,
        faults: [],
        sycee: due,
        unfinished: 0,
      });
      paid += market.paid.size;
    }
    expect(paid).toBeGreaterThan(2 * RUNS);
  });
});
