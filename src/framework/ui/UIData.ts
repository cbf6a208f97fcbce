import { Component, type Node } from '../../engine';
import type { UIInputParam } from './UIEnum';

/** The record of one open view, from the request to open it until it is closed. */
export class UIData {
  /** Null while the view's files are loading. */
  node: Node | null = null;
  /** 'activating' while the view's own `onLoad` and `onEnable` run. */
  state: 'loading' | 'activating' | 'shown' | 'closed' = 'loading';
  /** A close asked for by the view's own activation waits for its end. */
  closeRequested = false;
  /** The scene that the view was meant for has gone. */
  isLeftBehind = false;

  /** Who waits for the end of the open. */
  readonly callers: UIInputParam['finishCb'][];

  constructor(public inputParam: UIInputParam) {
    this.callers = [inputParam.finishCb];
  }

  getName(): string {
    return this.inputParam.name;
  }
}

/** Sits on the root node of every managed view and tells which prefab the node belongs to, in the pool too. */
export class UIComponent extends Component {
  uiData!: UIData;
}
