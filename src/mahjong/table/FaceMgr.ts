import { DecoCategory, getFaceKeyByDecoId } from '../../services/def/DecoDef';
import { MahjongEventDef } from '../model/def/MahjongEventDef';
import { tell } from '../model/msg/TableMessages';

export enum eFaceConfigType {
  eFCT_Tile,
  eFCT_Scene,
}

export interface FaceConfig {
  /** Head of the pictures' names. */
  keyvalue: string;
}

const DEFAULT_ID = 1;

/** The look of the player's table: its cloth, and the backs and bodies of the tiles. */
export class FaceMgr {
  static readonly Instance = new FaceMgr();

  /** The atlas of the current tiles is there; set by the table that loads it. */
  isLoadTile = false;
  private sceneId = DEFAULT_ID;
  private tileId = DEFAULT_ID;

  getCurConfig(type: eFaceConfigType): FaceConfig {
    const isTile = type === eFaceConfigType.eFCT_Tile;
    const keyvalue = isTile
      ? getFaceKeyByDecoId(DecoCategory.MJ_TILE_BACK, this.tileId)
      : getFaceKeyByDecoId(DecoCategory.MJ_TABLE, this.sceneId);
    return { keyvalue };
  }

  /** File name of a tile picture, such as "bottom_cover_1.png". */
  composeTileFace(name: string): string {
    return this.getCurConfig(eFaceConfigType.eFCT_Tile).keyvalue + name;
  }

  /** File name of a table picture, such as "play_bg_table.jpg". */
  composeSceneFace(name: string): string {
    return this.getCurConfig(eFaceConfigType.eFCT_Scene).keyvalue + name;
  }

  /** One picture of each sheet that the player's table shows. */
  getFiles(): string[] {
    return [this.composeTileFace('mahjong_1.png'), this.composeSceneFace('play_bg_table.jpg')];
  }

  getCurSceneID(): number {
    return this.sceneId;
  }

  getCurTileID(): number {
    return this.tileId;
  }

  /** Takes over what the player wears, at a running table too. Without an entry a category goes back to its default. */
  applyEquipped(equipped: Record<string, number>): void {
    const { tileId, sceneId } = this;
    this.tileId = equipped[DecoCategory.MJ_TILE_BACK] || DEFAULT_ID;
    this.sceneId = equipped[DecoCategory.MJ_TABLE] || DEFAULT_ID;
    if (tileId !== this.tileId || sceneId !== this.sceneId) tell(MahjongEventDef.REFRESH_PLAYVIEW, true);
  }
}
