import { comp, Component, node, part, seal, Sprite, type Tree } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import type { NodeProps } from '../../../framework/ui/kit';
import { palette } from '../../../framework/ui/palette';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { tileRank, tileSuit } from '../../model/def/MahjongDef';
import { FaceMgr } from '../FaceMgr';
import { OWN } from '../tableGeometry';

/** In every set of tiles. */
const TILE_BODY = 'bottom_stand';

/** Picture of a tile's face. */
const tileFace = (id: number): string => `mahjong_${16 * tileSuit(id) + tileRank(id) + 1 || 1}.png`;

/** A tile that lies in a panel and not on the table. */
export class SmallTile extends Component {
  private id = -1;

  get tileId(): number {
    return this.id;
  }
  set tileId(id: number) {
    this.id = id;
    this.showFace();
  }

  /** Darker: the tile is gone, or can't be had. */
  set isDim(isDim: boolean) {
    const color = isDim ? '#7d8d88' : palette.white;
    for (const { node } of this.node.getComponentsInChildren(Sprite)) node.color = color;
  }

  override onEnable(): void {
    sdkconst.msgCenter.on(MahjongEventDef.REFRESH_MAHJONG_TILE, this, this.showFace);
    this.showFace();
  }

  override onDisable(): void {
    sdkconst.msgCenter.offAll(this);
  }

  private showFace(): void {
    if (this.id < 0) return;
    const faces = FaceMgr.Instance;
    this.node.getChildByName('tileBase')!.getComponent(Sprite)!.file = faces.composeTileFace(TILE_BODY + '.png');
    this.node.getChildByName('tileTexture')!.getComponent(Sprite)!.file = faces.composeTileFace(tileFace(this.id));
  }
}

/** `width` in design units; the height follows. */
export function smallTile<const N extends string>(
  name: N,
  width: number,
  props: NodeProps & { tileId?: number } = {},
): Tree<N, SmallTile, never> {
  const { tileId = -1, ...place } = props;
  const made = node(name, { size: [OWN.width, OWN.height], scale: width / OWN.width, ...place }, [
    node('tileBase', { comps: [comp(Sprite)] }),
    node('tileTexture', { y: OWN.standingFaceY, comps: [comp(Sprite)] }),
  ]);
  made.addComponent(SmallTile, { tileId });
  return seal(part(SmallTile, made as Tree<N, unknown, never>));
}
