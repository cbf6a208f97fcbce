import { openWindow } from '../../../../framework/helpers/openWindow';
import { convertMsg2ViewMsg, sdkconst } from '../../../../framework/sdkconst';
import { BaseWindow } from '../../../../framework/ui/BaseView';
import { button, dim, sheet, text } from '../../../../framework/ui/kit';
import { fontSize, palette } from '../../../../framework/ui/palette';
import { screen, view } from '../../../../framework/ui/view';
import { countdown } from '../../../../framework/ui/widgets/countdown';
import { formatCoins } from '../../../../framework/helpers/amounts';
import { ApiMsgEnum } from '../../../../network/def/ApiMsgEnum';
import { currentTable } from '../../../model/currentTable';
import type { MahjongHZXLData } from '../model/MahjongHZXLData';

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [640, 400], title: '金币不足', close: false }, [
      text('price', '', { fontSize: fontSize.lead, color: palette.ink, y: 62 }),
      text('left', '', { color: palette.inkSoft, y: 20 }),
      countdown('time', { bold: true, fontSize: fontSize.heading, color: palette.redDeep, y: -34, format: seconds => `${seconds}s` }),
      button('leaveBtn', '离开牌桌', { kind: 'quiet', size: [230, 78], x: -136, y: -124 }),
      button('chargeBtn', '补充金币', { kind: 'red', size: [250, 78], x: 136, y: -124 }),
    ]),
  ]);

/** A bankrupt player may come back into the hand while the time runs. */
class GamingReliveView extends BaseWindow<typeof tree, void> {
  override get usePool(): boolean {
    return false;
  }

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.chargeBtn, () => openWindow('MallView.prefab'));
    this.spend(this.parts.leaveBtn, () => sdkconst.gameSystem.reqExitMatch());
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ExitMatchAck), () =>
      sdkconst.gameSystemMgr.curGameSystem?.exitToHallFromGame(false, null, false),
    );
  }

  override show(): void {
    const table = currentTable<MahjongHZXLData>();
    const { price, left, time } = this.parts;
    price.string = `备足${formatCoins(table?.getCurPlan()?.CV ?? 0)}金币，回来继续这一局`;
    left.string = `还可以复活 ${table?.leftRelifeCount ?? 0} 次`;
    time.until((table?.getSelfPlayerInfo()?.reliveTime ?? 0) * 1000);
  }
}

export default view('gamingReliveView', GamingReliveView, tree);
