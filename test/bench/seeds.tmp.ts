import '/work/main/test/setup';
import { CLAIMS, Tally, WINS } from '/work/main/test/hands/Tally';
import { Sitting } from '/work/main/test/hands/Sitting';
const { log } = console;
const s = Number(process.argv[2]);
const sitting = await Sitting.start(s);
const tally = new Tally(sitting);
await sitting.playFirstHand();
let n = 1;
while (tally.missing([...CLAIMS, ...WINS]).length && n < 150) { await sitting.playNextHand(); n++; }
log(s, n, tally.missing([...CLAIMS, ...WINS]).join());
process.exit();
