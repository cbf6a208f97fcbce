import type { Sample } from '../../../../framework/ui/Sample';
import { shownTable } from '../../../model/testing/shownTable';
import { HZXLFan } from '../def/HZXLFanDef';

export default {
  prepare: () => void (shownTable([1, 17, 33]).table.suggestFan = [HZXLFan.WIN_TYPE_SI_AN_KE, HZXLFan.WIN_TYPE_QIN_YI_SE]),
} satisfies Sample;
