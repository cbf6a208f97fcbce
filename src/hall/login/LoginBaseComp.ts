import { Button, EditBox, Label, ProgressBar, type Node } from '../../engine';
import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseScene } from '../../framework/ui/BaseView';
import { bindPath, useBind } from '../../framework/ui/CustomDecorators';
import { ZORV_COMMON_UI } from '../../framework/ui/UIEnum';
import { repair } from '../../framework/utils/repair';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';

/** The login scene up to the hall; each channel adds its way to sign in. */
@useBind
export abstract class LoginBaseComp extends BaseScene {
  @bindPath(EditBox, 'layout/accountEditBox') protected accountEditBox_!: EditBox;
  @bindPath(EditBox, 'layout/passwordEditBox') protected passwordEditBox_!: EditBox;
  @bindPath(Button, 'layout/btnLogin') protected btnLogin_!: Button;
  @bindPath(Button, 'layout/btnRegister') protected btnRegister_!: Button;
  @bindPath(ProgressBar, 'progress_loading') protected progressLoading_!: ProgressBar;
  @bindPath(Label, 'lb_progress') protected lbProgress_!: Label;
  @bindPath(Label, 'lb_info') protected lbInfo_!: Label;
  /** The way into the hall has begun. */
  loginFinished = false;

  /** Signs in as soon as the channel can. */
  protected abstract startLogin(): void;
  /** The login button. */
  protected abstract _onPressLogin(): void;

  override onLoad(): void {
    this.btnLogin_.node.on('click', this._onPressLogin, this);
    this.node.getChildByPath('frame/btn_repair')?.on('click', this.repair, this);
  }

  override onEnable(): void {
    super.onEnable();
    this.loginFinished = false;
    this._showInfo('');
    this._loadPack();
    this.startLogin();
  }

  override addEvent(): void {
    super.addEvent();
    sdkconst.msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.PlayerInfoAck), this, this.PlayerInfoAck);
  }

  _showInfo(text: string): void {
    this.lbInfo_.string = text;
  }

  /** A share from 0 to 1. */
  _onProgress(share: number): void {
    this.progressLoading_.progress = share;
    this.lbProgress_.string = `${Math.round(share * 100)}%`;
  }

  /** Brings the hall's files while the player still types. */
  _loadPack(info?: string): void {
    if (info) this._showInfo(info);
    this.showProgress(true);
    this._onProgress(0);
    const hall = sdkconst.uiSystem.getCommonUIName(ZORV_COMMON_UI.UI_HallScene);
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
    if (this.loginFinished) return;
    this.loginFinished = true;
    this._showInfo('正在进入大厅...');
    sdkconst.uiSystem.openUI(ZORV_COMMON_UI.UI_HallScene, { finishCb: error => error && this.onHallFailed() });
  }

  protected onHallFailed(): void {
    if (!this.isValid) return;
    this.loginFinished = false;
    this._showInfo('大厅加载失败，请检查网络后重试');
  }

  private showProgress(visible: boolean): void {
    const nodes: Node[] = [this.progressLoading_.node, this.lbProgress_.node];
    for (const node of nodes) node.active = visible;
  }

  private repair(): void {
    const okBtnCallback = () => void repair().then(() => showToast('修复完成'));
    sdkconst.uiSystem.openUI(ZORV_COMMON_UI.UI_Tips, {
      data: { tips: '修复会清除本机缓存和登录状态，\n您的账号和金币不受影响。', okBtnCallback, closeBtnCallback: () => {} },
    });
  }
}
