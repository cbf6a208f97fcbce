import { ExchangeInfoView } from '../../../table/panels/ExchangeInfoView';

/** Counts the wall from the first draw on. */
export class HZXLGameInfoView extends ExchangeInfoView {
  protected override readonly longestWallShown = 107;
}
