import { MahjongDef } from '../../model/def/MahjongDef';
import type { Times } from '../../model/games/payment';
import { ExpectedWinCallData } from '../../model/state/ExpectedWinCallData';
import { findPairs, type GoodStart } from '../../model/state/goodStart';
import { ownKongOffers } from '../../model/state/kongOffers';
import { MahjongData } from '../../model/state/MahjongData';
import type { MahjongPlayerInfo } from '../../model/state/MahjongPlayerInfo';
import type { MyCallData } from '../../model/state/MyCallData';
import type { HuData } from '../../model/state/records';
import type { Meld } from '../../model/tiles/Meld';
import { HIDDEN_TILE } from '../../model/tiles/Tile';
import { MahjongUtil } from '../../model/tiles/MahjongUtil';
import { HORSE_TILE } from './horseTiles';
import { horseTimes } from './horseTimes';

/** Tiles turned over after a win, and the kinds among them that multiply it. */
export interface TurnedTiles {
  readonly tiles: readonly number[];
  readonly hits: readonly number[];
}

/** A table with wild dragons whose first win ends the hand; tiles that are then turned over multiply it. */
export class HorsesData extends MahjongData {
  turned: TurnedTiles | null = null;
  /** What the seats' badges count, by seat. */
  horseCounts: number[] = [];

  override initData(): void {
    super.initData();
    this.turned = null;
    this.horseCounts = [];
  }

  override newMyCallData(): MyCallData {
    return new ExpectedWinCallData();
  }

  /** Also while a drawn win is on offer: who lets it pass wants to know what he would wait for. */
  override checkShowTing(): boolean {
    return !this.isSelfCalled() && this.mayChooseTing();
  }

  /** A seat has drawn a horse, and puts it beside its tiles. */
  setHorseAside(seat: number): void {
    const player = this.getPlayerInfo(seat);
    player?.deleteTileById(HORSE_TILE);
    player?.setDrawTile(null);
  }

  /** What the tiles that hit are counted in. */
  protected get hitUnit(): string {
    return '马';
  }

  /** Turned tiles that hit for a winner. */
  getHits(_seat: number): number {
    const { tiles, hits } = this.turned ?? { tiles: [], hits: [] };
    return tiles.filter(tile => hits.includes(tile)).length;
  }

  override getTimes({ seat, hu_types }: HuData): readonly Times[] {
    return horseTimes(this.getHits(seat), this.look.fans.isRobbedKong(hu_types), this.hitUnit);
  }

  /** A dragon goes only when nothing else is left. */
  override mayDiscard(tileId: number): boolean {
    const tiles = this.getSelfPlayerInfo()?.getHand().getTiles() ?? [];
    return super.mayDiscard(tileId) && (!this.isSpecialCardByTileId(tileId) || tiles.every(tile => tile.isLai()));
  }

  override isInitialGoodTile(): GoodStart {
    const [sets, highlights] = super.isInitialGoodTile();
    const [pairs, pairHighlights] = findPairs(this.countAvailibleTiles(), MahjongUtil.tileColor);
    return [(sets & MahjongDef.Initial.INITIAL_NO_TIANTING_YISHANGYITING) | pairs, [...highlights, ...pairHighlights]];
  }

  /** Dragons never help out in a kong. */
  protected override getOwnKongs(player: MahjongPlayerInfo): Meld[] {
    const only = player.isCalled() ? (player.getDrawTile()?.id ?? HIDDEN_TILE) : undefined;
    return ownKongOffers(player.getHand(), { only, isUsable: tile => !tile.isLai(), wilds: 0 });
  }
}
