import { view } from '../framework/ui/view';
import { DRAGONBALL_RULE } from './def/RedeemDef';
import { exchangeTree, ExchangeWindow } from './exchangeWindow';

/** Dragon balls for coins. */
class DragonBallExchangeDetail extends ExchangeWindow {
  protected readonly rule = DRAGONBALL_RULE;
}

export default view('dragonballexchangedetail', DragonBallExchangeDetail, () => exchangeTree('龙珠兑换', DRAGONBALL_RULE));
