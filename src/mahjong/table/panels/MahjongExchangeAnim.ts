import { type Action, bezierTo, type Node, scaleTo, sequence, spawn, type Sprite, tween } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { motion } from '../../../framework/ui/palette';
import { currentTable } from '../../model/currentTable';
import { GameMsgEvents } from '../../model/def/GameMsgEvents';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { SwapType } from '../../model/def/TableNumbers';
import { tell } from '../../model/msg/TableMessages';
import { FaceMgr } from '../FaceMgr';
import type { ExchangeAnimWidget } from '../widgets';
import type { tree } from './exchangeAnim.prefab';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;
const SIDES = [SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM] as const;
/** Clockwise from the user. */
const RING: readonly number[] = [SIDE_BOTTOM, SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT];

/** Where a side's stack lies, and how large it is there. */
const ANCHORS = [
  { x: -260, y: 0, scale: 1 },
  { x: 0, y: 125, scale: 0.64 },
  { x: 260, y: 0, scale: 1 },
  { x: 0, y: -125, scale: 1 },
] as const;
/** Numbers of the stacks' pictures for the left, the right and the other two sides, by the tiles in a stack. */
const STACKS: Readonly<Record<number, readonly [left: number, right: number, flat: number] | undefined>> = {
  2: [11, 8, 5],
  3: [4, 2, 1],
  4: [12, 9, 6],
  5: [13, 10, 7],
};

const SLIDE_IN = 60;
/** Seconds that a stack is on its way, whatever its way. */
const TRAVEL = 0.5;
/** In ms: until the tiles have arrived, and how long the user looks at his new ones. */
const ARRIVED = 1000;
const LOOK = 500;

/** A curve leaves and reaches an anchor along the table's edge. */
function bend(at: number, other: number): { x: number; y: number } {
  const { x, y } = ANCHORS[at];
  const isAcross = at === SIDE_LEFT || at === SIDE_RIGHT;
  return isAcross ? { x, y: y + Math.sign(ANCHORS[other].y) * 60 } : { x: x + Math.sign(ANCHORS[other].x) * 120, y };
}

/** The sides that a stack passes on its way around the table, until it meets the next player who exchanges. */
function wayAround(from: number, exchangers: readonly number[], isClockwise: boolean): number[] {
  const way: number[] = [];
  let at = RING.indexOf(from);
  do {
    at = (at + (isClockwise ? 1 : RING.length - 1)) % RING.length;
    way.push(RING[at]);
  } while (!exchangers.includes(RING[at]));
  return way;
}

const across = (side: number): number => RING[(RING.indexOf(side) + 2) % RING.length];

/** Shows how the players' tiles change hands before play, and lets the table's messages go on after it. */
export class MahjongExchangeAnim extends BaseComponent<typeof tree> implements ExchangeAnimWidget {
  /** The table waits for the end. */
  private isRunning = false;

  override addEvent(): void {
    super.addEvent();
    this.listen(MahjongEventDef.MJE_EXCHANGE_SELECTE_OVER, this.onExchangeSelectOver);
    this.listen(MahjongEventDef.MJE_EXCHANGE_RESULT, this.onExchangeResult);
    this.listen(MahjongEventDef.REFRESH_MAHJONG_TILE, this.refreshExchangeTiles);
  }

  override removeEvent(): void {
    this.hideAllTiles();
  }

  /** Ends the exchange at once. */
  hideAllTiles(): void {
    sdkconst.timer.clearAll(this);
    for (const side of SIDES) this.stackOf(side).active = false;
    this.parts.exchangeAnimNode.node.active = false;
    for (const { node } of this.slots) node.active = false;
    this.finish();
  }

  override reset(): void {
    this.hideAllTiles();
  }

  refreshExchangeTiles(): void {
    for (const side of SIDES) this.showStackFace(side, side);
  }

  // --- before the exchange

  /** A player's stack slides onto the table. After a reconnect it lies there already. */
  private onExchangeSelectOver({ seat, isRecovery }: { seat: number; isRecovery?: boolean }): void {
    const side = currentTable()?.getSideBySeat(seat) ?? -1;
    if (!(side in ANCHORS)) return;
    const { x, y } = ANCHORS[side];
    const stack = this.stackOf(side);
    this.placeStack(side);
    stack.active = true;
    if (isRecovery) return;
    stack.setPosition(x + Math.sign(x) * SLIDE_IN, y + Math.sign(y) * SLIDE_IN);
    tween(stack).to(motion.quick, { x, y }, { easing: 'sineOut' }).start();
  }

  // --- the exchange

  private onExchangeResult({ exchangetype }: { exchangetype: number }): void {
    const table = currentTable();
    const exchangers = SIDES.filter(side => (table?.getPlayerInfoBySide(side)?.getExchangeCount() ?? 0) > 0);
    sdkconst.timer.clearAll(this);
    this.isRunning = true;
    if (exchangers.length === 0) return this.hideAllTiles();
    for (const side of SIDES) this.placeStack(side);
    if (exchangers.length > 1) this.moveStacks(exchangers, exchangetype);
    sdkconst.timer.once(ARRIVED, this, this.tileBackToPlayer);
  }

  private moveStacks(exchangers: readonly number[], type: number): void {
    const isPair = exchangers.length === 2 && across(exchangers[0]) === exchangers[1];
    if (isPair || (type === SwapType.OPPOSITE && exchangers.length === 4)) {
      for (const side of exchangers) this.travel(side, [across(side)]);
      return this.playAnimation('huanpai.json', 'animation', isPair && !exchangers.includes(SIDE_BOTTOM) ? -90 : 0);
    }
    const isClockwise = type === SwapType.CLOCKWISE || type === SwapType.SYSTEM;
    for (const side of exchangers) this.travel(side, wayAround(side, exchangers, isClockwise));
    this.playAnimation('zhuanpai.json', isClockwise ? 'shun' : 'ni');
  }

  private travel(from: number, way: readonly number[]): void {
    const stack = this.stackOf(from);
    const seconds = TRAVEL / way.length;
    const steps = way.map((to, i): Action => {
      const last = i === 0 ? from : way[i - 1];
      const { x, y, scale } = ANCHORS[to];
      const isStraight = across(last) === to;
      const [leave, reach] = isStraight ? [ANCHORS[last], ANCHORS[to]] : [bend(last, to), bend(to, last)];
      return spawn(bezierTo(seconds, leave, reach, { x, y }), scaleTo(seconds, scale));
    });
    this.showStackFace(from, way.at(-1)!);
    stack.runAction(sequence(steps));
  }

  private playAnimation(file: string, animation: string, angle = 0): void {
    const { exchangeAnimNode: arrows } = this.parts;
    arrows.node.active = true;
    arrows.node.angle = angle;
    arrows.playAnimation(file, animation);
    arrows.timeScale = 2;
  }

  // --- after it

  private tileBackToPlayer(): void {
    const received = currentTable()?.getExchangeNewTileIds() ?? [];
    const { slots } = this;
    this.parts.exchangeAnimNode.node.active = false;
    for (const side of SIDES) this.placeStack(side);
    if (received.length > 0) this.stackOf(SIDE_BOTTOM).active = false;
    received.slice(0, slots.length).forEach((id, i) => {
      const { node } = slots[i];
      slots[i].tileId = id;
      node.active = true;
      node.x = (i - (received.length - 1) / 2) * node.width * node.scaleX;
    });
    sdkconst.timer.once(LOOK, this, this.hideAllTiles);
  }

  /** Tells the end once. */
  private finish(): void {
    if (!this.isRunning) return;
    this.isRunning = false;
    tell(MahjongEventDef.MJE_VIEW_EXCHANGE_ANIM_END);
    tell(GameMsgEvents.GAME_UNLOCK_MSG, MahjongDef.HoldMsg.HOLD_BIT_EXCHANGE_RESULT);
  }

  // --- stacks

  private get slots() {
    const { slot0, slot1, slot2, slot3, slot4 } = this.parts;
    return [slot0, slot1, slot2, slot3, slot4];
  }

  private spriteOf(side: number): Sprite {
    return this.parts[`stack${side as 0 | 1 | 2 | 3}`];
  }

  private stackOf(side: number): Node {
    return this.spriteOf(side).node;
  }

  private placeStack(side: number): void {
    const { x, y, scale } = ANCHORS[side];
    const stack = this.stackOf(side);
    stack.stopAllActions();
    stack.setPosition(x, y);
    stack.scale = scale;
    this.showStackFace(side, side);
  }

  /** A stack looks as it does at the side `as`. */
  private showStackFace(side: number, as: number): void {
    const numbers = STACKS[currentTable()?.getExchangeCount() ?? 0];
    if (!numbers) return;
    const [left, right, flat] = numbers;
    const number = as === SIDE_LEFT ? left : as === SIDE_RIGHT ? right : flat;
    this.spriteOf(side).file = FaceMgr.Instance.composeTileFace(`huanpai_${number}.png`);
  }
}
