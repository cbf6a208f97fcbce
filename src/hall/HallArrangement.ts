import { Component, director, type Node } from '../engine';
import { host as device } from '../host';

/** Room that the bars above and the lower edge take. */
const TOP = 120;
const BOTTOM = 18;
const RIGHT = 20;
/** The games take at most this share of the width; the host has the rest. */
const LARGEST_SHARE = 0.65;
/** Size that the host is drawn for, and where he stands as a share of the height. */
const HOST_WIDTH = 465;
const GROUND = 0.115;
/** What the player's bar takes from the left, and the room beside the activities. */
const PLAYER_BAR = 708;
const BAR_MARGIN = 14;

/** Gives the games, the host and the activities their places on screens of any shape. Sits on the area that no notch covers. */
export class HallArrangement extends Component {
  /** The games. */
  column!: Node;
  host?: Node;
  activities?: Node;

  override onEnable(): void {
    this.node.on('size-changed', this.arrange, this);
    this.activities?.on('size-changed', this.arrangeActivities, this);
    this.arrange();
  }

  override onDisable(): void {
    this.node.off('size-changed', this.arrange, this);
    this.activities?.off('size-changed', this.arrangeActivities, this);
  }

  private arrange(): void {
    this.arrangeActivities();
    const { width, height } = this.node;
    const { column, host } = this;
    const room = height - TOP - BOTTOM;
    column.scale = Math.min(room / column.height, (width * LARGEST_SHARE) / column.width);
    column.x = width / 2 - RIGHT - (column.width * column.scale) / 2;
    column.y = -height / 2 + BOTTOM + room / 2;
    if (!host) return;
    const free = width - RIGHT - column.width * column.scale;
    host.scale = Math.min(free / HOST_WIDTH, height / 720) * 0.98;
    host.setPosition(-width / 2 + free / 2 - 6 * host.scale, -height / 2 + height * GROUND);
  }

  /** Between the player's bar and the right edge, or the button that a mini-game's platform draws there. */
  private arrangeActivities(): void {
    const { node, activities } = this;
    if (!activities) return;
    const menu = device.miniGame?.getMenuButtonBoundingClientRect?.();
    const menuLeft = menu?.width ? node.convertToNodeSpaceAR(director.view.frameToWorld(menu.left, menu.top)).x : Infinity;
    const right = Math.min(node.width / 2, menuLeft) - BAR_MARGIN;
    activities.x = right;
    activities.scale = Math.min(1, (right - BAR_MARGIN - PLAYER_BAR + node.width / 2) / activities.width);
  }
}
