import { ScrollView } from '../../engine';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { getMatchStartPointPrompt, getTimeString } from '../../framework/timer/timeTexts';
import { BaseWindow } from '../../framework/ui/BaseView';
import { setCaption } from '../../framework/ui/kit';
import { TurningButton } from '../../framework/ui/meant';
import type { ItemCount } from '../../framework/ui/widgets/itemCell';
import type { Answers } from '../../network/def/answers';
import { LOGIN_ANSWERS } from '../../network/def/answerGroups';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EnumItem, getItemDisplayName } from '../../services/def/ItemDef';
import { OwnMatches } from '../../services/match/OwnMatches';
import { SignDataManager } from '../../services/match/SignDataManager';
import type { TourneyEntry } from '../../services/match/TourneyManager';
import type { tree } from './signupView.prefab';

export interface SignupViewOpenData {
  match_data: TourneyEntry;
}

type Meta = Answers['cproto.MatchMetaAck'];
type Bonus = Answers['cproto.MatchBonusAck'];
type BonusRow = Bonus['bonus'][number];

const BEGINS_SOON = '即将开赛';
/** The server's next start is asked for this long after the last one, in ms. */
const AFTER_START = 1000;

/** One match with its rules, prizes and start. The player signs up here, or out again. */
export class SignupView extends BaseWindow<typeof tree, SignupViewOpenData> {
  private isSignedUp = false;
  /** The match has begun, and the player is in it. */
  private isIn = false;
  /** The prizes were asked for and haven't come. */
  private isMissingBonus = false;
  /** Signs up, and out again. */
  private button = new TurningButton();
  /** Next start in seconds of the server's clock, 0 when unknown or when the match begins once it is full. */
  private nextStart = 0;
  /** The start that the player has signed up for. */
  private ownStart = 0;
  /** Players that a match without a time waits for. */
  private startPlayers = 0;
  private ruleText = '';
  private rewardText = '';

  override addEvent(): void {
    super.addEvent();
    const { tabs, btn_signup, btn_signout, lbl_match_time } = this.parts;
    this.onPart(tabs, 'choose', this.showContent);
    this.spend(btn_signup, () => this.request('SignupReq'));
    this.spend(btn_signout, () => this.request('SignoutReq'));
    this.onPart(lbl_match_time, 'ended', this.onStartPassed);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.MatchMetaAck), this.onMatchMetaAck);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.MatchBonusAck), this.onMatchBonusAck);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.MySignupAck), this.showSignUp);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.SignupAck), () => this.onAnswered(true, this.nextStart));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.SignoutAck), () => this.onAnswered(false));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ErrorAck), this.onRefused);
    // what was asked over a lost line has no answer
    this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), this.ask);
  }

  override show({ match_data }: SignupViewOpenData): void {
    this.parts.title.string = match_data.name;
    this.nextStart = this.startPlayers = 0;
    this.ruleText = '';
    this.showBonus({ bonus_type: '', bonus: [] });
    this.showSignUp();
    this.ask();
  }

  private ask(): void {
    const { id } = this._data.match_data;
    this.button = new TurningButton();
    sdkconst.matchSystem.MatchMetaReq(id);
    this.isMissingBonus = true;
    sdkconst.matchSystem.MatchBonusReq(id);
    sdkconst.matchSystem.MySignupReq();
  }

  /** The answer names no match: a late one may be about another that he has looked at before. */
  private onAnswered(isSignedUp: boolean, start?: number): void {
    if (!this.button.isAsking) return;
    this.button.turn();
    this.setSignedUp(isSignedUp, start);
  }

  private request(name: 'SignupReq' | 'SignoutReq'): void {
    if (!this.button.isMeant()) return;
    const { match_type, id, serverid } = this._data.match_data;
    sdkconst.gameSystem[name](match_type, id, serverid);
  }

  /** He may have been shown an old state. */
  private onRefused(): void {
    if (!this.button.isAsking) return;
    this.button = new TurningButton();
    sdkconst.matchSystem.MySignupReq();
  }

  private isOwn(matchid: number): boolean {
    return matchid === this._data.match_data.id;
  }

  // --- rules and start

  private onMatchMetaAck({ matchid, format_desc, next_start_ts, start_mode, start_players }: Meta): void {
    if (!this.isOwn(matchid)) return;
    this.startPlayers = start_mode === 'full' ? start_players : 0;
    this.ruleText = this.startPlayers > 0 ? `${format_desc}\n需要${start_players}人满开赛` : format_desc;
    this.showContent();
    if (this.isSignedUp) this.ownStart ||= next_start_ts;
    // one that has passed and is told once more would be asked about every second
    if (next_start_ts > 0 && next_start_ts === this.nextStart) return;
    this.nextStart = next_start_ts;
    this.showStart();
  }

  /** As far as the server has told. */
  private showSignUp(): void {
    const { id } = this._data.match_data;
    const own = OwnMatches.instance;
    this.isIn = own.isIn(id);
    this.setSignedUp(own.isWaitingFor(id), own.startOf(id));
  }

  private setSignedUp(isSignedUp: boolean, start = 0): void {
    this.isSignedUp = isSignedUp;
    this.ownStart = start;
    const { btn_signup, lbl_cond } = this.parts;
    btn_signup.node.active = !isSignedUp;
    setCaption(btn_signup, this.isIn ? '回到比赛' : '报名参赛');
    lbl_cond.string = this.isIn ? '您正在参赛，回去不用再报名' : SignDataManager.instance.getMatchCond(this._data.match_data.id)[0];
    this.parts.btn_signout.node.active = isSignedUp;
    this.showStart();
  }

  /** Who has signed up sees the time run; the others read when it begins. */
  private showStart(): void {
    const { isSignedUp, nextStart, startPlayers } = this;
    const { lbl_match_time } = this.parts;
    if (this.isIn) return lbl_match_time.say('比赛正在进行');
    const start = (isSignedUp && this.ownStart) || nextStart;
    if (start > 0) {
      lbl_match_time.format = isSignedUp
        ? seconds => (seconds > 0 ? `开赛倒计时：${getMatchStartPointPrompt(seconds)}` : BEGINS_SOON)
        : () => `比赛开始时间：${getTimeString(start)}`;
      lbl_match_time.until(start * 1000);
    } else lbl_match_time.say(isSignedUp ? BEGINS_SOON : startPlayers > 0 ? `满${startPlayers}人即开赛` : '');
  }

  private onStartPassed(): void {
    if (!this.isSignedUp) sdkconst.timer.once(AFTER_START, this, () => sdkconst.matchSystem.MatchMetaReq(this._data.match_data.id));
  }

  // --- prizes

  private onMatchBonusAck(answer: Bonus): void {
    // not every server says which match it is about, and the list below asks for others
    if (!this.isOwn(answer.matchid) && (answer.matchid || !this.isMissingBonus)) return;
    this.isMissingBonus = false;
    this.showBonus(answer);
  }

  private showBonus({ bonus_type, bonus }: Pick<Bonus, 'bonus_type' | 'bonus'>): void {
    const { award1, award2, award3, lblaward1, lblaward2, lblaward3 } = this.parts;
    const rows = [award1, award2, award3];
    [lblaward1, lblaward2, lblaward3].forEach((line, i) => {
      const own = bonus.find(({ cond }) => cond === i + 1);
      rows[i].node.active = own !== undefined;
      line.fill(own ? prizesOf(own) : []);
    });
    this.rewardText = bonus.map(row => rewardLine(bonus_type, row)).join('');
    this.showContent();
  }

  private showContent(): void {
    const { tabs, lbl_content, scrollView } = this.parts;
    lbl_content.string = tabs.chosen === 'rewards' ? this.rewardText : this.ruleText;
    scrollView.getComponent(ScrollView)!.scrollToTop();
  }
}

/** All but the honour experience, by rising item id. */
export const prizesOf = ({ bonus_vals }: BonusRow): ItemCount[] =>
  Object.entries(bonus_vals)
    .map(([id, count]) => ({ id: Number(id), count }))
    .filter(({ id }) => id !== EnumItem.EXP);

const prizeText = (row: BonusRow): string =>
  prizesOf(row)
    .map(({ id, count }) => `${getItemDisplayName(id)}x ${count} `)
    .join('');

function rewardLine(type: string, row: BonusRow): string {
  const { cond, cond_max } = row;
  const heads: Record<string, string | undefined> = {
    rank: cond_max > cond ? `第${cond}~${cond_max}名：` : `第${cond}名：`,
    fixed: `${cond}副：`,
    streak: `${cond}连胜：`,
  };
  return heads[type] ? `${heads[type]}${prizeText(row)}\n` : '';
}
