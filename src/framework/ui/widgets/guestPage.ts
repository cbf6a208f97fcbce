import { comp, Component, instantiate, type Node, node, part, type Prefab, seal, type Tree } from '../../../engine';
import { sdkconst } from '../../sdkconst';
import { BaseWindow } from '../BaseView';
import { screenChanged } from '../meant';
import { PAGE } from '../pageScreen';

/** Room for windows that are looked at as pages of another one. */
export class GuestPage extends Component {
  private file = '';

  /** Shows a window in place of the one before; '' sends that one away. */
  invite(file: string): void {
    if (file === this.file) return;
    this.file = file;
    this.node.destroyAllChildren();
    if (!file) return;
    sdkconst.assetManager.load<Prefab>(file, null, null, (error, prefab) => {
      if (error || !prefab) console.error('[GuestPage] 加载活动 prefab 失败', file, error);
      else if (this.file === file && this.isValid) {
        this.node.addChild(asPage(instantiate(prefab)));
        // it may take the place of another page by itself
        screenChanged();
      }
    });
  }
}

/** A window without what makes it one: its cover, its way out and its coming. */
function asPage(window: Node): Node {
  const life = window.getComponent(BaseWindow);
  if (life) life._showTween = false;
  const sheet = window.getChildByName('sheet') ?? window.getChildByName('layout');
  for (const part of [window.getChildByName('mask'), sheet?.getChildByName('closeBtn')]) if (part) part.active = false;
  if (sheet) window.scale = Math.min(1, PAGE[0] / sheet.width, PAGE[1] / sheet.height);
  return window;
}

export const guestPage = <const N extends string>(name: N): Tree<N, GuestPage, never> =>
  seal(part(GuestPage, node(name, { size: PAGE, comps: [comp(GuestPage)] })));
