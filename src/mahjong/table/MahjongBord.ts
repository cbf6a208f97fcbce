import { BaseComponent } from '../../framework/ui/BaseView';
import { MahjongDef } from '../model/def/MahjongDef';
import type { Answers } from '../../network/def/answers';
import { type HandPlace, type HandView, tableOf } from './hands/HandView';
import { MahjongContainer } from './hands/MahjongContainer';
import { Motions } from './hands/Motions';
import { OtherHandView } from './hands/OtherHandView';
import { OwnHandView } from './hands/OwnHandView';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;

export type ActionListener = (action: number, side: number) => void;
export type OwnHandClass = new (place: HandPlace, side: number) => OwnHandView;
export type OtherHandClass = new (place: HandPlace, side: number) => OtherHandView;

/** All tiles of the table, seat by seat. */
export class MahjongBord extends BaseComponent implements HandPlace {
  container!: MahjongContainer;
  readonly motions = new Motions();
  /** By side. */
  handViews_: HandView[] = [];
  private own!: OwnHandView;
  private onStart: ActionListener = () => {};
  private onEnd: ActionListener = () => {};

  override onInit(ownHand: OwnHandClass = OwnHandView, otherHand: OtherHandClass = OtherHandView): void {
    this.container = new MahjongContainer(this.node);
    this.own = new ownHand(this, SIDE_BOTTOM);
    this.handViews_ = [SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT].map(side => new otherHand(this, side));
    this.handViews_[SIDE_BOTTOM] = this.own;
  }

  override onDisable(): void {
    super.onDisable();
    this.motions.finish();
  }

  override onDestroy(): void {
    super.onDestroy();
    this.container?.dispose();
  }

  setMahjongActionListeners(onStart: ActionListener, onEnd: ActionListener): void {
    this.onStart = onStart;
    this.onEnd = onEnd;
  }

  onActionStart(action: number, side: number): void {
    this.onStart(action, side);
  }

  onActionEnd(action: number, side: number): void {
    this.onEnd(action, side);
  }

  getHandView(side: number): HandView | undefined {
    return this.handViews_[side];
  }

  private viewOf(seat: number): HandView | undefined {
    return this.handViews_[tableOf()?.getSideBySeat(seat) ?? -1];
  }

  /** Shows the table as it is. */
  initData(): void {
    this.motions.finish();
    for (const view of this.handViews_) view.initHandTiles();
  }

  override reset(): void {
    this.motions.finish();
    for (const view of this.handViews_) view.clear();
  }

  /** The hands have been dealt. */
  initHand(): void {
    this.initData();
  }

  doDrawTile(seat: number, tileId: number): void {
    this.viewOf(seat)?.doDraw(tileId);
  }

  doDiscard(seat: number, tileId: number, isAnimated: boolean): void {
    this.viewOf(seat)?.doDiscard(tileId, isAnimated);
  }

  /** Any kind of meld. A claimed tile leaves its river. */
  doMeld(seat: number): void {
    for (const view of this.handViews_) view.refreshDiscards();
    this.viewOf(seat)?.doMeld();
  }

  doWinTile({ hu_data, pao_seat }: Answers['pbmj.MJHuAck']): void {
    this.viewOf(pao_seat)?.refreshDiscards();
    this.viewOf(pao_seat)?.refreshMelds();
    for (const { seat } of hu_data) this.viewOf(seat)?.doWin();
  }

  refreshSelfView(): void {
    this.own.initHandTiles();
  }

  /** The hands as dealt. */
  deal(onDone: () => void): void {
    this.initData();
    onDone();
  }

  /** Lays every hand open, at the end. */
  renderResultTileViews(): void {
    for (const view of this.handViews_) view.renderResultTileViews();
  }

  // --- the own hand

  /** False while the server plays for the user, and at the end. */
  enableTouchOwnHand(isOn: boolean): void {
    this.own.setHandTouchEnable(isOn);
  }

  showTingSign(isOn: boolean): void {
    this.own.showTingSign(isOn);
  }

  onServerRequestAction(): void {
    this.own.cancelCheckTing();
  }

  onCleanOperation(): void {
    this.own.onCleanOperation();
  }

  clearTileHightlight(): void {}
}
