import { toRewards } from '../../activity/rewards';
import { comp, node, SafeArea, Widget } from '../../engine';
import { closeWindows, openWindow } from '../../framework/helpers/openWindow';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { button, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { MahjongSoundProxy } from '../../mahjong/effects/MahjongSoundProxy';
import { currentTable } from '../../mahjong/model/currentTable';
import { MahjongEventDef } from '../../mahjong/model/def/MahjongEventDef';
import { MahjongSoundDef } from '../../mahjong/model/def/MahjongSoundDef';
import { tell } from '../../mahjong/model/msg/TableMessages';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { EventId } from '../../network/def/EventDef';
import { currentMatch } from '../../services/data/UserMatch';
import { itemsText } from '../../services/def/ItemDef';
import { SignDataManager } from '../../services/match/SignDataManager';
import type { BonusAnswer } from '../coin/AwardCtrl';
import { handSummary } from '../coin/HandSummary';
import { coverScreen, NO_ANSWER, uncoverScreen } from '../coin/WaysOnWindow';
import { clothGround, shade, veil } from '../parts/cloth';
import { Appear } from '../parts/motion';
import { toContests } from '../parts/toContests';

const tree = () =>
  screen([
    clothGround(),
    veil(),
    shade(),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      text('outcome', '', {
        size: [340, 80],
        wrap: true,
        family: 'title',
        fontSize: fontSize.lead,
        color: palette.gold,
        comps: [comp(Widget, { left: 32, bottom: 52 })],
      }),
      node('btns', { size: [610, 100], comps: [comp(Widget, { right: 36, bottom: 30 })] }, [
        button('btn_exit', '返回选场', { kind: 'quiet', size: [220, 78], x: -190, comps: [comp(Appear, { seconds: 0.5 })] }),
        button(
          'btn_continue',
          '再来一次',
          { kind: 'red', size: [340, 96], fontSize: 42, x: 135, comps: [comp(Appear, { seconds: 1.5 })] },
          [text('price', '', { y: 62, fontSize: fontSize.body, bold: true, color: palette.gold })],
        ),
      ]),
      handSummary(),
    ]),
  ]);

/** Ends a wheel match: its prizes, and another try. */
export class WheelResultView extends BaseWindow<typeof tree, void> {
  override get usePool(): boolean {
    return false;
  }

  override onEnable(): void {
    closeWindows('MallView');
    super.onEnable();
    MahjongSoundProxy.Instance.playEffectByName(MahjongSoundDef.GAME_JIESUAN_PAIZI);
    tell(MahjongEventDef.GAME_LAND_RESULT_OPEN);
  }

  override addEvent(): void {
    super.addEvent();
    this.spend(this.parts.btn_continue, this.onClickContinue);
    this.tap(this.parts.btn_exit, this.onClickExit);
    this.listen(convertMsg2ViewMsg(EventId.CONTINUE_ACK), this.onContinueAck);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.BonusRewardAck), this.bonusRewardAck);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.SignupAck), this.SignupAck);
    this.listen(NO_ANSWER, uncoverScreen);
    this.listen(EventId.INSUFFICIENT_BALANCE_MSG, this.onClickAddHpBtn);
  }

  override show(): void {
    const { summary, price } = this.parts;
    summary.refresh({ caption: '本局积分' });
    const fee = SignDataManager.instance.getMatchFeeDisplay(currentMatch()?.matchId ?? 0);
    price.string = fee ? `报名费${fee}` : '';
    this.bonusRewardAck();
  }

  /** Points only make the order; what counts is the place and its prize. Other prizes are for games or wins, which `cond` counts then. */
  private tellPlace(): void {
    const { bonus_type, cond, bonus } = (currentTable()?.bonusRewards ?? {}) as BonusAnswer;
    const prize = itemsText(bonus);
    const place = bonus_type === 'rank' && cond ? `第${cond}名\n` : '';
    this.parts.outcome.string = place || prize ? place + (prize ? `获得${prize}` : '这次没有奖励') : '积分只用来排名次';
  }

  bonusRewardAck(): void {
    this.tellPlace();
    const rewards = toRewards(currentTable()?.bonusRewards?.bonus as Record<string, number> | undefined);
    if (rewards.length > 0) openWindow('CommonAwardTips.prefab', { rewards, btnText: '确定' });
  }

  onClickContinue(): void {
    const match = currentMatch();
    if (!match?.matchId || !match.server_id || !match.matchTypeString) return console.error('onClickContinue: invalid matchinfo', match);
    coverScreen();
    sdkconst.gameSystem.SignupReq(match.matchTypeString, match.matchId, match.server_id);
  }

  onClickExit(): void {
    coverScreen();
    toContests();
  }

  onClickAddHpBtn(): void {
    const gap = SignDataManager.instance.getCoinGap(currentMatch()?.matchId ?? 0);
    openWindow('addHpWindow.prefab', { needed: gap > 0 ? sdkconst.userinfo.coin + gap : 0 });
  }

  /** The notice that the next table is being put together stays. */
  onContinueAck(): void {
    sdkconst.uiManager.closeOtherWindow(['zuZhuo.prefab']);
    this.hide();
  }

  SignupAck(): void {
    uncoverScreen();
    this.hide();
  }
}

export default view('wheelResultView', WheelResultView, tree);
