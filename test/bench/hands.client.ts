// The client of the hands bench, with the server in the same process. Tells its figures and ends.
import '../setup';
import { tileSuit } from '../../src/mahjong/model/def/MahjongDef';
import { hzxlRules } from '../../server/rules/hzxl/rules';
import { WILD } from '../../server/rules/hzxl/judge';
import { HandState } from '../../server/table/HandState';
import { seededRandom } from '../../server/table/random';
import { Seat } from '../../server/table/Seat';
import { simulate } from '../../server/testing/simulate';
import { Sitting } from '../hands/Sitting';
import { CLAIMS, FAN_NAMES, SETTLEMENTS, Tally, WINS } from '../hands/Tally';

const SEED = 1;
const MOST_WILDS = 6;
const JUDGED_HANDS = 200;

/** Time to find all discards that leave a hand ready, and what each of its wins is worth, by the number of wild tiles. */
function timeJudge(): Record<string, string> {
  const random = seededRandom(SEED);
  const suited = hzxlRules.tiles().filter(tile => tileSuit(tile) < 2);
  const times = (wilds: number) =>
    Array.from({ length: JUDGED_HANDS }, () => {
      const seat = new Seat(0, { uid: '1', nickname: '', avatar: '', coins: 0 }, 0);
      const wall = [...suited];
      while (seat.standing.length < 14 - wilds) seat.standing.push(...wall.splice(Math.floor(random() * wall.length), 1));
      while (seat.standing.length < 14) seat.standing.push(WILD);
      seat.missingSuit = 2;
      const hand = new HandState([seat], seat, 100, hzxlRules.maxMulti);
      const start = performance.now();
      hzxlRules.callData(hand, seat);
      return performance.now() - start;
    }).sort((a, b) => a - b);
  times(MOST_WILDS); // the first hands pay for the tables
  return Object.fromEntries(
    [0, 2, 4, MOST_WILDS].map(wilds => {
      const sorted = times(wilds);
      const [half, slowest] = [sorted[JUDGED_HANDS / 2], sorted[JUDGED_HANDS - 1]];
      return [`all discards of a hand with ${wilds} wild tiles`, `${half.toFixed(2)} ms, slowest ${slowest.toFixed(2)} ms`];
    }),
  );
}

/** What the server's own players do when no client slows them down. */
function playAlone(hands: number): Record<string, string> {
  const { handsPerSecond, meanChange } = simulate(hzxlRules.gameType, hands);
  return {
    'hands a second, four bots without a client': handsPerSecond.toFixed(1),
    'score bases that a bot wins or loses in a hand': meanChange.toFixed(1),
  };
}

async function playHands(count: number): Promise<Record<string, string>> {
  const sitting = await Sitting.start(SEED);
  const tally = new Tally(sitting);
  const start = performance.now();
  await sitting.playFirstHand();
  for (let hand = 1; hand < count; hand++) await sitting.playNextHand();
  const seconds = (performance.now() - start) / 1000;
  await sitting.end();

  const all = { claims: CLAIMS, wins: WINS, fans: FAN_NAMES, 'other events': SETTLEMENTS };
  const counted = Object.entries(all).map(([kind, names]) => [kind, names.map(name => `${name} ${tally.of(name)}`).join(', ')]);
  return {
    'hands a second': (count / seconds).toFixed(1),
    ...Object.fromEntries(counted),
    'never came up': tally.missing(Object.values(all).flat()).join(', ') || 'nothing',
    'errors of the client': String(sitting.errors.length),
  };
}

const hands = Number(process.argv[2]);
const figures = { ...timeJudge(), ...playAlone(hands), ...(await playHands(hands)) };
process.send?.(figures, () => process.exit());
