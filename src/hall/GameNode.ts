import { comp, node, type Node, Sprite } from '../engine';
import { openWindow } from '../framework/helpers/openWindow';
import { UIUtil } from '../framework/helpers/UIUtil';
import { isApp } from '../framework/helpers/platform';
import { BaseView } from '../framework/ui/BaseView';
import { alive } from '../framework/ui/view';
import { chooseTileLayout, TILE_SLOTS, type TileLayout, type TileSlot } from './GameNodeData';
import { GAMES, GAMES_Y, gameTile, LARGE_TILE, largeTile } from './hallKit';
import { RiseIn } from './motion';

const BUTTONS = {
  large: 'BtnLarge',
  middle1: 'BtnMiddle1',
  middle2: 'BtnMiddle2',
  small1: 'BtnSmall1',
  small2: 'BtnSmall2',
  small3: 'BtnSmall3',
} as const satisfies Record<TileSlot, string>;

const smallTile = <const N extends string>(name: N, file: string, place: number) =>
  gameTile(name, file, [176, 120], -281 + (place * 562) / 3, -167);

const tree = () =>
  node('GameNode', { size: GAMES, y: GAMES_Y, comps: [comp(RiseIn)] }, [
    largeTile(LARGE_TILE.x, LARGE_TILE.y),
    gameTile('BtnMiddle1', 'hallscene_xzmj_middle.png', [374, 153], 182, 150.5),
    gameTile('BtnMiddle2', 'hallscene_tdhmj_middle.png', [374, 153], 182, -16.5),
    smallTile('BtnSmall1', 'hallscene_dzmj_small.png', 0),
    smallTile('BtnSmall2', 'hallscene_xlmj_small.png', 1),
    smallTile('BtnSmall3', 'hallscene_hebmj_small.png', 2),
    smallTile('BtnFD', 'hallscene_friend_room.png', 3),
  ]);

/** The tiles of the games and the way to a friend room. */
class GameNode extends BaseView<typeof tree, void> {
  private layout!: TileLayout;

  override onLoad(): void {
    this.layout = chooseTileLayout();
    for (const slot of TILE_SLOTS) this.tile(slot).getComponent(Sprite)!.file = this.layout[`${slot}Image`];
    this.showFriendRoom(!isApp());
  }

  override addEvent(): void {
    super.addEvent();
    for (const slot of TILE_SLOTS) this.tap(this.tile(slot), () => UIUtil.showProductView(this.layout[slot]));
    this.tap(this.parts.BtnFD, () => openWindow('createroomview.prefab'));
  }

  private tile(slot: TileSlot): Node {
    return this.parts[BUTTONS[slot]].node;
  }

  /** Without it the small tiles share its place. */
  private showFriendRoom(visible: boolean): void {
    this.parts.BtnFD.node.active = visible;
    const row = (['small1', 'small2', 'small3'] as const).map(slot => this.tile(slot));
    if (!visible) UIUtil.reLayoutNodes(row, { x: 0, y: row[0].y }, this.node.width / row.length);
  }
}

export const games = () => alive(GameNode, tree());
