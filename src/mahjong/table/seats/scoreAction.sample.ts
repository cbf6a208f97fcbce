import type { Sample } from '../../../framework/ui/Sample';
import { shownTable } from '../../model/testing/shownTable';
import { ScoreAction } from './ScoreAction';

export default {
  prepare: () => void shownTable([1, 17, 33]),
  play: view => view.getComponent(ScoreAction)!.showTotals([-4000, -8000, -12_000, 24_000]),
} satisfies Sample;
