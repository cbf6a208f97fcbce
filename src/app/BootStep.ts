import { Component, director, Label, Node } from '../engine';

const NOTICE = 'bootFailTips';

/** A step of the start that is tried until it works: some quick retries, then a notice and slow ones. */
export abstract class BootStep extends Component {
  private _bootFailNode: Node | null = null;

  /** Plans the next attempt after the `count`th failure in a row. */
  protected retry(count: number, quickRetries: number, slowSeconds: number, notice: string, attempt: () => void): void {
    if (count > quickRetries) this.showBootFail(notice);
    this.scheduleOnce(attempt, count > quickRetries ? slowSeconds : 1);
  }

  /** Shows a notice in the middle of the screen; one that is there stays as it is. */
  showBootFail(text: string): void {
    if (this._bootFailNode?.isValid) return;
    const node = new Node(NOTICE);
    const look = {
      string: text,
      fontSize: 26,
      lineHeight: 34,
      horizontalAlign: 'center',
      verticalAlign: 'center',
      outline: { color: '#000000', width: 4 },
    } as const;
    node.addComponent(Label, look);
    director.canvas.addChild(node, 9999);
    this._bootFailNode = node;
  }

  clearBootFail(): void {
    this._bootFailNode?.destroy();
    this._bootFailNode = null;
  }
}
