import { SecondTap } from '../../../framework/ui/meant';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongLayoutDef as Layout } from '../MahjongLayoutDef';
import type { MahjongTileNode } from '../tiles/MahjongTileNode';
import type { OwnHandView } from './OwnHandView';

const { TILE_OFFSET_EXCHANGE_SELECT } = MahjongDef;
const NUMBER_SUITS = 3;

/** The tiles of the own hand that the user gives away in the exchange before play. The chosen ones stand higher. */
export class ExchangeChoice {
  private readonly secondTap = new SecondTap<MahjongTileNode>();

  constructor(private readonly hand: OwnHandView) {}

  /** The user still has something to choose. */
  get isOpen(): boolean {
    const player = currentTable()?.getSelfPlayerInfo();
    return !!player && !player.isHaoPaiBuHuan() && !player.isExchangeSelectOver();
  }

  /** The tiles given away are of one suit, so suits with fewer can't be. */
  markExchangeable(): void {
    if (!this.isOpen) return;
    const views = this.hand.tileViewList_;
    const needed = currentTable()!.getExchangeCount();
    for (const view of views) {
      const suit = view.getTileColor();
      const isEnough = suit >= 0 && suit < NUMBER_SUITS && views.filter(other => other.getTileColor() === suit).length >= needed;
      view.setExchangeClickEnable(isEnough);
      if (!isEnough) view.setTileMask(Layout.MASK_TYPE_ENABLE);
    }
  }

  /**
   * Takes a tile into the choice or out of it, but not out by the second of two taps. Another suit begins a new choice; one tile too many
   * replaces the first. Once it is confirmed nothing changes it, however long the server takes to say so.
   */
  onTileClick(view: MahjongTileNode): void {
    const table = currentTable()!;
    if (!view.isExchangeClickEnable() || !this.isOpen || table.getSelfSelectExchangeFlag() || this.secondTap.isOn(view)) return;
    const { chosen } = this;
    const isOtherSuit = chosen.some(other => other.getTileColor() !== view.getTileColor());
    if (view.isUpper()) view.liftDown();
    else {
      if (isOtherSuit) for (const other of chosen) other.liftDown();
      else if (chosen.length >= table.getExchangeCount()) chosen[0].liftDown();
      view.liftUp(TILE_OFFSET_EXCHANGE_SELECT);
    }
    const choice = table.getExchangeTileIds();
    choice.splice(0, choice.length, ...this.chosen.map(other => other.getTileId()));
  }

  clear(): void {
    for (const view of this.hand.tileViewList_) view.liftDown();
    currentTable()?.cleanExchangeTiles();
  }

  private get chosen(): MahjongTileNode[] {
    return this.hand.tileViewList_.filter(view => view.isUpper());
  }
}
