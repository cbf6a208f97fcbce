import type { Node } from '../../../engine';
import type { DiscardTileProxy } from '../hands/DiscardTileProxy';

/** Who comes back to a hand that is over sees its result without rivers and wall; a finger on the cloth brings them back. */
export class ResultHideProxy {
  private rivers: DiscardTileProxy[] = [];
  private nodes: Node[] = [];
  private isHidden = false;

  push(river: DiscardTileProxy): void {
    this.rivers.push(river);
  }

  setNode(...nodes: (Node | null | undefined)[]): void {
    this.nodes = nodes.filter(node => node != null);
  }

  /** A hand begins. */
  begin(): void {
    this.isHidden = false;
    for (const river of this.rivers) river.setVisible(true);
  }

  /** The table is shown anew, with its hand over. */
  hide(): void {
    this.isHidden = true;
    this.setVisible(false);
  }

  switchResult(isPressed: boolean): void {
    if (this.isHidden) this.setVisible(isPressed);
  }

  private setVisible(isVisible: boolean): void {
    for (const river of this.rivers) river.setVisible(isVisible);
    for (const node of this.nodes) node.active = isVisible;
  }
}
