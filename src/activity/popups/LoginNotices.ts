import { checkTodayCanOpen } from '../../framework/helpers/dailyGate';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { LocalStorageUtil } from '../../framework/utils/LocalStorageUtil';
import type { Answers } from '../../network/def/answers';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { openPopup } from './openPopup';
import { waitFor } from '../../framework/event/waitFor';

type Answer = Answers['cproto.LoginNoticeAck'];

const WINDOW = 'noticeView.prefab';
const REQUESTED = 'login_notice_req_date';

/** What the house has to say, once a day. */
export class LoginNotices {
  /** Asked for or on the screen. */
  isBusy = false;
  /** Changes whenever a run ends, so that what comes late belongs to nobody. */
  private run = 0;
  private stopWaiting = () => {};

  constructor(private readonly mayShow: () => boolean) {}

  /** `done` runs when the last notice has closed, unless the player has gone elsewhere meanwhile. */
  show(done: () => void): void {
    if (!sdkconst.userinfo.userId || !checkTodayCanOpen(LocalStorageUtil.keyOf(REQUESTED))) return done();
    this.isBusy = true;
    this.stopWaiting = waitFor<Answer>(
      convertMsg2ViewMsg(ApiMsgEnum.LoginNoticeAck),
      () => true,
      answer => {
        if (!answer) console.warn('登录通知请求超时，继续活动弹窗');
        const notices = (answer?.notices ?? []).filter(({ text, image }) => text || image);
        this.showNext(notices, this.run, done);
      },
    );
    sdkconst.accountSystem.LoginNoticeReq();
  }

  /** What was asked for isn't asked for again that day. */
  cancel(): void {
    this.run++;
    this.isBusy = false;
    this.stopWaiting();
  }

  /** Clears the screen for something else. */
  close(): void {
    this.cancel();
    sdkconst.uiManager.hideByName(WINDOW);
  }

  private showNext([next, ...others]: Answer['notices'], run: number, done: () => void): void {
    if (run !== this.run) return;
    if (next && this.mayShow()) {
      const { text, image } = next;
      openPopup(WINDOW, { text: text ?? '', image: image ?? '' }, () => this.showNext(others, run, done));
      return;
    }
    this.cancel();
    if (this.mayShow()) done();
  }
}
