import { director } from '../../engine';
import type { Answers } from '../../network/def/answers';
import { BaseComponent } from '../../framework/ui/BaseView';
import { currentTable } from '../model/currentTable';
import { MahjongDef } from '../model/def/MahjongDef';
import { BigDiscard } from './hands/BigDiscard';
import type { HandPlace, HandView } from './hands/HandView';
import { MahjongContainer } from './hands/MahjongContainer';
import { Motions } from './hands/Motions';
import { OtherHandView } from './hands/OtherHandView';
import { OwnHandView } from './hands/OwnHandView';
import { MahjongLayoutDef } from './MahjongLayoutDef';
import { hold, letGo } from './play/holds';
import type { MahjongTileNode } from './tiles/MahjongTileNode';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;

/** Tiles are dealt four at a time. */
const PORTION = 4;
const PORTION_SECONDS = 0.09;
const TILE_SECONDS = 0.02;
/** Until the last tile lies, and until the hand is sorted. */
const DEAL_SECONDS = 0.65;
const SORT_SECONDS = 0.25;

/** What the next message waits for while it moves. */
const HOLDS: Readonly<Record<number, number>> = {
  [MahjongDef.Action.ACTION_TYPE_DRAW]: MahjongDef.HoldMsg.HOLD_BIT_DRAW_TILE,
  [MahjongDef.Action.ACTION_TYPE_DISCARD]: MahjongDef.HoldMsg.HOLD_BIT_DISCARD_TILE,
};

export type OwnHandClass = new (place: HandPlace, side: number) => OwnHandView;
export type OtherHandClass = new (place: HandPlace, side: number) => OtherHandView;

/** All tiles of the table, seat by seat. What happens at the table is told after its state has changed. */
export class MahjongBord extends BaseComponent implements HandPlace {
  container!: MahjongContainer;
  readonly motions = new Motions();
  /** By side. */
  handViews_: HandView[] = [];
  own!: OwnHandView;
  private others: OtherHandView[] = [];
  private bigDiscard!: BigDiscard;
  private newest: MahjongTileNode | null = null;
  private highlighted: MahjongTileNode[] = [];

  override onInit(ownHand: OwnHandClass = OwnHandView, otherHand: OtherHandClass = OtherHandView): void {
    this.container = new MahjongContainer(this.node);
    this.bigDiscard = new BigDiscard(this.node);
    this.own = new ownHand(this, SIDE_BOTTOM);
    this.others = [SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT].map(side => new otherHand(this, side));
    this.handViews_ = [...this.others, this.own];
  }

  override onDisable(): void {
    super.onDisable();
    this.motions.finish();
  }

  override onDestroy(): void {
    super.onDestroy();
    this.container?.dispose();
  }

  onActionStart(action: number): void {
    hold(HOLDS[action]);
  }

  onActionEnd(action: number): void {
    this.markNewest();
    letGo(HOLDS[action]);
  }

  whenFree(task: () => void): void {
    director.whenFree(() => this.isValid && task());
  }

  getHandView(side: number): HandView | undefined {
    return this.handViews_[side];
  }

  private viewOf(seat: number): HandView | undefined {
    return this.handViews_[currentTable()?.getSideBySeat(seat) ?? -1];
  }

  // --- the table as a whole

  /** Shows the table as it is. */
  initData(): void {
    this.motions.finish();
    for (const view of this.handViews_) view.initHandTiles();
    this.markNewest();
  }

  override reset(): void {
    this.motions.finish();
    this.clearTileHightlight();
    for (const view of this.handViews_) view.clear();
    this.bigDiscard.hide();
    this.newest = null;
  }

  /** The dealt tiles come to the table; the own ones are sorted once they are there. */
  deal(dealt: readonly number[], onDone: () => void): void {
    this.motions.finish();
    const secondsOf = (index: number) => Math.floor(index / PORTION) * PORTION_SECONDS + (index % PORTION) * TILE_SECONDS;
    const deals = [this.own, ...this.others].map(view => this.motions.whenFree(() => view.deal(dealt, secondsOf)));
    this.motions.wait(DEAL_SECONDS, () => {
      // a device that had no time all along
      for (const deal of deals) deal();
      for (const view of this.handViews_) view.endDeal();
      this.motions.wait(SORT_SECONDS, onDone);
    });
  }

  /** Lays every hand open, at the end. */
  renderResultTileViews(): void {
    for (const view of this.handViews_) this.whenFree(() => view.renderResultTileViews());
    this.whenFree(() => this.markNewest());
  }

  cleanAllDiscardTiles(): void {
    for (const view of this.handViews_) view.discardProxy_.refreshTiles([]);
  }

  // --- what a seat does

  doDrawTile(seat: number, tileId: number): void {
    this.viewOf(seat)?.doDraw(tileId);
  }

  doDiscard(seat: number, tileId: number, isAnimated: boolean): void {
    this.clearTileHightlight();
    const view = this.viewOf(seat);
    view?.doDiscard(tileId, isAnimated);
    if (view) this.bigDiscard.show(view.side_, tileId);
  }

  /** Any kind of meld. A claimed tile leaves its river. */
  doMeld(seat: number): void {
    this.clearTileHightlight();
    for (const view of this.handViews_) view.refreshDiscards();
    this.viewOf(seat)?.doMeld();
    this.markNewest();
  }

  /** The won tile leaves the river or the kong it came from, and lies with its winners. */
  doWinTile({ hu_data, pao_seat }: Answers['pbmj.MJHuAck']): void {
    this.clearTileHightlight();
    this.viewOf(pao_seat)?.refreshDiscards();
    this.viewOf(pao_seat)?.refreshMelds();
    for (const { seat } of hu_data) this.viewOf(seat)?.doWin();
    this.markNewest();
  }

  /** Rings the discard that may still be claimed, or was thrown last. */
  markNewest(): void {
    const seat = currentTable()?.getCurDiscardSeat() ?? -1;
    const view = seat === -1 ? undefined : this.viewOf(seat)?.discardProxy_.getCurrDiscardView();
    if (this.newest && this.newest !== view) this.newest.showDiscardMark(false);
    view?.showDiscardMark(true);
    this.newest = view ?? null;
  }

  // --- tiles of one kind

  onTileSelected(tileId: number | null): void {
    this.clearTileHightlight();
    if (tileId !== null) this.showTileHighlightByTid(tileId);
  }

  /** Lights the open tiles of a kind. */
  showTileHighlightByTid(tileId: number): void {
    const open = this.handViews_.flatMap(view => [
      ...view.discardProxy_.getTileViews(),
      ...view.meldViewProxy_.getMeldItems().flatMap(item => item.getTileViews()),
      ...view.huProxy_.getHuTileViews(),
    ]);
    this.highlighted = open.filter(view => view.getTileId() === tileId);
    for (const view of this.highlighted) view.setTileMask(MahjongLayoutDef.MASK_TYPE_DISCARD);
  }

  clearTileHightlight(): void {
    for (const view of this.highlighted.splice(0)) view.unTileMask();
  }

  // --- before play

  /** A seat has put its tiles aside. */
  onExchangeSelectOver(seat: number): void {
    const view = this.viewOf(seat);
    if (view === this.own) this.own.onExchangeSelectOver();
    else this.others.find(other => other === view)?.onExchangeSelectOver();
  }

  /** The exchanged tiles have reached their new owners. */
  onExchangeAnimEnd(): void {
    this.own.onExchangeAnimEnd();
    for (const view of this.others) view.onExchangeAnimEnd();
  }
}
