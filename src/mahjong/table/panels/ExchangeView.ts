import { BaseView } from '../../../framework/ui/BaseView';
import { setUsable } from '../../../framework/ui/kit';
import { currentTable } from '../../model/currentTable';
import { tileSuit } from '../../model/def/MahjongDef';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import type { tree } from './exchangeview.prefab';

/** Asks for the tiles that the player gives away. He picks them in his hand, which keeps the table's list of them. */
export class ExchangeView extends BaseView<typeof tree, void> {
  private shown = '';

  override addEvent(): void {
    super.addEvent();
    this.spend(this.parts.okBtn, this.confirm);
  }

  override show(): void {
    this.shown = '';
    this.update();
  }

  override update(): void {
    const table = currentTable();
    const wanted = table?.getExchangeCount() ?? 0;
    const chosen = table?.getExchangeTileIds().length ?? 0;
    if (`${chosen}/${wanted}` === this.shown) return;
    this.shown = `${chosen}/${wanted}`;
    const { hint, count, okBtn } = this.parts;
    hint.string = `选${wanted}张同花色的牌换出`;
    count.string = chosen === wanted ? '点“换牌”确认，也可以改选' : `已选 ${chosen} 张，点手牌选择`;
    setUsable(okBtn, this.isComplete);
  }

  private get isComplete(): boolean {
    const table = currentTable();
    const ids = table?.getExchangeTileIds() ?? [];
    return ids.length > 0 && ids.length === table?.getExchangeCount() && ids.every(id => tileSuit(id) === tileSuit(ids[0]));
  }

  private confirm(): void {
    if (this.isComplete) tell(MahjongEventDef.MJE_CLIENT_REQUEST_ACTION, { requestId: MahjongEventDef.MJE_REQ_EXCHANGE_SELECT });
  }
}
