import type { Sample } from '../../framework/ui/Sample';
import { sampleRoom } from '../testing/sampleTable';

const vote = (agreed: Record<string, boolean>) => () => {
  const starttime = Date.now() / 1000;
  sampleRoom({ friends: 4, hands: 2 }).gameData!.setDissolveInfo({ '@type': '', starttime, endtime: starttime + 95, seat: 1, agreed });
};

export default { prepare: vote({ 1: true }), states: { voted: { prepare: vote({ 0: true, 1: true }) } } } satisfies Sample;
