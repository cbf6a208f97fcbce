import type { Sample } from '../../../../framework/ui/Sample';
import { ZorvTimeUtil } from '../../../../framework/utils/ZorvTimeUtil';
import { shownTable } from '../../../model/testing/shownTable';

export default {
  prepare() {
    const { table } = shownTable([1, 17, 33]);
    table.leftRelifeCount = 2;
    table.relifePlans = [{ CV: 60_000 }];
    table.getSelfPlayerInfo()!.reliveTime = Math.ceil(ZorvTimeUtil.getCurrentServerTime() / 1000) + 15;
  },
} satisfies Sample;
