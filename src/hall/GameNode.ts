import { Sprite, type Node } from '../engine';
import { openWindow } from '../framework/helpers/openWindow';
import { UIUtil } from '../framework/helpers/UIUtil';
import { ZorvUtil } from '../framework/helpers/ZorvUtil';
import { BaseWindow } from '../framework/ui/BaseView';
import { chooseTileLayout, TILE_SLOTS, type TileLayout, type TileSlot } from './GameNodeData';

const BUTTONS: Record<TileSlot, string> = {
  large: 'BtnLarge',
  middle1: 'BtnMiddle1',
  middle2: 'BtnMiddle2',
  small1: 'BtnSmall1',
  small2: 'BtnSmall2',
  small3: 'BtnSmall3',
};

const ROOM_WINDOWS = ['createrulecell', 'ruleContent', 'ruleToggle0', 'ruleToggle1', 'ruleTogglecontainer', 'ruleSpecialcontainer'];

/** The tiles of the games and the way to a friend room. Tiles that the prefab leaves out are skipped. */
export class GameNode extends BaseWindow {
  private layout!: TileLayout;

  override onLoad(): void {
    this.layout = chooseTileLayout();
    for (const slot of TILE_SLOTS) {
      const sprite = this.tile(slot)?.getComponent(Sprite);
      if (sprite) sprite.file = this.layout[`${slot}Image`];
    }
    this.showFriendRoom(!ZorvUtil.isApp());
  }

  override addEvent(): void {
    super.addEvent();
    for (const slot of TILE_SLOTS) this.tile(slot)?.on('click', () => UIUtil.showProductView(this.layout[slot]), this);
    this.friendRoom?.on('click', this._onFD, this);
  }

  override removeEvent(): void {
    super.removeEvent();
    for (const slot of TILE_SLOTS) this.tile(slot)?.targetOff(this);
    this.friendRoom?.targetOff(this);
  }

  private get friendRoom(): Node | null {
    return this.node.getChildByName('BtnFD');
  }

  private tile(slot: TileSlot): Node | null {
    return this.node.getChildByName(BUTTONS[slot]);
  }

  /** Without it the small tiles share its place. */
  private showFriendRoom(visible: boolean): void {
    if (this.friendRoom) this.friendRoom.active = visible;
    const row = (['small1', 'small2', 'small3'] as const).flatMap(slot => this.tile(slot) ?? []);
    if (!visible && row.length > 0) UIUtil.reLayoutNodes(row, { x: 0, y: row[0]!.y }, this.node.width / row.length);
  }

  private _onFD(): void {
    openWindow('createroomview.prefab', { depsList: ROOM_WINDOWS.map(name => name + '.prefab') });
  }
}
