import type { Sample } from '../../../framework/ui/Sample';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import { shownTableOf } from '../../model/testing/shownTable';
import { CDXZ } from './CDXZ';

export default {
  prepare: () => shownTableOf(CDXZ, [1, 17, 33]).table.setExchangeCountStage(true),
  play: () => tell(MahjongEventDef.MJE_EXCHANGECOUNT_CONFIRM),
} satisfies Sample;
