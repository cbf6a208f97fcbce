import { director, type Node, tween } from '../../../engine';
import { motion } from '../../../framework/ui/palette';
import { StorageUtil } from '../../../framework/utils/StorageUtil';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongStorageKey } from '../../model/def/MahjongStorageKey';
import { SmallTile, smallTile } from '../panels/SmallTile';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT } = MahjongDef.Side;
const WIDTH = 92;
/** Seconds that the tile stands. */
const STAYS = 0.8;
/** Over the covered tiles of the hand that it comes from. */
const PLACES: Readonly<Record<number, readonly [x: number, y: number] | undefined>> = {
  [SIDE_LEFT]: [-487, 24],
  [SIDE_OPPOSITE]: [-70, 288],
  [SIDE_RIGHT]: [487, 24],
};

/** Frame pixels per design unit below which the side rivers are hard to read. */
const SMALL_SCREEN = 0.75;

/** Whether discards are shown in large: as the player has chosen, else on phones. */
export function showsBigDiscards(): boolean {
  const { BigDiscard: key, ValueOpen, ValueClose } = MahjongStorageKey;
  return StorageUtil.getLocalData(key, director.view.scale < SMALL_SCREEN ? ValueOpen : ValueClose) === ValueOpen;
}

/** Shows what another player throws once more in large. */
export class BigDiscard {
  private readonly tile: Node = smallTile('bigDiscard', WIDTH, { active: false });

  constructor(board: Node) {
    board.addChild(this.tile);
  }

  show(side: number, tileId: number): void {
    const place = PLACES[side];
    if (!place || !showsBigDiscards()) return;
    const { tile } = this;
    this.hide();
    tile.setPosition(...place);
    tile.getComponent(SmallTile)!.tileId = tileId;
    tile.active = true;
    tween(tile)
      .set({ opacity: 0 })
      .to(motion.quick, { opacity: 255 })
      .delay(STAYS)
      .to(motion.quick, { opacity: 0 })
      .call(() => this.hide())
      .start();
  }

  hide(): void {
    this.tile.stopAllActions();
    this.tile.active = false;
  }
}
