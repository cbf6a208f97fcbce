import { tileRank, tileSuit } from '../../model/def/MahjongDef';
import { owedFor, type Times } from '../../model/games/payment';
import { HarbinRuleSlot } from '../../model/games/ruleSlots';
import { MahjongCommonCallData } from '../../model/state/MahjongCommonCallData';
import { MahjongData } from '../../model/state/MahjongData';
import type { HuData } from '../../model/state/records';
import type { MyCallData } from '../../model/state/MyCallData';
import { HIDDEN_TILE, type Tile } from '../../model/tiles/Tile';
import { harbinTimes } from './harbinTimes';

const SUITS = 3;

/** What a hand must have before it may be declared ready. */
export interface TingConditions {
  door: boolean;
  suits: boolean;
  edge: boolean;
  triplet: boolean;
}

export class HarbinData extends MahjongData {
  /** `HIDDEN_TILE` until the user is told. */
  baoTileID: number = HIDDEN_TILE;

  override initData(): void {
    super.initData();
    this.baoTileID = HIDDEN_TILE;
  }

  override newMyCallData(): MyCallData {
    return new MahjongCommonCallData();
  }

  override getMaxFan(): number {
    return this.getRule(HarbinRuleSlot.RULE_FENGDING);
  }

  /** Any meld opens the door, a concealed kong too. */
  isSeatOpenDoor(seat: number): boolean {
    return (this.getPlayerInfo(seat)?.getHand().getMeldList().length ?? 0) > 0;
  }

  /** All three pay, and whoever threw the tile twice as much: he counts as the one who owes least. */
  override getPaidMulti(multi: number): number {
    const win = { seat: this.selfSeat, multi, gen: 0, hu_types: [], tiles: [] };
    const others = this.playerInfoMap.filter(({ seat }) => seat !== this.selfSeat);
    const owed = others.map(({ seat }) => ({ plain: this.getOwed(win, seat, -1), dealtIn: this.getOwed(win, seat, seat) }));
    const more = Math.min(...owed.map(({ plain, dealtIn }) => dealtIn - plain));
    return owed.reduce((sum, { plain }) => sum + plain, more);
  }

  override getTimes({ seat, hu_types }: HuData, payer: number, paoSeat: number): readonly Times[] {
    const dealer = this.getDealerSeat();
    return harbinTimes({
      dealtIn: payer === paoSeat,
      robbed: this.look.fans.isRobbedKong(hu_types),
      withDealer: payer === dealer || seat === dealer,
      doorOpen: this.isSeatOpenDoor(payer),
    });
  }

  override getOwed(win: HuData, payer: number, paoSeat: number): number {
    return owedFor(win.multi, this.getTimes(win, payer, paoSeat), this.getMaxFan() || Infinity);
  }

  /** Nothing wins before the hand is declared; then the bao does, too. */
  protected override hasDrawnWin(): boolean {
    const drawn = this.getSelfPlayerInfo()?.getDrawTile()?.id;
    const wins = this.getMyCallData().getMyHuTiles() ?? [];
    return this.isSelfCalled() && (drawn === this.baoTileID || wins.some(({ huId }) => huId === drawn));
  }

  /** After his win the user waits for nothing any more. */
  override isSelfTing(): boolean {
    return !this.isSelfThrough() && super.isSelfTing();
  }

  /** A hand that waits without having been declared never wins. */
  override canAutoWin(): boolean {
    return super.canAutoWin() && this.isSelfCalled();
  }

  getTingConditions(): TingConditions {
    const hand = this.getSelfPlayerInfo()?.getHand();
    const melds = hand?.getMeldList() ?? [];
    const standing = (hand?.getTiles() ?? []).map(({ id }) => id);
    const all = [...standing, ...melds.flatMap(meld => meld.getTiles().map(({ id }) => id))];
    return {
      door: melds.length > 0,
      suits: new Set(all.map(tileSuit)).size >= SUITS,
      edge: all.some(id => tileRank(id) === 0 || tileRank(id) === 8),
      triplet:
        melds.some(meld => meld.isPeng() || meld.isGang()) || standing.some(id => standing.filter(other => other === id).length >= 3),
    };
  }

  override getCornerMark(tile: Tile): string | null {
    return tile.id === this.baoTileID ? 'haeb_icon_baopai.png' : null;
  }
}
