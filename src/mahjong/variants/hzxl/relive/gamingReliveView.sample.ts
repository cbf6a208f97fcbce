import type { Sample } from '../../../../framework/ui/Sample';
import { time } from '../../../../framework/timer/ZorvTime';
import { shownTable } from '../../../model/testing/shownTable';

export default {
  prepare() {
    const { table } = shownTable([1, 17, 33]);
    table.leftRelifeCount = 2;
    table.relifePlans = [{ CV: 60_000 }];
    table.getSelfPlayerInfo()!.reliveTime = Math.ceil(time.getCurrentServerTime() / 1000) + 15;
  },
} satisfies Sample;
