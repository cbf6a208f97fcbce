import { sdkconst } from '../framework/sdkconst';
import type { Sample } from '../framework/ui/Sample';
import mall from './MallView.sample';

export default {
  prepare() {
    mall.prepare();
    sdkconst.userinfo.coin = 6200;
  },
  data: { needed: 20_000 },
} satisfies Sample;
