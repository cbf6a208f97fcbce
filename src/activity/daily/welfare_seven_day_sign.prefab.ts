import { Button } from '../../engine';
import { showToast } from '../../framework/helpers/toast';
import { dim, progress, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { ActivityId } from '../def/ActivityDef';
import type { SevenSignPanel } from '../def/panels';
import { SIGN_MILESTONES } from '../def/SevenSignDef';
import { RewardWindow } from '../RewardWindow';
import { signBox } from './SignBox';
import { signAction, signDayCell, type SignDay } from './SignDayCell';

const dayCell = <const N extends string>(name: N, day: number) => signDayCell(name, day, (day - 4) * 148, 100);

/** How full the bar is once a box has been opened; the boxes stand at these places. */
const REACHED = [0, 0.3, 0.67, 1];
const BAR = { x: 60, y: -212, width: 780 };
const box = <const N extends string>(name: N, place: number) =>
  signBox(name, place, BAR.x + (REACHED[place]! - 0.5) * BAR.width, BAR.y + 70);

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [1110, 610], title: '七日签到' }, [
      dayCell('day1', 1),
      dayCell('day2', 2),
      dayCell('day3', 3),
      dayCell('day4', 4),
      dayCell('day5', 5),
      dayCell('day6', 6),
      dayCell('day7', 7),
      text('signed', '本周已签', { x: -456, y: -130, color: palette.inkSoft }),
      text('label_day', '0', { x: -456, y: -172, family: 'title', fontSize: fontSize.title, color: palette.redDeep }),
      text('unit', '天', { x: -456, y: -216, color: palette.inkSoft }),
      progress('progress', { x: BAR.x, y: BAR.y, size: [BAR.width, 22] }),
      box('two_day_award', 0),
      box('three_day_award', 1),
      box('five_day_award', 2),
      box('six_day_award', 3),
    ]),
  ]);

/** Signing in on each day of the week, with boxes for many days. */
class WelfareSevenDaySIgnView extends RewardWindow<typeof tree, SevenSignPanel> {
  protected readonly activityId = ActivityId.WEEKLY_CHECKIN;

  private get cells() {
    const { day1, day2, day3, day4, day5, day6, day7 } = this.parts;
    return [day1, day2, day3, day4, day5, day6, day7];
  }

  private get boxes() {
    const { two_day_award, three_day_award, five_day_award, six_day_award } = this.parts;
    return [two_day_award, three_day_award, five_day_award, six_day_award];
  }

  override addEvent(): void {
    super.addEvent();
    this.cells.forEach((cell, i) => this.onPart(cell, 'click', () => this.sign(i + 1)));
    this.boxes.forEach((award, place) => this.onPart(award, 'click', () => this.openBox(place)));
  }

  protected override get isSpent(): boolean {
    const { panel } = this;
    const { milestone_mask = 0, signed_days = 0 } = panel ?? {};
    const hasBox = SIGN_MILESTONES.some(({ days }, place) => signed_days >= days && !(milestone_mask & (1 << place)));
    return !hasBox && !this.cells.some((_, i) => signAction(dayOf(panel, i + 1)));
  }

  protected override panelAfter({ panel }: SevenSignPanel): SevenSignPanel | null {
    return panel ?? null;
  }

  protected override showPanel(panel: SevenSignPanel | null): void {
    this.cells.forEach((cell, i) => {
      const day = dayOf(panel, i + 1);
      cell.fill(day);
      cell.getComponent(Button)!.interactable = signAction(day) !== undefined;
    });
    const { label_day, progress: bar } = this.parts;
    const [mask, signed] = [panel?.milestone_mask ?? 0, panel?.signed_days ?? 0];
    label_day.string = String(signed);
    const isOpen = (place: number) => (mask & (1 << place)) !== 0;
    const isReached = (place: number) => signed >= SIGN_MILESTONES[place]!.days;
    // one thing after the other: first the day, then the boxes
    const next = this.cells.some(cell => cell.isWaiting) ? -1 : this.boxes.findIndex((_, place) => isReached(place) && !isOpen(place));
    this.boxes.forEach((award, place) => award.fill({ isOpen: isOpen(place), isReached: isReached(place), isPointedAt: place === next }));
    bar.progress = Math.max(0, ...REACHED.filter((_, place) => isOpen(place)));
  }

  private sign(day: number): void {
    const action = signAction(dayOf(this.panel, day));
    if (action === 'video') this.claimByVideo(ApiMsgEnum.SevenSignRewardReq, { action, day });
    else if (action) this.claim(ApiMsgEnum.SevenSignRewardReq, { action, day });
  }

  private openBox(place: number): void {
    const { milestone_mask = 0, signed_days = 0 } = this.panel ?? {};
    if (milestone_mask & (1 << place)) return;
    if (signed_days < SIGN_MILESTONES[place]!.days) showToast('累计签到天数不足，无法领取里程碑奖励');
    else this.claim(ApiMsgEnum.SevenSignRewardReq, { action: 'milestone' });
  }
}

const dayOf = (panel: SevenSignPanel | null, day: number): SignDay => ({
  ...panel?.days?.[day - 1],
  isToday: panel?.today_weekday === day,
  isPast: day < (panel?.today_weekday ?? 0),
});

export default view('welfare_seven_day_sign', WelfareSevenDaySIgnView, tree);
