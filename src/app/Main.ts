import { director } from '../engine';
import { installSpriteLoading } from '../framework/asset/spriteLoading';
import { gameUpdate, sdkconst } from '../framework/sdkconst';
import { ZORV_COMMON_UI } from '../framework/ui/UIEnum';
import { host } from '../host';
import { BootStep } from './BootStep';
import { init } from './init';
import { loadTitleFont } from './titleFont';

const NOTICE = '登录场景加载失败，正在重试…\n若长时间无响应，请检查网络后重启游戏';

/** Windows that must be there before the network can fail. */
const COMMON_WINDOWS = [
  ZORV_COMMON_UI.UI_ConnetWait,
  ZORV_COMMON_UI.UI_Loading,
  ZORV_COMMON_UI.UI_Tips,
  ZORV_COMMON_UI.UI_ToastView,
  ZORV_COMMON_UI.UI_ConnectFail,
  ZORV_COMMON_UI.UI_BlockEvent,
];

/** Builds the services, opens the login scene and gives every frame to the framework. Lives as long as the program. */
export class Main extends BootStep {
  static LOGIN_SCENE_FAST_RETRY = 5;
  /** Seconds. */
  static LOGIN_SCENE_SLOW_RETRY = 5;
  private _loginSceneRetry = 0;

  override onLoad(): void {
    if (host.native || host.miniGame) this.openStores();
    else this.begin();
  }

  /** Brings the stores' logins, which a browser can do without, and their payments. */
  private openStores(count = 1): void {
    Promise.all([import('./openPayments'), import('../channel/storeChannels')]).then(
      ([{ openPayments }]) => {
        openPayments();
        this.begin();
      },
      error => {
        console.error(`[Main] the stores' code did not come, attempt ${count}`, error);
        this.retry(count, Main.LOGIN_SCENE_FAST_RETRY, Main.LOGIN_SCENE_SLOW_RETRY, NOTICE, () => this.openStores(count + 1));
      },
    );
  }

  /** In a browser nobody pays before he is in the hall; their code comes with that of the hall. */
  private openPayments(): void {
    const retry = () => this.scheduleOnce(() => this.openPayments(), Main.LOGIN_SCENE_SLOW_RETRY);
    import('./openPayments').then(({ openPayments }) => openPayments(), retry);
  }

  private begin(): void {
    this.clearBootFail();
    try {
      installSpriteLoading();
      init();
    } catch (error) {
      console.error('[Main] sdk init 失败', error);
      this.showBootFail('初始化失败，请重启游戏\n' + (error instanceof Error ? error.message : String(error)));
      return;
    }
    sdkconst.uiManager.isBackModel = true;
    sdkconst.uiManager.isCheckSceneShow = true;
    console.warn('main on load');
    const { view, state } = host.launchOptions().query;
    if (import.meta.env.DEV && view) {
      this.clearFirstScene();
      loadTitleFont('title.ttf');
      void Promise.all([import('./openPayments'), import('./preview')]).then(([{ openPayments }, { preview }]) => {
        openPayments();
        preview(view, state);
      });
      return;
    }
    // an app may have signed him in before the first scene is there; a table that opens then would compete with the hall
    sdkconst.networkMgr.holdQueueUntilNextScene();
    sdkconst.networkMgr.connect();
    this.enterLogin();
  }

  /** What timers and messages change is drawn by the next frame: a slow device can't do both in one. */
  override update(): void {
    director.afterDraw(gameUpdate);
  }

  enterLogin(): void {
    sdkconst.uiSystem.openUI(ZORV_COMMON_UI.UI_LoginScene, {
      depsList: COMMON_WINDOWS.map(id => sdkconst.uiSystem.getCommonUIName(id)),
      finishCb: error => this.onFinishCb(error),
    });
  }

  onFinishCb(error: Error | null): void {
    if (!error) {
      this._loginSceneRetry = 0;
      this.clearBootFail();
      this.clearFirstScene();
      loadTitleFont('title.ttf');
      if (!sdkconst.paySystem) this.openPayments();
      return;
    }
    const count = ++this._loginSceneRetry;
    console.error(`[Main] openUI(LoginScene) 失败, 第${count}次`, error);
    this.retry(count, Main.LOGIN_SCENE_FAST_RETRY, Main.LOGIN_SCENE_SLOW_RETRY, NOTICE, () => this.enterLogin());
  }

  private clearFirstScene(): void {
    director.canvas.getChildByName('mainScene')?.destroy();
  }
}
