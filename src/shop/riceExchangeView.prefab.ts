import { view } from '../framework/ui/view';
import { RICE_RULE } from './def/RedeemDef';
import { exchangeTree, ExchangeWindow } from './exchangeWindow';

/** Grains of rice for bags of it. */
class RiceExchangeView extends ExchangeWindow {
  protected readonly rule = RICE_RULE;
}

export default view('riceExchangeView', RiceExchangeView, () => exchangeTree('米粒兑换', RICE_RULE));
