import { node } from '../../engine';
import { openWindow } from '../../framework/helpers/openWindow';
import { convertMsg2ViewMsg } from '../../framework/sdkconst';
import { BaseWindow } from '../../framework/ui/BaseView';
import { button, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { view } from '../../framework/ui/view';
import { PAGE, pageScreen, showPage } from '../../framework/ui/pageScreen';
import { purse } from '../../framework/ui/widgets/purse';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { ActivityDataService } from '../ActivityDataService';
import { ActivityMgr } from '../ActivityMgr';
import { freeCoinChances, freeCoinPage } from './freeCoinPage';

const PLEDGE = `亲爱的玩家：
大家好！
为了共同营造一个健康、绿色的娱乐环境，需要各位玩家共同支持和配合，如果发现游戏内有违规行为，可向在线客服进行举报。`;

const greenNotice = () =>
  node('jkgy', { size: PAGE, active: false }, [
    sheet('pledge', { size: [900, 460], title: '健康公约', close: false }, [
      text('words', PLEDGE, {
        size: [780, 200],
        y: 34,
        anchor: [0.5, 0.5],
        align: 'left',
        wrap: true,
        lineHeight: 46,
        fontSize: fontSize.lead,
        color: palette.ink,
      }),
      button('serviceBtn', '联系客服', { size: [240, 72], y: -150 }),
    ]),
  ]);

const tree = () => pageScreen('福利中心', { mfljb: '免费领金币', jkgy: '健康公约' }, [purse(90)], [freeCoinPage(), greenNotice()]);

/** The welfare centre. The windows that it opens come back to it. */
class WelfareView extends BaseWindow<typeof tree, void> {
  override addEvent(): void {
    super.addEvent();
    this.onPart(this.parts.tabs, 'choose', this.open);
    this.tap(this.parts.serviceBtn, () => openWindow('PersonInfoView.prefab', { tab: 'gm' }));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ActsListAck), this.markTab);
  }

  override show(): void {
    this.open('mfljb');
    this.markTab();
    ActivityDataService.getInstance().fetchActivityList();
  }

  private open(tab: 'mfljb' | 'jkgy'): void {
    this.parts.tabs.chosen = tab;
    showPage(this.parts.pages, tab);
  }

  private markTab(): void {
    this.parts.tabs.setRedDot('mfljb', ActivityMgr.getInstance().hasRedDot(freeCoinChances().map(({ id }) => id)));
  }
}

export default view('welfareview', WelfareView, tree);
