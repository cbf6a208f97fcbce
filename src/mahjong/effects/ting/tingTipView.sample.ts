import type { Sample } from '../../../framework/ui/Sample';
import { shownTable } from '../../model/testing/shownTable';

export default {
  prepare: () => void shownTable([1, 17, 33]),
  data: { fanType: [23, 57], pos: { x: 0, y: 0 } },
} satisfies Sample;
