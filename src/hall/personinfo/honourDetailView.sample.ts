import { sdkconst } from '../../framework/sdkconst';
import type { Sample } from '../../framework/ui/Sample';

const exp = (points: number) => ({ prepare: () => void (sdkconst.userinfo.exp = points) });

export default { ...exp(5200), states: { none: exp(0), high: exp(262_000), top: exp(500_000) } } satisfies Sample;
