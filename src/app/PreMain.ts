import { assets, director, instantiate, type Prefab } from '../engine';
import { repair } from '../framework/utils/repair';
import { BootStep } from './BootStep';

const NOTICE = '资源加载失败，正在重试…\n若长时间无响应，请检查网络后重启游戏';

/** On the first screen: brings the program's code, then the main component takes over. */
export class PreMain extends BootStep {
  static SCRIPT_BUNDLE_FAST_RETRY = 5;
  /** Seconds. */
  static SCRIPT_BUNDLE_SLOW_RETRY = 5;
  private _scriptBundleRetry = 0;

  override onLoad(): void {
    this.node.findChild('btn_repair')?.on('click', this.onRepair, this);
    console.warn('PreMain _onLoadScript');
    this._onLoadScript();
  }

  _onLoadScript(): void {
    assets.loadBundle('script', (error, bundle) => {
      if (error || !bundle) this.onFail('loadBundle', 'script', error);
      else this.loadMainNode();
    });
  }

  loadMainNode(): void {
    assets.load('main.prefab', 'prefab', null, (error, prefab: Prefab | null) => {
      if (error || !prefab) return this.onFail('bundle.load', 'main', error);
      this.clearBootFail();
      director.canvas.addChild(instantiate(prefab));
    });
  }

  onRepair(): void {
    void repair();
  }

  private onFail(step: string, name: string, error: Error | null): void {
    if (!this.isValid) return;
    const count = ++this._scriptBundleRetry;
    console.error(`[PreMain] ${step}('${name}') 失败, 第${count}次`, error);
    this.retry(count, PreMain.SCRIPT_BUNDLE_FAST_RETRY, PreMain.SCRIPT_BUNDLE_SLOW_RETRY, NOTICE, () => this._onLoadScript());
  }
}
