import type { Sample } from '../../../framework/ui/Sample';
import { ResolveHonorUpgrade } from '../../../services/def/HonorLevelUtil';

const upgrade = (from: number, to: number): Sample => ({ data: ResolveHonorUpgrade(from, to)! });

export default { ...upgrade(5001, 6001), states: { star: upgrade(180, 450), max: upgrade(380_001, 430_001) } } satisfies Sample;
