import { checkTodayCanOpen } from '../../framework/helpers/dailyGate';
import { HALL_PAGES } from '../../framework/helpers/isInHall';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { QuietMoment } from '../../framework/ui/QuietMoment';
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
  /** Asked for, on the screen, or waiting for its turn. */
  isBusy = false;
  /** Whoever goes to a table before he has seen them finds them in the next hall. */
  private unread: Answer['notices'] = [];
  /** Whose they are. */
  private reader = '';
  /** Changes whenever a run ends, so that a window that closes later leads to no other. */
  private run = 0;
  private stopWaiting = () => {};
  private readonly moment = new QuietMoment(HALL_PAGES);

  constructor(private readonly mayShow: () => boolean) {}

  /** `done` runs when the last notice has closed, unless the player has gone elsewhere meanwhile. */
  show(done: () => void): void {
    const { userId } = sdkconst.userinfo;
    if (!userId) return done();
    if (userId !== this.reader) {
      this.stopWaiting();
      this.unread = [];
    }
    this.reader = userId;
    this.isBusy = true;
    if (!checkTodayCanOpen(LocalStorageUtil.keyOf(REQUESTED))) return this.showNext(done);
    const { run } = this;
    this.stopWaiting = waitFor<Answer>(
      convertMsg2ViewMsg(ApiMsgEnum.LoginNoticeAck),
      () => true,
      answer => {
        if (!answer) console.warn('登录通知请求超时，继续活动弹窗');
        this.unread = (answer?.notices ?? []).filter(({ text, image }) => text || image);
        // a table has called him away meanwhile
        if (run === this.run) this.showNext(done);
      },
    );
    sdkconst.accountSystem.LoginNoticeReq();
  }

  /** What was asked for isn't asked for again that day: its answer is kept for the next hall. */
  cancel(): void {
    this.run++;
    this.isBusy = false;
    this.moment.stop();
  }

  /** Clears the screen for something else. */
  close(): void {
    this.cancel();
    sdkconst.uiManager.hideByName(WINDOW);
  }

  private showNext(done: () => void): void {
    if (this.unread.length > 0 && this.mayShow()) this.moment.wait(() => this.open(done));
    else this.end(done);
  }

  private end(done: () => void): void {
    this.cancel();
    if (this.mayShow()) done();
  }

  private open(done: () => void): void {
    const { run } = this;
    const { text, image } = this.unread[0]!;
    openPopup(WINDOW, { text: text ?? '', image: image ?? '' }, end => {
      if (end === 'closed') this.unread.shift();
      if (run !== this.run) return;
      // a table or a lost line may have ended its loading: the next hall tries again
      if (end === 'failed') this.end(done);
      else this.showNext(done);
    });
  }
}
