import { KonType } from '../def/TableNumbers';
import type { Hand } from '../tiles/Hand';
import type { Meld } from '../tiles/Meld';
import type { Tile } from '../tiles/Tile';
import { TileGenerator } from '../tiles/TileGenerator';

export interface KongRule {
  /** The only tile that may be used; undefined for any. */
  only?: number;
  isUsable(tile: Tile): boolean;
  /** Wild tiles that may stand in for missing copies. */
  wilds: number;
}

/** Kongs that a player could make on his own turn, the lowest tile first. */
export function ownKongOffers(hand: Hand, { only, isUsable, wilds }: KongRule): Meld[] {
  const isAllowed = (id: number) => only === undefined || id === only;
  const onPeng = hand
    .getMeldList()
    .filter(meld => meld.isPeng())
    .map(meld => (meld.getTiles().find(tile => !tile.isLai()) ?? meld.getTileByIndex(0)).id)
    .filter(id => isAllowed(id) && hand.getTileById(id));

  const copies = new Map<number, number>();
  for (const tile of hand.getTiles()) if (isUsable(tile)) copies.set(tile.id, (copies.get(tile.id) ?? wilds) + 1);
  const concealed = [...copies].filter(([id, count]) => count >= 4 && isAllowed(id)).map(([id]) => id);

  const offers = [
    ...onPeng.map(id => TileGenerator.newGangMeld(id, KonType.BU)),
    ...concealed.map(id => TileGenerator.newGangMeld(id, KonType.AN)),
  ];
  return offers.sort((a, b) => a.getSpecialTileId() - b.getSpecialTileId());
}
