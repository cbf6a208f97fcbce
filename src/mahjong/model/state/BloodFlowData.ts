import { MahjongDef } from '../def/MahjongDef';
import { BloodRuleSlot } from '../games/ruleSlots';
import type { Meld } from '../tiles/Meld';
import { HIDDEN_TILE } from '../tiles/Tile';
import { MahjongUtil } from '../tiles/MahjongUtil';
import { ExpectedWinCallData } from './ExpectedWinCallData';
import { findPairs, type GoodStart, type TileCounts } from './goodStart';
import { ownKongOffers } from './kongOffers';
import { MahjongData } from './MahjongData';
import type { MahjongPlayerInfo } from './MahjongPlayerInfo';
import type { MyCallData } from './MyCallData';

const { Action, Initial, Highlight } = MahjongDef;
const NUMBER_SUITS = 3;
/** With one suit missing, all of the other two: a hand that wins on as many wins on anything. */
const KINDS_OF_TWO_SUITS = 18;
/** So many tiles of a suit that nobody else keeps are a start of their own. */
const SOLE_SUIT_TILES = 9;

/** A table where a winner plays on: from then on he only wins or makes kongs with what he draws. */
export class BloodFlowData<P extends MahjongPlayerInfo = MahjongPlayerInfo> extends MahjongData<P> {
  override newMyCallData(): MyCallData {
    return new ExpectedWinCallData(KINDS_OF_TWO_SUITS);
  }

  override getMaxFan(): number {
    return this.getRule(BloodRuleSlot.RuleMaxMulti);
  }

  /** A winner throws back what he drew. */
  override mayDiscard(tileId: number): boolean {
    const drawn = this.getSelfWinCount() > 0 ? this.getSelfPlayerInfo()?.getDrawTile() : null;
    return super.mayDiscard(tileId) && (!drawn || drawn.isSameID(tileId));
  }

  override checkShowTing(): boolean {
    return !this.keepsMissingSuit() && this.getSelfWinCount() === 0 && this.mayChooseTing();
  }

  override isSelfTing(): boolean {
    return !this.keepsMissingSuit() && (this.getSelfWinCount() > 0 || this.isWaiting());
  }

  /** Offered a kong and a win, a winner has to take one of them. */
  override isShowPassButton(): boolean {
    const both = this.hasActionPermission(Action.ACTION_TYPE_GANG) && this.hasActionPermission(Action.ACTION_TYPE_WIN);
    return super.isShowPassButton() && !(both && this.getSelfWinCount() > 0);
  }

  override isInitialGoodTile(): GoodStart {
    const [sets, highlights] = super.isInitialGoodTile();
    const [pairs, pairHighlights] = findPairs(this.countAvailibleTiles(), MahjongUtil.tileColor);
    const flags = (sets & Initial.INITIAL_NO_TIANTING_YISHANGYITING) | pairs;
    return this.soleSuitStart() ?? [flags, [...highlights, ...pairHighlights]];
  }

  override countAvailibleTiles(): TileCounts {
    const missing = this.getSelfFixMissingColor();
    const counts = Object.entries(super.countAvailibleTiles());
    return Object.fromEntries(counts.filter(([id]) => MahjongUtil.tileColor(Number(id)) !== missing));
  }

  protected override getOwnKongs(player: P): Meld[] {
    const missing = player.getFixMissingColor();
    return ownKongOffers(player.getHand(), {
      only: player.getWinCount() > 0 ? (player.getDrawTile()?.id ?? HIDDEN_TILE) : undefined,
      isUsable: tile => !tile.isLai() && tile.getSuit() !== missing,
      wilds: 0,
    });
  }

  protected override getContenders(): P[] {
    return this.playerInfoMap.filter(player => !player.isBankrupt());
  }

  private keepsMissingSuit(): boolean {
    return this.getSelfPlayerInfo()?.hasFixMissingTile() ?? true;
  }

  /** The user holds most of a suit and everybody else has given it up. */
  private soleSuitStart(): GoodStart | null {
    const tiles = this.getSelfPlayerInfo()?.getHand().getTiles() ?? [];
    const others = this.playerInfoMap.filter(player => player.seat !== this.selfSeat);
    for (let suit = 0; suit < NUMBER_SUITS; suit++) {
      const own = tiles.filter(tile => tile.getSuit() === suit);
      if (own.length < SOLE_SUIT_TILES || !others.every(player => player.getFixMissingColor() === suit)) continue;
      return [Initial.INITIAL_DZYS, own.map(({ id }) => ({ tileId: id, state: Highlight.HIGHLIGHT_DZYS }))];
    }
    return null;
  }
}
