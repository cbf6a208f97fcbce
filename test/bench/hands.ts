// npm run bench: a client without a screen plays a thousand hands against the real server, and the judge is timed.
import '../setup';
import { hzxlRules } from '../../server/rules/hzxl/rules';
import { seededRandom } from '../../server/table/random';
import { CLAIMS, FAN_NAMES, SETTLEMENTS, Tally, WINS } from '../hands/Tally';
import { Sitting } from '../hands/Sitting';

/** The client silences the console. */
const { log } = console;
const HANDS = Number(process.argv[2] ?? 1000);
const SEED = Number(process.argv[3] ?? 1);

const sitting = await Sitting.start(SEED);
const tally = new Tally(sitting);
const started = performance.now();
await sitting.playFirstHand();
for (let hand = 1; hand < HANDS; hand++) await sitting.playNextHand();
const seconds = (performance.now() - started) / 1000;
await sitting.end();

log(`${HANDS} hands in ${seconds.toFixed(1)} s, ${(HANDS / seconds).toFixed(1)} a second\n`);
for (const [title, names] of Object.entries({ Claims: CLAIMS, Wins: WINS, Fans: FAN_NAMES, 'Also seen': SETTLEMENTS })) {
  log(`${title}: ${names.map(name => `${name} ${tally.of(name)}`).join(', ')}`);
}
const never = tally.missing([...CLAIMS, ...WINS, ...FAN_NAMES, ...SETTLEMENTS]);
log(never.length > 0 ? `\nNever: ${never.join(', ')}` : '\nEverything has come up.');
process.exit();
