import { type Point, tween } from '../../../engine';
import { showToast } from '../../../framework/helpers/toast';
import { sdkconst } from '../../../framework/sdkconst';
import { Sight } from '../../../framework/ui/meant';
import { StorageUtil } from '../../../framework/utils/StorageUtil';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { MahjongStorageKey } from '../../model/def/MahjongStorageKey';
import { tell } from '../../model/msg/TableMessages';
import type { Tile } from '../../model/tiles/Tile';
import { MahjongLayoutDef as Layout } from '../MahjongLayoutDef';
import { MahjongTileInfo, type TileLayoutRecord } from '../MahjongTileInfo';
import { hold, letGo } from '../play/holds';
import { OWN } from '../tableGeometry';
import type { MahjongTileNode } from '../tiles/MahjongTileNode';
import { TileViewGenerator } from '../tiles/TileViewGenerator';
import { ExchangeChoice } from './ExchangeChoice';
import { HandTouch, type HandTouches } from './HandTouch';
import { type HandPlace, HandView } from './HandView';
import type { Spot } from './Motions';
import { TingCheck } from './TingCheck';

const { ACTION_TYPE_CALL, ACTION_TYPE_DISCARD, ACTION_TYPE_DRAW, ACTION_TYPE_GANG, ACTION_TYPE_WIN } = MahjongDef.Action;
const { SIDE_BOTTOM } = MahjongDef.Side;
const { HOLD_BIT_MIYAN } = MahjongDef.HoldMsg;
const { MASK_TYPE_DISCARD, MASK_TYPE_ENABLE, MASK_TYPE_HUN } = Layout;

const DRAW_SECONDS = 0.3;
const DRAW_HEIGHT = 40;
const SLIDE_SECONDS = 0.15;
/** The drawn tile is carried over the others to its place. */
const CARRY = { height: 120, angle: 10, rise: 0.2, perUnit: 0.000245 };
/** Seconds until the drawn tile lies below its cover, and until the cover is off. */
const PEEK = { covered: 0.29, seen: 1.34 };
const RECEIVED = { height: 30, seconds: 0.4 };
const GOOD_START = { height: 22, seconds: 1.4 };
/** Above the hand's other tiles. */
const ON_TOP = 3000;

const MISSING_SUIT_FIRST = '请先打定缺牌';
const WIN_OR_KONG = '只能选择胡牌或杠牌哦';

const idsOf = (views: ReadonlyMap<Tile, unknown>): string => [...views.keys()].map(({ id }) => `,${id}`).join('');

/**
 * The own hand, the only one that is touched. A tap lifts a tile; a second tap, or a drag out of the hand, throws it. With the
 * player's setting for single taps the first one does, unless the finger rests on the tile to see what its discard would wait for.
 * Every tile keeps its view while it is in the hand.
 */
export class OwnHandView extends HandView implements HandTouches {
  private views = new Map<Tile, MahjongTileNode>();
  private selected: MahjongTileNode | null = null;
  /** The selected tile was lifted before the finger came down. */
  private wasSelected = false;
  /** Which tile lies where. */
  private readonly sight = new Sight();
  /** Which tiles he has. */
  private readonly holding = new Sight();
  private isTouchOn = true;
  /** What follows the drawn tile need not wait until it has come down. */
  private endDraw = () => {};
  private offeredMeld: readonly number[] = [];
  private thrownFrom: Spot | null = null;
  private thrownEarly: MahjongTileNode | null = null;
  private readonly touch = new HandTouch(this);
  readonly exchange = new ExchangeChoice(this);
  readonly ting = new TingCheck(this);

  constructor(place: HandPlace, side: number) {
    super(place, side);
    place.container.own.addChild(this.touch.node, ON_TOP + 1);
  }

  get tileViewList_(): readonly MahjongTileNode[] {
    return [...this.views.values()];
  }

  // --- the tiles and their places

  refreshHandTiles(): void {
    this.arrange(false);
  }

  protected clearHandTiles(): void {
    this.forgetTouch();
    for (const view of this.views.values()) TileViewGenerator.returnTileView(view);
    this.views.clear();
    this.isTouchOn = true;
  }

  /** Brings the views in line with the hand. Tiles that stay move to their new places at once, or are seen moving. */
  private arrange(isAnimated: boolean): void {
    const tiles = this.hand_?.getTiles() ?? [];
    const before = this.views;
    const drawn = [...before.values()][0];
    this.forgetTouch();
    const isDrawStage = this.holdsDrawnTile();
    // before new ones are taken: a hand that is laid open gets the same views again, and others could need some frames to show
    for (const [tile, view] of before) if (!tiles.includes(tile)) TileViewGenerator.returnTileView(view);
    this.views = new Map(tiles.map((tile, index) => [tile, before.get(tile) ?? this.newView(tile, index, isDrawStage)]));
    // another tile may lie under the finger now, but none does after a draw
    const [old, now] = [idsOf(before), idsOf(this.views)];
    if (!now.endsWith(old)) this.sight.renew();
    if (now !== old) this.holding.renew();

    const state = this.isLaidOpen ? Layout.TILE_STATE_LAY : Layout.TILE_STATE_STAND;
    tiles.forEach((tile, index) => {
      const view = this.views.get(tile)!;
      view.updateTile({ index, state, isDrawStage });
      const spot = this.spotOf(index, isDrawStage);
      if (isAnimated && before.has(tile)) this.moveTo(view, spot, view === drawn);
      else this.putTo(view, spot);
    });
    this.refreshMarks();
  }

  private newView(tile: Tile, index: number, isDrawStage: boolean): MahjongTileNode {
    const view = TileViewGenerator.newStandTileView(SIDE_BOTTOM, index, tile.id, isDrawStage);
    this.place.container.own.addChild(view.node);
    return view;
  }

  private get isDrawStage(): boolean {
    return this.views.size % 3 === 2;
  }

  private spotOf(index: number, isDrawStage = this.isDrawStage): TileLayoutRecord {
    return MahjongTileInfo.getTileLayoutInfo(Layout.TILE_STATE_STAND, SIDE_BOTTOM, index, isDrawStage)!;
  }

  private putTo(view: MahjongTileNode, spot: TileLayoutRecord): void {
    view.liftDown();
    view.node.stopAllActions();
    view.node.angle = 0;
    view.updateLayoutInfo(spot);
  }

  private moveTo(view: MahjongTileNode, spot: TileLayoutRecord, wasDrawn: boolean): void {
    const { node } = view;
    const { x, y, zorder } = spot;
    const way = node.x - x;
    view.liftDown();
    node.stopAllActions();
    node.angle = 0;
    node.zIndex = zorder;
    if (way === 0) return node.setPosition(x, y);
    if (!wasDrawn || way < OWN.step * 1.5) {
      tween(node).to(SLIDE_SECONDS, { x, y }, { easing: 'sineOut' }).start();
      return;
    }
    node.zIndex = ON_TOP;
    tween(node)
      .to(CARRY.rise, { y: y + CARRY.height, angle: CARRY.angle }, { easing: 'sineOut' })
      .to(CARRY.perUnit * way, { x, angle: 0 }, { easing: 'sineInOut' })
      .call(() => (node.zIndex = zorder))
      .to(CARRY.rise, { y }, { easing: 'sineIn' })
      .start();
  }

  private fall(view: MahjongTileNode, height: number, seconds: number): void {
    const { node } = view;
    const { y } = node;
    node.y = y + height;
    tween(node).to(seconds, { y }, { easing: 'sineOut' }).start();
  }

  // --- the hand in play

  /** The tiles come in the order in which they were dealt, four at a time, and are sorted at the end. */
  override deal(dealt: readonly number[], secondsOf: (index: number) => number): void {
    this.refreshHandTiles();
    const free = [...this.tileViewList_];
    const placeOf = (id: number) => free.findIndex(view => view.getTileId() === id);
    const inOrder = dealt.flatMap(id => free.splice(Math.max(0, placeOf(id)), 1));
    inOrder.forEach((view, i) => {
      const { node } = view;
      const { x, y } = this.spotOf(inOrder.length - 1 - i);
      Object.assign(node, { x, y: y + 70, opacity: 0 });
      tween(node).delay(secondsOf(i)).to(0.12, { y, opacity: 255 }, { easing: 'cubicOut' }).start();
    });
  }

  override endDeal(): void {
    for (const { node } of this.tileViewList_) node.opacity = 255;
    this.tileViewList_.forEach((view, index) => this.moveTo(view, this.spotOf(index), false));
  }

  doDraw(): void {
    this.thrownEarly = null;
    this.onMahjongActionAnimStart(ACTION_TYPE_DRAW);
    this.refreshHandTiles();
    const drawn = this.tileViewList_[0];
    if (!drawn) return this.onMahjongActionAnimEnd(ACTION_TYPE_DRAW);
    if (currentTable()!.getMinpaiType() !== 0) return this.peekAt(drawn);
    this.fall(drawn, DRAW_HEIGHT, DRAW_SECONDS);
    this.endDraw = this.place.motions.wait(DRAW_SECONDS, () => this.onMahjongActionAnimEnd(ACTION_TYPE_DRAW));
  }

  /** The tile lies below its cover until the user has peeked at it. Only then is he asked what to do. */
  private peekAt({ node }: MahjongTileNode): void {
    const { motions, container } = this.place;
    hold(HOLD_BIT_MIYAN);
    this.isTouchOn = false;
    node.opacity = 0;
    motions.wait(PEEK.covered, () => (node.opacity = 255));
    motions.wait(PEEK.seen, () => {
      const table = currentTable();
      this.isTouchOn = true;
      table?.setMinpaiType(0);
      tell(Event.GAME_MIYAN_ACTION_END);
      letGo(HOLD_BIT_MIYAN);
      this.onMahjongActionAnimEnd(ACTION_TYPE_DRAW);
      // what the server asks has mostly been held back with the queue, and tells of itself
      if (table?.getActionRequestId()) tell(Event.MJE_SERVER_REQUEST_ACTION, { seat: table.selfSeat });
    });
    tell(Event.GAME_MIYAN_ACTION, { ...container.own.convertToWorldSpaceAR(node), scale: container.own.scale });
  }

  protected override afterDiscard(): void {
    this.thrownFrom = null;
    this.arrange(true);
  }

  /** A tile that leaves the hand starts where it was thrown from, else at the place of the drawn one. */
  protected handSpot(tileId?: number): Spot {
    const thrown = this.tileViewList_.find(view => view.isUpper() && view.getTileId() === tileId) ?? this.tileViewList_[0];
    return this.thrownFrom ?? this.place.container.toTable(thrown?.node ?? { x: OWN.drawnX, y: OWN.y });
  }

  /** Marks that follow from the table's state: wild and exchanged tiles, a suit that has to go first, and a meld on offer. */
  refreshMarks(): void {
    const table = currentTable();
    const tiles = [...this.views.keys()];
    const missing = table?.getSelfFixMissingColor();
    const isMissing = (tile: Tile) => !tile.isLai() && tile.getSuit() === missing;
    const isLocked = table?.getFirstDiscardFix() === true && !table.isResultStage() && tiles.some(isMissing);
    for (const [tile, view] of this.views) {
      view.setMaskHun(tile.isLai());
      view.showExchangePoint(tile.isExchangeBack());
      view.setCornerMark(table?.getCornerMark(tile) ?? null);
      view.setTouchEnable(!isLocked || isMissing(tile));
      if (isLocked && isMissing(tile)) view.setTileMask(MASK_TYPE_ENABLE);
      else view.unTileMask();
    }
    this.lightMeld();
    if (table?.isExchangeStage()) this.exchange.markExchangeable();
  }

  /** Points out for a moment what is good about the dealt hand. */
  showGoodStart(ids: readonly number[]): void {
    for (const view of this.tileViewList_) {
      if (!ids.includes(view.getTileId())) continue;
      view.setTileMask(MASK_TYPE_HUN);
      // a quick player has lifted it already
      if (view.isUpper()) continue;
      const { node } = view;
      const { y } = node;
      tween(node)
        .to(0.2, { y: y + GOOD_START.height }, { easing: 'sineOut' })
        .to(0.3, { y }, { easing: 'bounceOut' })
        .start();
    }
    this.place.motions.wait(GOOD_START.seconds, () => this.refreshMarks());
  }

  /** Lights the tiles that a meld on offer would take. */
  markMeld(ids: readonly number[]): void {
    if (ids.length === 0 && this.offeredMeld.length === 0) return;
    this.offeredMeld = ids;
    this.refreshMarks();
  }

  private lightMeld(): void {
    const left = [...this.offeredMeld];
    for (const view of this.tileViewList_) {
      const index = left.indexOf(view.getTileId());
      if (index < 0) continue;
      left.splice(index, 1);
      view.setTileMask(MASK_TYPE_DISCARD);
    }
  }

  /** The server hasn't taken a tile that was thrown before it agreed: the hand has it again, and so does the player. */
  takeBack(): void {
    if (this.discardProxy_.getTileViews().length > (this.player?.getDiscardTileCount() ?? 0)) this.initHandTiles();
  }

  // --- the finger

  setHandTouchEnable(isOn: boolean): void {
    if (isOn && !this.isTouchOn) this.sight.renew();
    this.isTouchOn = isOn;
    if (!isOn) this.downHandTiles();
  }

  isDoubleClickState(): boolean {
    const { DoubleClick, ValueOpen } = MahjongStorageKey;
    return StorageUtil.getLocalData(DoubleClick, ValueOpen) === ValueOpen;
  }

  private get isPlaying(): boolean {
    const table = currentTable();
    if (!this.isTouchOn || !table || table.isSelfThrough()) return false;
    return !table.isExchangeStage() && !table.isFixmissingStage() && !table.isResultStage();
  }

  onTileDown(view: MahjongTileNode): void {
    if (!this.isPlaying) return;
    // a quick player: the server's request, without which he can't discard, is let in at once
    this.endDraw();
    this.wasSelected = view === this.selected;
    // he has to see what he has lifted by chance before the second tap throws it
    if (!this.wasSelected && this.isBlind && this.isDoubleClickState()) this.sight.renew();
    if (view.isTouchEnable()) this.select(view);
  }

  onTileOver(view: MahjongTileNode): void {
    if (!this.isPlaying) return;
    this.wasSelected = false;
    if (view.isTouchEnable()) this.select(view);
  }

  onTileHeld(): void {
    if (this.isPlaying && this.selected && !this.isDoubleClickState()) this.ting.keepLooking();
  }

  onTileUp(view: MahjongTileNode): void {
    const table = currentTable();
    if (table?.isExchangeStage()) return this.exchange.onTileClick(view);
    if (!table || !this.isPlaying) return;
    if (!view.isTouchEnable()) return this.onLockedTile();
    const isThrown = this.isDoubleClickState() ? this.wasSelected : !this.ting.isChoosing;
    if (isThrown && !this.isBlindTap && !this.isHasty()) this.throwTile(view);
  }

  /** With single taps the player means a tile that he may throw: the first of the suit that has to go. */
  private onLockedTile(): void {
    const table = currentTable()!;
    const tile = this.player?.getFirstFixMissingTile();
    if (!tile || !this.isDrawStage || table.getCheckTingFlag()) return;
    showToast(MISSING_SUIT_FIRST);
    if (this.isDoubleClickState() || this.isBlindTap || !table.mayDiscard(tile.id) || this.isHasty()) return;
    tell(Event.GAME_REQUEST_DISCARD, { tileId: tile.id });
  }

  private throwTile(view: MahjongTileNode): void {
    const table = currentTable()!;
    if (this.mustWinOrKong()) {
      showToast(WIN_OR_KONG);
      return this.downHandTiles();
    }
    const tileId = view.getTileId();
    if (!table.mayDiscard(tileId)) {
      if (this.isAhead) this.thrownEarly = view;
      else if (this.isDoubleClickState()) this.downHandTiles();
      return;
    }
    this.thrownFrom = this.place.container.toTable(view.node);
    tell(Event.GAME_REQUEST_DISCARD, { tileId });
    if (this.isDoubleClickState() && !StorageUtil.getLocalData(MahjongStorageKey.ChangeDoubleClickTips, ''))
      tell(Event.END_GAME_DOUBLECLICK_TIP, {});
  }

  /** It is his turn, but the server's request hasn't been let in yet. */
  private get isAhead(): boolean {
    const table = currentTable()!;
    return this.isDrawStage && !table.getActionRequestId() && table.getActiveSeat() === table.selfSeat;
  }

  /** The server asks for a discard: one that was thrown before goes now, unless there is something to decide first. */
  throwEarly(): void {
    const view = this.thrownEarly;
    this.thrownEarly = null;
    if (view && !this.mustDecide && this.tileViewList_.includes(view)) this.throwTile(view);
  }

  /** The finger came down before the user could see which tile it hit. */
  private get isBlind(): boolean {
    return this.sight.isUnseen || sdkconst.uiManager.taps.screen.isUnseen;
  }

  /** Where one tap throws, it may have been meant to look at a tile before the draw. */
  private get isBlindTap(): boolean {
    return this.isBlind || (!this.isDoubleClickState() && this.holding.isUnseen);
  }

  /** There is a win or a declaration to decide on first, or a kong that the user hasn't let pass before. */
  private get mustDecide(): boolean {
    const table = currentTable()!;
    const isAsked = [ACTION_TYPE_WIN, ACTION_TYPE_CALL].some(action => table.hasActionPermission(action));
    return isAsked || (table.hasActionPermission(ACTION_TYPE_GANG) && !table.checkMissGang());
  }

  /** The finger came down before the user could see what he has to decide on. A win isn't lost by tapping on and on, either. */
  private isHasty(): boolean {
    const table = currentTable()!;
    // where nothing can be thrown, the tap spends nothing: a claim may follow at once
    if (!table.hasActionPermission(ACTION_TYPE_DISCARD)) return false;
    const { taps } = sdkconst.uiManager;
    return table.hasActionPermission(ACTION_TYPE_WIN) ? !taps.isMeant() : this.mustDecide && taps.offer.isUnseen;
  }

  /** A winner who is offered a kong and a win takes one of them. */
  private mustWinOrKong(): boolean {
    const table = currentTable()!;
    const both = table.hasActionPermission(ACTION_TYPE_GANG) && table.hasActionPermission(ACTION_TYPE_WIN);
    return both && this.isDrawStage && table.getSelfWinCount() > 0;
  }

  mayDrag(view: MahjongTileNode): boolean {
    return this.isPlaying && view.isTouchEnable() && !this.mustWinOrKong() && currentTable()!.mayDiscard(view.getTileId());
  }

  onDrag({ node }: MahjongTileNode, point: Point): void {
    node.stopAllActions();
    node.zIndex = ON_TOP;
    node.setPosition(point);
  }

  onDrop(view: MahjongTileNode, isOutside: boolean): void {
    const index = this.tileViewList_.indexOf(view);
    if (index < 0) return;
    // he has seen which tile the finger carries, but not in a flick right after the tiles have moved
    const isSeen = !this.sight.isUnseen || !sdkconst.uiManager.taps.isBrief;
    if (isOutside && isSeen && this.mayDrag(view) && !this.isHasty()) return this.throwTile(view);
    this.downHandTiles();
    if (!this.ting.isChoosing) return this.moveTo(view, this.spotOf(index), false);
    this.putTo(view, this.spotOf(index));
    this.choose(view);
  }

  /** On a slow device a whole drag may fall between two frames, the tile never carried, and the server's request not let in yet. */
  onFlick(view: MahjongTileNode): void {
    const isThrown = this.isPlaying && view === this.selected && !this.isBlind && (this.isAhead || this.mayDrag(view));
    if (isThrown && !this.isHasty()) this.throwTile(view);
    else this.onTouchLost();
  }

  onTouchLost(): void {
    if (!this.isDoubleClickState()) this.downHandTiles();
  }

  onTouchBeside(): void {
    if (this.isPlaying && this.selected && !this.ting.isChoosing) this.downHandTiles();
  }

  private select(view: MahjongTileNode): void {
    if (view === this.selected) return;
    this.dropSelected();
    this.putTo(view, this.spotOf(this.tileViewList_.indexOf(view)));
    view.liftUp();
    this.selected = view;
    this.place.onTileSelected(view.getTileId());
    this.ting.lookAhead(view);
  }

  /** Lifts this tile alone, for the user. */
  choose(view: MahjongTileNode | undefined): void {
    this.dropSelected();
    view?.liftUp();
    this.selected = view ?? null;
  }

  private dropSelected(): void {
    if (!this.selected) return;
    this.selected.liftDown();
    this.selected = null;
    this.place.onTileSelected(null);
  }

  private forgetTouch(): void {
    this.touch.forget();
    this.dropSelected();
  }

  /** No tile is lifted any more. */
  downHandTiles(): void {
    this.dropSelected();
    this.ting.endLookAhead();
  }

  getSelectedTileId(): number | undefined {
    return this.selected?.getTileId();
  }

  // --- the tile exchange

  onExchangeSelect(): void {
    if (!this.exchange.isOpen) return;
    currentTable()!.cleanExchangeTiles();
    this.refreshHandTiles();
  }

  /** The chosen tiles have left. */
  onExchangeSelectOver(): void {
    this.arrange(true);
  }

  /** The received tiles drop into their places. */
  onExchangeAnimEnd(): void {
    this.refreshHandTiles();
    for (const [tile, view] of this.views) if (tile.isExchangeBack()) this.fall(view, RECEIVED.height, RECEIVED.seconds);
  }

  /** The missing suit moves beside the drawn tile. */
  onFixmissingResult(): void {
    this.arrange(true);
  }
}
