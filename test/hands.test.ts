import { afterAll, afterEach, beforeAll, expect, it } from 'vitest';
import { EventId } from '../src/network/def/EventDef';
import { networkNewMgr } from '../src/network/NetworkNewManager';
import { dump } from './hands/dump';
import { Sitting } from './hands/Sitting';
import { CLAIMS, Tally, WINS } from './hands/Tally';
import { Watcher } from './hands/Watcher';

/** Later than the server waits for a discard, in ms. */
const TOO_LONG = 18_000;
/** The first test plays as many hands as it takes. */
const MOST_HANDS = 300;

let sitting: Sitting;
let watcher: Watcher;
let tally: Tally;

beforeAll(async () => {
  sitting = await Sitting.start(12);
  watcher = new Watcher(sitting);
  tally = new Tally(sitting);
  await sitting.playFirstHand();
});

afterEach(() => {
  if (watcher.faults.length > 0) throw watcher.faults[0];
  expect(sitting.errors).toEqual([]);
});

afterAll(() => sitting.end());

it('has the same table as the server after every message, whatever is claimed and won', async () => {
  const wanted = [...CLAIMS, ...WINS];
  for (let hand = 0; hand < MOST_HANDS && tally.missing(wanted).length > 0; hand++) await sitting.playNextHand();
  expect(tally.missing(wanted)).toEqual([]);
  expect(watcher.compared).toBeGreaterThan(1000);
}, 60_000);

it('has the same table after a lost connection as if nothing had happened', async () => {
  let isOver = false;
  sitting.player.playOn(6);
  const hand = sitting.playNextHand().then(() => (isOver = true));
  let cuts = 0;
  for (;;) {
    await sitting.until(() => isOver || sitting.player.isStuck);
    if (isOver) break;
    const before = dump(sitting.table);
    await sitting.reconnect();
    expect(dump(sitting.table)).toBe(before);
    cuts++;
    sitting.player.playOn(6);
  }
  await hand;
  expect(cuts).toBeGreaterThan(1);
});

it('catches up with a hand that went on without it', async () => {
  sitting.player.playOn(4);
  const hand = sitting.playNextHand();
  await sitting.until(() => sitting.player.isStuck);
  networkNewMgr.handleClose();
  sitting.clock.advance(TOO_LONG);
  await sitting.hearView(EventId.HISTORY_END_ACK);
  expect(sitting.table.isSelfTrust()).toBe(true);
  sitting.game.getMahjongReq()!.sendMahjongTrust(sitting.table.selfSeat, false);
  await sitting.until(() => !sitting.table.isSelfTrust());
  sitting.player.playOn();
  await hand;
});
