import { director, instantiate, type Node, type Prefab, TextComponent } from '../../engine';
import { sdkconst } from '../sdkconst';
import { BaseScene, BaseView } from './BaseView';
import { LoadingCover } from './LoadingCover';
import { TapGuard } from './meant';
import { UIComponent, UIData } from './UIData';
import { UILayerType, UIStateType, type UIInputParam } from './UIEnum';

declare module '../sdkconst' {
  interface Services {
    uiManager: UIManagerEx;
  }
}

/** Opens and closes views by their prefab's file name; at most one of each is open. */
export class UIManagerEx {
  /** Closing a view keeps its node for the next open where the view allows it. */
  isBackModel = false;
  /** A new scene closes the windows that belong to the one before. */
  isCheckSceneShow = false;

  readonly taps = new TapGuard();
  private readonly views = new Map<string, UIData>();
  private readonly pools = new Map<string, Node[]>();
  private sceneCameAt = -Infinity;

  constructor() {
    director.view.onResize(() => this.fitAll(), this);
    director.on('touch', (place, late) => this.taps.touched(place, late));
  }

  /** Opens a view; a view that is already shown gets the new data instead. */
  showInRootAsync(inputParam: UIInputParam): void {
    const { name } = inputParam;
    const open = this.views.get(name);
    if (open?.node?.isValid) this.reopen(open, inputParam);
    else void this.open(inputParam, open);
  }

  /** Closes a view that is open or still loading; any other name does nothing. */
  hideByName(name: string): void {
    const view = this.views.get(name);
    if (view) this.close(view);
  }

  /** The record of an open or opening view. */
  getUIDataByName(name: string): UIData | null {
    return this.views.get(name) ?? null;
  }

  getNodeByName(name: string): Node | null {
    const node = this.views.get(name)?.node;
    return node?.isValid ? node : null;
  }

  hasInView(name: string): boolean {
    const view = this.views.get(name);
    return !!view && view.state !== 'loading';
  }

  /** Whether a window lies over the scene, other than those named. Toasts and covers that wait for something are none. */
  hasWindow(others: readonly string[] = []): boolean {
    return [...this.views.values()].some(view => {
      const { node } = view;
      if (others.includes(view.getName())) return false;
      const layer = node?.getComponent(BaseView)?.layerIndex ?? UILayerType.Scene;
      return layer > UILayerType.Scene && layer < UILayerType.Cover;
    });
  }

  /** Whether the player has touched the screen since its scene came. */
  get isTouched(): boolean {
    return this.taps.cameAfter(this.sceneCameAt);
  }

  /** Whether any view is still on its way: a scene that is just coming may ask for another one at once. */
  get isOpening(): boolean {
    return [...this.views.values()].some(view => view.state !== 'shown');
  }

  /** The record of a view that is still loading. */
  getWaitAsyncUnitByName(name: string): UIData | null {
    const view = this.views.get(name);
    return view?.state === 'loading' ? view : null;
  }

  /** Closes every open view but the scenes, the toasts, which go by themselves, what is asked only once, and the names to keep. */
  closeOtherWindow(keep: readonly string[] = []): void {
    for (const view of [...this.views.values()]) {
      if (!view.node || keep.includes(view.getName())) continue;
      const component = view.node.getComponent(BaseView);
      const stays = component instanceof BaseScene || component?.layerIndex === UILayerType.Toast || component?.isAskedOnce;
      if (!stays) this.close(view);
    }
  }

  /** Gives up every open that is still loading. */
  closeWaitListView(): void {
    for (const view of [...this.views.values()]) if (view.state === 'loading') this.close(view);
  }

  isBundleInUse(bundle: string): boolean {
    return [...this.views.keys()].some(name => sdkconst.assetManager.getAssetBundleInfo(name)?.name === bundle);
  }

  /** Nodes of closed views by prefab. Whoever needs memory may take nodes out of the lists and destroy them. */
  getNodePoolDic(): Map<string, Node[]> {
    return this.pools;
  }

  /** Builds what a large view consists of, as many pieces a frame as it has time for, as soon as it is clear that the view will be opened. */
  buildPieces(name: string): Promise<void> {
    const pieces = sdkconst.assetManager.getAsset<Prefab>(name)?.pieces ?? [];
    if (pieces.length === 0) return Promise.resolve();
    return new Promise(done => director.whenFree(() => director.inTurn(...pieces.map(piece => () => piece.prepare()), done)));
  }

  private async open(inputParam: UIInputParam, earlier: UIData | undefined): Promise<void> {
    const view = new UIData(inputParam);
    if (earlier) {
      // a second request while the first still loads takes its place and tells both callers
      view.callers.unshift(...earlier.callers);
      this.drop(earlier);
    }
    const name = view.getName();
    this.views.set(name, view);
    if (!inputParam.notUseLoading && !LoadingCover.isCover(name)) LoadingCover.hold(view);
    try {
      await this.loadFiles([name, ...(inputParam.depsList ?? [])]);
      await this.buildPieces(name);
    } catch (error) {
      if (view.state === 'closed') return;
      // the log has the file that failed by now
      this.drop(view);
      this.finish(view, toError(error));
      return;
    }
    director.whenFree(() => this.bringIn(view));
  }

  private bringIn(view: UIData): void {
    const node = view.state === 'closed' ? null : this.build(view);
    if (!node) return;
    const isScene = !!node.getComponent(BaseScene);
    node.isDrawnApart = isScene;
    // pictures sent and texts measured ahead make the first frame a short one
    sdkconst.assetManager.warmUp(view.getName());
    const texts = node.getComponentsInChildren<TextComponent>(TextComponent).map(text => () => void text.getPicture());
    const appear = () => {
      this.makeRoom(view, node);
      // the scene before has left after its last picture, and the new one comes ahead of the next
      if (isScene) director.nextFrame(() => this.show(view, node));
      else this.show(view, node);
    };
    director.whenFree(() => director.inTurn(...texts, appear));
  }

  private async loadFiles(files: string[]): Promise<void> {
    const load = (file: string) =>
      new Promise<void>((resolve, reject) => {
        sdkconst.assetManager.load(file, null, null, error => (error ? reject(error) : resolve()));
      });
    await Promise.all(files.map(load));
  }

  /** Closes what doesn't stay beside a view. */
  private makeRoom(view: UIData, node: Node): void {
    if (view.state === 'closed') return;
    const component = node.getComponent(BaseView);
    const isLate = view.isLeftBehind && !(component instanceof BaseScene) && !component?.keepOnSceneChange;
    if (isLate) return this.close(view);
    view.node = node;
    view.state = 'activating';
    if (component?.isCloseOtherView) this.closeOtherWindow([view.getName()]);
    if (component instanceof BaseScene) this.changeScene(view, component);
  }

  private show(view: UIData, node: Node): void {
    if (view.state === 'closed') return node.destroy();
    const name = view.getName();
    this.attach(node, layerOf(node));
    this.noteChange(node);
    LoadingCover.release(view);
    view.state = 'shown';
    if (view.closeRequested || !node.isValid) this.close(view);
    else this.tell(UIStateType.Open, name);
    this.finish(view, null);
  }

  /** The view's node with its data, not yet on the screen; null when its own code fails. */
  private build(view: UIData): Node | null {
    const name = view.getName();
    try {
      const node = this.takeNode(name);
      (node.getComponent(UIComponent) ?? node.addComponent(UIComponent)).uiData = view;
      const component = node.getComponent(BaseView);
      if (component) component.uiData = view;
      component?.setData(view.inputParam.data);
      return node;
    } catch (error) {
      console.error(`[UIManager] ${name} can't be built:`, error);
      this.drop(view);
      this.finish(view, toError(error));
      return null;
    }
  }

  private reopen(view: UIData, inputParam: UIInputParam): void {
    view.inputParam = inputParam;
    view.callers.push(inputParam.finishCb);
    const node = view.node!;
    this.noteChange(node);
    const component = node.getComponent(BaseView);
    if (!(component instanceof BaseScene)) node.setSiblingIndex(node.parent!.children.length - 1);
    component?.setData(inputParam.data);
    component?._updateUIData();
    this.finish(view, null);
  }

  /** The new scene is the current one before the old one closes, so that the old one can see what follows it. */
  private changeScene(view: UIData, scene: BaseScene): void {
    const { sceneManager } = sdkconst;
    const comesFromTable = sceneManager.getCurSceneData()?.isGameScene && !scene.isGameScene();
    this.sceneCameAt = Date.now();
    sceneManager.setCurScene(view.getName(), scene.isGameScene());
    const views = [...this.views.values()];
    // a window that is still loading is not to open over another scene; a table asks for windows until it is gone
    const leftBehind = comesFromTable ? views : views.slice(0, views.indexOf(view));
    for (const earlier of leftBehind) earlier.isLeftBehind = true;
    for (const other of views) {
      if (other === view || !other.node) continue;
      const component = other.node.getComponent(BaseView);
      const leaves = component instanceof BaseScene || (this.isCheckSceneShow && !component?.keepOnSceneChange);
      if (leaves) this.close(other);
      if (component instanceof BaseScene) sdkconst.assetManager.releasePicturesOf(other.getName());
    }
  }

  private close(view: UIData): void {
    if (view.state === 'activating') {
      view.closeRequested = true;
      return;
    }
    const { node, state } = view;
    const name = view.getName();
    // what has faded away has told so when it began to
    if (node && node.opacity >= 1) this.noteChange(node);
    this.drop(view);
    if (state === 'loading') {
      this.finish(view, new Error(`${name} was closed while it was loading`));
      return;
    }
    if (node?.isValid) {
      const keep = this.isBackModel && (node.getComponent(BaseView)?.usePool ?? true);
      if (keep) {
        node.removeFromParent();
        // somebody may have put it out of sight
        node.active = true;
        this.poolOf(name).push(node);
      } else node.destroy();
    }
    this.tell(UIStateType.Close, name);
  }

  /** A listener that fails stops no view or scene half-way. */
  private tell(event: string, prefabName: string): void {
    try {
      sdkconst.msgCenter.notify(event, { prefabName });
    } catch (error) {
      console.error(`[UIManager] a listener of ${event} failed for ${prefabName}:`, error);
    }
  }

  /** What takes no taps, such as a toast, changes nothing about what they hit. */
  private noteChange(node: Node | null): void {
    if (node && takesTaps(node)) this.taps.screen.renew();
  }

  private drop(view: UIData): void {
    view.state = 'closed';
    view.node = null;
    if (this.views.get(view.getName()) === view) this.views.delete(view.getName());
    LoadingCover.release(view);
  }

  private finish(view: UIData, error: Error | null): void {
    for (const finishCb of view.callers.splice(0)) finishCb?.(error);
  }

  private poolOf(name: string): Node[] {
    let pool = this.pools.get(name);
    if (!pool) this.pools.set(name, (pool = []));
    return pool;
  }

  private takeNode(name: string): Node {
    for (let node = this.pools.get(name)?.pop(); node; node = this.pools.get(name)?.pop()) if (node.isValid) return node;
    return instantiate(sdkconst.assetManager.getAsset<Prefab>(name)!);
  }

  /** Puts a view on its layer. Views made for the whole screen grow with it. */
  private attach(node: Node, layer: number): void {
    this.fit(node);
    director.canvas.addChild(node, layer);
  }

  private fitAll(): void {
    for (const { node } of this.views.values()) if (node?.isValid) this.fit(node);
  }

  private fit(node: Node): void {
    const { designWidth, designHeight, visibleWidth, visibleHeight } = director.view;
    if (node.width >= designWidth && node.height >= designHeight) node.setContentSize(visibleWidth, visibleHeight);
  }
}

const layerOf = (node: Node | null): number => node?.getComponent(BaseView)?.layerIndex ?? UILayerType.Window;

/** Who only hears where a finger comes down lets the tap go on to what it was meant for. */
const takesTaps = (node: Node): boolean =>
  ['touch-end', 'click'].some(type => node.hasListener(type)) || node.children.some(child => child.active && takesTaps(child));

const toError = (error: unknown): Error => (error instanceof Error ? error : new Error(String(error)));
