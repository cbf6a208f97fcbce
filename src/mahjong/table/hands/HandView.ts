import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import type { MahjongPlayerInfo } from '../../model/state/MahjongPlayerInfo';
import type { Hand } from '../../model/tiles/Hand';
import { MahjongLayoutDef as Layout } from '../MahjongLayoutDef';
import { MahjongTileInfo } from '../MahjongTileInfo';
import type { MahjongTileNode } from '../tiles/MahjongTileNode';
import { DiscardTileProxy } from './DiscardTileProxy';
import { HuTileProxy } from './HuTileProxy';
import type { MahjongContainer } from './MahjongContainer';
import { MeldViewProxy } from './MeldViewProxy';
import type { Motions, Spot } from './Motions';

const { ACTION_TYPE_DISCARD } = MahjongDef.Action;
const { HAND_VIEW_LAID } = MahjongDef.HandViewType;
const DISCARD_SECONDS = 0.2;
const WIN_SECONDS = 0.32;

/** What a hand view needs of the board around it. */
export interface HandPlace {
  readonly container: MahjongContainer;
  readonly motions: Motions;
  /** A movement that the table waits for begins or ends. */
  onActionStart(action: number): void;
  onActionEnd(action: number): void;
  /** A tile of the own hand was lifted, or none any more. */
  onTileSelected(tileId: number | null): void;
  /** When a frame has time for it; never once the table is gone. */
  whenFree(task: () => void): void;
}

/** Everything that lies before one seat. It follows the table's state; what has just happened moves there. */
export abstract class HandView {
  readonly discardProxy_: DiscardTileProxy;
  readonly meldViewProxy_: MeldViewProxy;
  readonly huProxy_: HuTileProxy;

  constructor(
    protected readonly place: HandPlace,
    readonly side_: number,
  ) {
    this.discardProxy_ = new DiscardTileProxy(place.container, side_);
    this.meldViewProxy_ = new MeldViewProxy(place.container, side_);
    this.huProxy_ = new HuTileProxy(place.container, side_);
  }

  /** The standing tiles in the order of the hand. */
  abstract get tileViewList_(): readonly MahjongTileNode[];
  /** Shows the standing tiles as the hand has them. */
  abstract refreshHandTiles(): void;
  /** Where a discarded or won tile of the hand comes from, on the table. */
  protected abstract handSpot(tileId?: number): Spot;

  protected get player(): MahjongPlayerInfo | undefined {
    return currentTable()?.getPlayerInfoBySide(this.side_);
  }

  get hand_(): Hand | undefined {
    return this.player?.getHand();
  }

  /** The hand lies open, at the end or because its winner lets others look. */
  protected get isLaidOpen(): boolean {
    const { hand_ } = this;
    return hand_?.isHandReal() === true && (currentTable()!.isResultStage() || hand_.getHandViewStatus() === HAND_VIEW_LAID);
  }

  /** One of its tiles stands apart: the seat has drawn it. Tiles given away in the exchange still count. */
  protected holdsDrawnTile(): boolean {
    const given = currentTable()?.isExchangeStage() ? (this.player?.getExchangeCount() ?? 0) : 0;
    return ((this.hand_?.getTiles().length ?? 0) + given) % 3 === 2;
  }

  /** Shows everything as it is. */
  initHandTiles(): void {
    this.refreshHandTiles();
    this.refreshMelds();
    this.refreshDiscards();
    this.requestRedrawHuTiles();
  }

  /** Takes all tiles away. */
  clear(): void {
    this.clearHandTiles();
    this.meldViewProxy_.refreshTiles([]);
    this.discardProxy_.refreshTiles([]);
    this.huProxy_.resetUI();
  }

  protected abstract clearHandTiles(): void;

  refreshDiscards(): void {
    this.discardProxy_.refreshTiles(this.hand_?.getDiscardTileList() ?? []);
  }

  refreshMelds(): void {
    this.meldViewProxy_.refreshTiles(this.hand_?.getMeldList() ?? []);
  }

  requestRedrawHuTiles(): void {
    const table = currentTable();
    if (table) this.huProxy_.refreshTiles(this.player?.getWinInfo() ?? [], table);
  }

  /** At the end of a hand. */
  renderResultTileViews(): void {
    this.refreshHandTiles();
  }

  abstract doDraw(tileId: number): void;

  /** The dealt tiles appear, each after some seconds. */
  abstract deal(dealt: readonly number[], secondsOf: (index: number) => number): void;
  /** The hand is complete. */
  abstract endDeal(): void;

  doDiscard(tileId: number, isAnimated: boolean): void {
    const from = this.handSpot(tileId);
    this.onMahjongActionAnimStart(ACTION_TYPE_DISCARD);
    const before = this.discardProxy_.getTileViews().length;
    this.refreshDiscards();
    this.afterDiscard();
    const view = this.discardProxy_.getCurrDiscardView();
    // a tile that somebody has won already doesn't reach the river
    const isNew = this.discardProxy_.getTileViews().length > before;
    if (!isAnimated || !view || !isNew) return this.onMahjongActionAnimEnd(ACTION_TYPE_DISCARD);
    this.place.motions.throwDown(view.node, from, DISCARD_SECONDS);
    this.place.motions.wait(DISCARD_SECONDS, () => this.onMahjongActionAnimEnd(ACTION_TYPE_DISCARD));
  }

  /** Tiles have left the hand for a meld or a win. */
  protected closeGaps(): void {
    this.refreshHandTiles();
  }

  protected afterDiscard(): void {
    this.closeGaps();
  }

  /** A meld, of whatever kind. */
  doMeld(): void {
    this.closeGaps();
    this.refreshMelds();
  }

  /** The won tile comes from the river that it lay in, else from the hand. */
  doWin(): void {
    const win = this.player?.getLastWinInfo();
    if (!win) return;
    const drawn = this.handSpot();
    this.closeGaps();
    this.requestRedrawHuTiles();
    const view = this.huProxy_.getHuTileViews().at(-1);
    if (!view) return;
    const table = currentTable()!;
    const side = table.getSideBySeat(win.paoSeat);
    const river = table.getPlayerInfo(win.paoSeat)?.getDiscardTileCount() ?? 0;
    const lay = win.paoSeat === -1 ? null : MahjongTileInfo.getTileLayoutInfo(Layout.TILE_STATE_DISCARD, side, river, false);
    const from = lay ? { x: lay.x, y: lay.y, scale: 1 } : drawn;
    this.place.motions.glow(view.node, WIN_SECONDS);
    this.place.motions.fly(view.node, this.place.container.fromTable(from, view.node), WIN_SECONDS, 'backOut');
  }

  onMahjongActionAnimStart(action: number): void {
    this.place.onActionStart(action);
  }

  onMahjongActionAnimEnd(action: number): void {
    this.place.onActionEnd(action);
  }
}
