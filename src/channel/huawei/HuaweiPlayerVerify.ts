import { openWindow } from '../../framework/helpers/openWindow';
import { sdkconst } from '../../framework/sdkconst';
import { UIHelper } from '../../framework/ui/UIHelper';
import { isHuaweiChannel } from '../ChannelUtil';
import { postToHarmony } from '../nativeCall';

/** Longest wait at the gate, in ms: a store that says nothing keeps nobody out. */
const GATE_TIMEOUT = 3000;

/** The store's codes for players who must not play now. */
const BLOCKING_NOTICES = new Map([
  [1002000004, '根据国家新闻出版署规定，游戏需完成实名认证后方可进入。请完成实名认证后重新登录。'],
  [1002000006, '根据国家新闻出版署规定，当前账号为未成年人且今日可游戏时长已用完，请合理安排游戏时间。'],
  [1002000008, '当前账号状态异常，无法进入游戏。如有疑问请联系客服。'],
]);

const TAG = '[HuaweiPlayerVerify]';

/**
 * After each login the store is asked whether the player may play now: whether his real name is known and, for a minor,
 * whether today's time is used up. The way into the hall waits for it.
 */
export class HuaweiPlayerVerify {
  private state_: 'idle' | 'pending' | 'passed' | 'blocked' = 'idle';
  /** Whom the state is about; another player is checked anew. */
  private userId = '';
  private gateCbs_: (() => void)[] = [];
  private roleReportInFlight_ = false;

  startVerifyLocalPlayer(): void {
    const { userId, realname, idcard } = sdkconst.userinfo;
    const isKnown = this.userId === userId && (this.state_ === 'pending' || this.state_ === 'passed');
    if (!isHuaweiChannel() || isKnown) return;
    this.userId = userId;
    this.state_ = 'idle';
    this.roleReportInFlight_ = false;
    if (!userId) return;
    this.state_ = 'pending';
    try {
      postToHarmony('huaweiVerifyLocalPlayer', JSON.stringify({ thirdOpenId: userId, ...(realname && idcard && { isRealName: true }) }));
    } catch {
      this.passThrough_('the store could not be asked');
    }
  }

  /** Calls back once the player may enter the hall; never, when he may not. */
  gateEntry(enter: () => void): void {
    if (this.state_ === 'blocked') return console.log(TAG, 'entry denied');
    if (this.state_ !== 'pending') return enter();
    this.gateCbs_.push(enter);
    if (this.gateCbs_.length === 1) sdkconst.timer.once(GATE_TIMEOUT, this, this.passThrough_, ['no answer in time']);
  }

  /** Whoever was kept out stays so until his next login is checked. */
  onVerifyLocalPlayerResult(_result?: unknown): void {
    if (this.state_ === 'blocked') return;
    this.passThrough_('ok');
    this.reportPlayerRole();
  }

  onVerifyLocalPlayerFailure(stage: string, _message: string, code: number): void {
    const notice = BLOCKING_NOTICES.get(code);
    if (notice) return this.block(notice);
    if (this.state_ === 'blocked') return;
    this.passThrough_(`no reason to block: ${stage} ${code}`);
    this.reportPlayerRole();
  }

  onSavePlayerRoleResult(_result?: unknown): void {
    this.roleReportInFlight_ = false;
  }

  onSavePlayerRoleFailure(stage: string, _message: string, code: number): void {
    console.warn(TAG, 'the role was not saved', stage, code);
    this.roleReportInFlight_ = false;
  }

  static exitApp(): void {
    try {
      postToHarmony('exitGame');
    } catch (error) {
      console.error(TAG, 'the app could not be closed', error);
    }
  }

  private reportPlayerRole(): void {
    const { userId, displayName } = sdkconst.userinfo;
    if (!isHuaweiChannel() || this.roleReportInFlight_ || !userId) return;
    this.roleReportInFlight_ = true;
    try {
      postToHarmony('huaweiSavePlayerRole', JSON.stringify({ roleId: userId, roleName: displayName }));
    } catch {
      this.roleReportInFlight_ = false;
    }
  }

  private passThrough_(reason: string): void {
    console.log(TAG, 'passed:', reason);
    this.state_ = 'passed';
    for (const enter of this.takeWaiting()) {
      try {
        enter();
      } catch (error) {
        console.error(TAG, 'entering failed', error);
      }
    }
  }

  private block(tips: string): void {
    this.state_ = 'blocked';
    this.takeWaiting();
    UIHelper.hideLoading();
    openWindow('tipWindow.prefab', { title: '提示', tips, okBtnCallback: HuaweiPlayerVerify.exitApp });
  }

  private takeWaiting(): (() => void)[] {
    sdkconst.timer.clear(this, this.passThrough_);
    return this.gateCbs_.splice(0);
  }
}

export const huaweiPlayerVerify = new HuaweiPlayerVerify();
