import { Component } from '../core/Component';
import { TOUCH_EVENTS } from '../core/Node';
import type { TouchEvent } from '../core/touch';

/** Keeps every touch on the node from what lies beneath and above it in the tree. */
export class BlockInput extends Component {
  override onEnable(): void {
    for (const type of TOUCH_EVENTS) this.node.on(type, this.swallow, this);
  }
  override onDisable(): void {
    for (const type of TOUCH_EVENTS) this.node.off(type, this.swallow, this);
  }
  private swallow(event: TouchEvent): void {
    event.stopPropagation();
  }
}
