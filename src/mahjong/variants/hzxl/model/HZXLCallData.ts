import { ExpectedWinCallData } from '../../../model/state/ExpectedWinCallData';

/** With one suit missing, all of the other two. */
const KINDS_OF_TWO_SUITS = 18;

export class HZXLCallData extends ExpectedWinCallData {
  override getQuanHuKindThreshold(): number {
    return KINDS_OF_TWO_SUITS;
  }
}
