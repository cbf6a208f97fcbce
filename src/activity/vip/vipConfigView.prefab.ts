import { openWindow } from '../../framework/helpers/openWindow';
import { itemPicture } from '../../framework/helpers/pictures';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { button, dim, picture, pictureButton, progress, redDot, setUsable, sheet, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { row } from '../../framework/ui/widgets/line';
import type { Answers } from '../../network/def/answers';
import { LOGIN_ANSWERS } from '../../network/def/answerGroups';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { VIP_POINTS_PER_YUAN, VipDef, VipLevelUtil } from '../../services/def/VipDef';
import { toRewards } from '../rewards';
import { describe, pointsOf, readLevels, type VipLevelConfig } from './vipLevels';

/** ms */
const ANSWER_TIMEOUT = 5000;

const arrow = <const N extends string, const D extends string>(name: N, dot: D, side: -1 | 1) =>
  pictureButton(name, 'btn_round_gold.png', { x: side * 360, y: 40 }, [
    picture('sign', 'arrow_right.png', { scale: [side * 0.8, 0.8], x: side * 2, y: 4, color: palette.goldInk }),
    redDot({ x: 26, y: 28 }, dot),
  ]);

const award = <const B extends string, const I extends string, const L extends string>(slot: B, icon: I, label: L) =>
  picture(slot, 'row_ivory.png', { size: [190, 170] }, [
    sprite(icon, {}, { y: 20 }),
    text(label, '', { y: -56, size: [176, 30], shrink: true, bold: true, color: palette.goldInk }),
  ]);

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [900, 600], title: 'VIP特权' }, [
      sprite('badge', {}, { x: -52, y: 172, scale: 1.3 }, [sprite('figure', {}, { x: 28 })]),
      text('viplevel', '', { x: 10, y: 172, align: 'left', family: 'title', fontSize: fontSize.heading, color: palette.goldInk }),
      arrow('leftarrow', 'leftDot', -1),
      arrow('rightarrow', 'rightDot', 1),
      row('awards', { y: 48, gap: 24 }, [award('awardbg1', 'award1', 'lblaward1'), award('awardbg2', 'award2', 'lblaward2')]),
      button('btn_lq', '领取', { kind: 'red', size: [240, 76], y: -90, active: false }),
      text('btn_wdd', '等级未达到', { y: -88, fontSize: fontSize.lead, color: palette.inkSoft, active: false }),
      text('btn_ylq', '已领取', { y: -88, fontSize: fontSize.lead, color: palette.jadeDeep, active: false }),
      picture('next', 'row_ivory.png', { size: [800, 96], y: -206 }, [
        text('tip', '', { x: -370, y: 18, align: 'left', size: [370, 30], shrink: true, color: palette.ink }),
        progress('points', { x: -120, y: -20, size: [500, 22] }),
        text('lblvipexp', '', { x: 130, y: 18, align: 'right', bold: true, color: palette.goldInk }),
        button('btn_charge', '去充值', { kind: 'gold', size: [190, 64], x: 276 }),
      ]),
    ]),
  ]);

/** Pages through the VIP levels and gives the reward that each has. */
class VipConfigView extends BaseWindow<typeof tree, void> {
  private levels: readonly VipLevelConfig[] = [];
  /** The level on the sheet. */
  private shown = 1;

  private get level(): number {
    return VipDef.getVipLevel(sdkconst.userinfo.vip || 0);
  }

  override addEvent(): void {
    super.addEvent();
    const { leftarrow, rightarrow, btn_lq, btn_charge } = this.parts;
    this.tap(leftarrow, () => this.turnTo(this.shown - 1));
    this.tap(rightarrow, () => this.turnTo(this.shown + 1));
    this.tap(btn_lq, this.claim);
    this.tap(btn_charge, this.charge);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.VipConfigAck), this.onConfig);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.VipRewardAck), this.onReward);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ItemsAck), this.draw);
    // what was asked over a lost line has no answer
    this.listen(LOGIN_ANSWERS.map(convertMsg2ViewMsg), () => sdkconst.accountSystem.VipConfigReq());
  }

  override show(): void {
    this.shown = Math.max(1, this.level);
    this.draw();
    sdkconst.accountSystem.VipConfigReq();
  }

  private onConfig({ config }: Answers['cproto.VipConfigAck']): void {
    const levels = readLevels(config);
    if (!levels) return;
    this.levels = levels;
    this.draw();
  }

  private turnTo(level: number): void {
    this.shown = level;
    this.draw();
  }

  private draw(): void {
    const { shown, level, levels } = this;
    const marks = sdkconst.userinfo.vipMark;
    const { leftarrow, rightarrow, leftDot, rightDot } = this.parts;
    setUsable(leftarrow, shown > 1);
    setUsable(rightarrow, shown < levels.length - 1);
    leftDot.node.active = VipDef.someCanClaim(level, 1, shown - 1, marks);
    rightDot.node.active = VipDef.someCanClaim(level, shown + 1, level, marks);
    this.drawNextLevel();
    const entry = levels[shown];
    if (entry) this.drawLevel(entry, marks);
  }

  private drawLevel(entry: VipLevelConfig, marks: number): void {
    const { badge, figure, viplevel, awardbg1, awardbg2, award1, award2, lblaward1, lblaward2, btn_lq, btn_wdd, btn_ylq } = this.parts;
    const { icon, text } = VipLevelUtil.GetVipLevelIcon(entry.level);
    badge.setSFAsyncEx(icon);
    figure.setSFAsyncEx(text);
    viplevel.string = '专属礼包';
    const rewards = toRewards(entry.vals);
    [awardbg1, awardbg2].forEach((slot, i) => (slot.node.active = i < rewards.length));
    [award1, award2].forEach((sprite, i) => rewards[i] && sprite.setSFAsyncEx(itemPicture(rewards[i].dtId)));
    [lblaward1, lblaward2].forEach((label, i) => (label.string = rewards[i] ? describe(rewards[i]) : ''));

    const isClaimed = VipDef.isClaimed(entry.level, marks);
    const canClaim = VipDef.canClaim(entry.level, this.level, marks);
    btn_lq.node.active = canClaim;
    btn_lq.interactable = true;
    btn_ylq.node.active = isClaimed;
    btn_wdd.node.active = !isClaimed && !canClaim;
  }

  private drawNextLevel(): void {
    const { tip, points, lblvipexp } = this.parts;
    const vip = sdkconst.userinfo.vip || 0;
    const next = this.levels.find(({ level }) => level === this.level + 1);
    const needed = next ? pointsOf(next) : vip;
    if (next) tip.string = `再充值${Math.max(0, (needed - vip) / VIP_POINTS_PER_YUAN)}元，即可升级到VIP${next.level}`;
    else tip.string = this.levels.length > 0 ? '您已达到最高VIP等级' : '';
    points.progress = needed > 0 ? vip / needed : 0;
    lblvipexp.string = `${vip}/${needed}`;
  }

  /** The button comes back when the level is drawn again, whatever became of the claim. */
  private claim(): void {
    this.parts.btn_lq.interactable = false;
    sdkconst.timer.once(ANSWER_TIMEOUT, this, this.draw);
    sdkconst.accountSystem.VipRewardReq(this.shown);
  }

  private onReward({ vip_level, rewards }: Answers['cproto.VipRewardAck']): void {
    const won = toRewards(rewards);
    if (won.length > 0) openWindow('CommonAwardTips.prefab', { rewards: won });
    if (vip_level !== this.shown) return;
    this.parts.btn_lq.node.active = false;
    this.parts.btn_ylq.node.active = true;
  }

  private charge(): void {
    this.hide();
    openWindow('MallView.prefab');
  }
}

export default view('vipConfigView', VipConfigView, tree);
