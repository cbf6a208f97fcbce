import { LoginEvent, mustAgree } from '../../channel/agreement';
import { closeWindows, openWindow } from '../../framework/helpers/openWindow';
import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseScene } from '../../framework/ui/BaseView';
import { repair } from '../../framework/utils/repair';
import { host } from '../../host';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { dropTable } from '../../services/match/giveUpTable';
import { tileImages } from '../GameNodeData';
import type { statusTree } from './loginStatus';

/** The login scene up to the hall; each channel adds its way to sign in. */
export abstract class LoginBaseComp extends BaseScene<typeof statusTree, void> {
  /** The way into the hall has begun. */
  loginFinished = false;

  /** Signs in as soon as the channel can. */
  protected abstract startLogin(): void;

  override onEnable(): void {
    super.onEnable();
    this.loginFinished = false;
    // nobody goes to a match who isn't signed in, and after a sign-in the server calls again
    closeWindows('switchMatchView');
    if (!sdkconst.sdkMgr.channel.getLogin()?.hasPlayer) dropTable();
    this._showInfo('');
    this._loadPack();
    if (mustAgree()) openWindow('agreementNotice1View.prefab');
    else this.startLogin();
  }

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.btn_repair, this.repair);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.PlayerInfoAck), this.PlayerInfoAck);
    this.listen(LoginEvent.AgreeAll, this.startLogin);
  }

  _showInfo(text: string): void {
    this.parts.lb_info.string = text;
  }

  /** A share from 0 to 1. */
  _onProgress(share: number): void {
    this.parts.progress_loading.progress = share;
    this.parts.lb_progress.string = `${Math.round(share * 100)}%`;
  }

  /** Brings the hall's files while the player still types. */
  _loadPack(info?: string): void {
    if (info) this._showInfo(info);
    this.showProgress(true);
    this._onProgress(0);
    const hall = 'hallScene.prefab';
    const onProgress = (done: number, total: number) => this._onProgress(total > 0 ? done / total : 1);
    sdkconst.assetManager.load(hall, 'prefab', onProgress, error => {
      if (!error) sdkconst.assetManager.warmUp(hall);
      if (this.isValid) this._openUI();
    });
  }

  /** The hall's files are there, or will have to be asked for again. */
  _openUI(): void {
    this.showProgress(false);
  }

  /** Enters the hall; runs on the server's player data as well. */
  PlayerInfoAck(): void {
    if (this.loginFinished || mustAgree()) return;
    this.loginFinished = true;
    this._showInfo('正在进入大厅...');
    // by now it is known which game's tile is the large one
    openWindow('hallScene.prefab', undefined, { depsList: tileImages(), finishCb: error => error && this.onHallFailed() });
  }

  protected onHallFailed(): void {
    if (!this.isValid) return;
    this.loginFinished = false;
    this._showInfo('大厅加载失败，请检查网络后重试');
  }

  private showProgress(visible: boolean): void {
    const { progress_loading, lb_progress } = this.parts;
    for (const { node } of [progress_loading, lb_progress]) node.active = visible;
  }

  /** The device has forgotten what it knew of the player. */
  protected onRepaired(): void {
    showToast('修复完成');
  }

  private repair(): void {
    // that platform asks by itself, and closes the game afterwards
    if (host.miniGame) return void repair();
    const okBtnCallback = () => void repair().then(() => this.onRepaired());
    openWindow('tipWindow.prefab', {
      tips: '修复会清除本机缓存和登录状态，\n您的账号和金币不受影响。',
      okBtnCallback,
      closeBtnCallback: () => {},
    });
  }
}
