import type { Node } from '../../../engine';
import type { DiscardTileProxy } from '../hands/DiscardTileProxy';

/** Once a hand's result has been shown, rivers and wall make room for it; a finger on the cloth brings them back. */
export class ResultHideProxy {
  private rivers: DiscardTileProxy[] = [];
  private nodes: Node[] = [];
  private isOver = false;

  push(river: DiscardTileProxy): void {
    this.rivers.push(river);
  }

  setNode(...nodes: (Node | null | undefined)[]): void {
    this.nodes = nodes.filter(node => node != null);
  }

  /** A hand begins. */
  begin(): void {
    this.isOver = false;
    for (const river of this.rivers) river.setVisible(true);
  }

  /** The result has been shown. */
  end(): void {
    this.isOver = true;
  }

  canSwitchResult(): boolean {
    return this.isOver;
  }

  show(): void {
    this.setVisible(true);
  }

  hide(): void {
    this.setVisible(false);
  }

  private setVisible(isVisible: boolean): void {
    for (const river of this.rivers) river.setVisible(isVisible);
    for (const node of this.nodes) node.active = isVisible;
  }
}
