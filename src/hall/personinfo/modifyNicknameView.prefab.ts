import { showToast } from '../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { button, dim, input, setUsable, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { LOGIN_ANSWERS } from '../../network/def/answerGroups';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { NICKNAME_LENGTH, nicknameFault } from '../../services/def/Nickname';

/** ms */
const ANSWER_TIMEOUT = 5000;

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [640, 380], title: '修改昵称' }, [
      input('nickname', '请输入您的新昵称', { size: [480, 68], y: 36, maxLength: NICKNAME_LENGTH }),
      text('tips', `1到${NICKNAME_LENGTH}个字`, { y: -26, fontSize: fontSize.body, color: palette.inkSoft }),
      button('cancelBtn', '取消', { kind: 'quiet', x: -130, y: -106 }),
      button('okBtn', '确定', { kind: 'red', x: 130, y: -106 }),
    ]),
  ]);

class ModifyNicknameView extends BaseWindow<typeof tree, void> {
  /** What the server was asked for. */
  private wanted = '';

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.cancelBtn, this._clickToHide);
    this.tap(this.parts.okBtn, this.submit);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.PlayerInfoAck), this.onPlayerInfo);
    this.listen(ApiMsgEnum.ErrorAck, () => this.wait(''));
    // the answer went with the old line, but the name may have changed
    this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), this.onSignedIn);
  }

  override show(): void {
    this.parts.nickname.string = sdkconst.userinfo.nickName;
    this.wait('');
  }

  private submit(): void {
    const nickname = this.parts.nickname.string.trim();
    const { nickName, avatarUrl, figureId } = sdkconst.userinfo;
    if (nickname === nickName) return this._clickToHide();
    const fault = nicknameFault(nickname);
    if (fault) return showToast(fault);
    this.wait(nickname);
    sdkconst.accountSystem.UpdateAccountReq(nickname, avatarUrl || String(figureId || ''));
  }

  private wait(wanted: string): void {
    this.wanted = wanted;
    setUsable(this.parts.okBtn, !wanted);
    sdkconst.timer.clear(this, this.onSilence);
    if (wanted) sdkconst.timer.once(ANSWER_TIMEOUT, this, this.onSilence);
  }

  /** Not every server tells the player anew who he is. */
  private onSilence(): void {
    this.wait('');
    showToast('还没有收到回复，新昵称可能要重新登录后才会显示');
  }

  private onSignedIn(): void {
    this.onPlayerInfo();
    this.wait('');
  }

  private onPlayerInfo(): void {
    if (!this.wanted || sdkconst.userinfo.nickName !== this.wanted) return;
    showToast('昵称修改成功');
    this._clickToHide();
  }
}

export default view('modifyNicknameView', ModifyNicknameView, tree);
