import { Component, type Node } from '../engine';
import { bindPath, useBind } from '../framework/ui/CustomDecorators';

/** Room that the bars above and the lower edge take. */
const TOP = 108;
const BOTTOM = 18;
const RIGHT = 20;
/** The games take at most this share of the width; the host has the rest. */
const LARGEST_SHARE = 0.65;
/** Size that the host is drawn for, and where he stands as a share of the height. */
const HOST_WIDTH = 465;
const GROUND = 0.115;

/** Gives the games and the host their places on screens of any shape. Sits on the area that no notch covers. */
@useBind
export class HallArrangement extends Component {
  @bindPath('column') private readonly column!: Node;
  @bindPath('host') private readonly host: Node | undefined;

  override onEnable(): void {
    this.node.on('size-changed', this.arrange, this);
    this.arrange();
  }

  override onDisable(): void {
    this.node.off('size-changed', this.arrange, this);
  }

  private arrange(): void {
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
}
