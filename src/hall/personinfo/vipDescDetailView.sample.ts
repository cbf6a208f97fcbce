import gifts from '../../activity/vip/vipConfigView.sample';
import { sdkconst } from '../../framework/sdkconst';
import type { Sample } from '../../framework/ui/Sample';

const points = (vip: number) => ({
  prepare() {
    sdkconst.userinfo.vip = vip;
    gifts.prepare();
  },
});

export default { ...points(3000), states: { none: points(0), top: points(260_000) } } satisfies Sample;
