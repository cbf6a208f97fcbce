import { node, Sprite } from '../../../engine';
import { time } from '../../../framework/timer/ZorvTime';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { buttonInk, panel, pictureButton, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { view } from '../../../framework/ui/view';
import { countdown } from '../../../framework/ui/widgets/countdown';
import { currentTable } from '../../model/currentTable';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { FaceMgr } from '../../table/FaceMgr';
import type { ExtraWidget } from '../../table/widgets';

const COUNTS = [2, 3, 4, 5];
const SECONDS = 8;
const STEP = 92;

/** A tile's back with the number on it. */
const countButton = (count: number, i: number) =>
  pictureButton(`btn${i + 1}`, 'exchangecount_face_1_icon.png', { x: (i - (COUNTS.length - 1) / 2) * STEP, scale: 1.3 }, [
    text('number', `${count}`, { bold: true, fontSize: fontSize.lead, y: 3, ...buttonInk.jade }),
  ]);

const tree = () =>
  node('exchangeCountManger', { y: -96 }, [
    panel('wait', { size: [420, 64], active: false }, [text('waitText', '等待庄家选择换牌张数', { fontSize: fontSize.lead })]),
    panel('select', { size: [480, 176], active: false }, [
      text('tips', '请选择需要换牌的张数', { family: 'title', fontSize: fontSize.lead, x: -34, y: 56 }),
      countdown('count', { bold: true, fontSize: fontSize.body, color: palette.gold, x: 146, y: 56, format: seconds => `${seconds}秒` }),
      node('layout', { y: -24 }, COUNTS.map(countButton) as []),
    ]),
  ]);

/** The dealer chooses how many tiles everybody exchanges; the server then names the number, whether he has chosen or not. */
class ExchangeCount extends BaseComponent<typeof tree> implements ExtraWidget {
  override addEvent(): void {
    super.addEvent();
    for (const button of this.parts.layout.children) this.tap(button, this.reset);
    this.listen([Event.MJE_EXCHANGECOUNT_CONFIRM, Event.MJE_EXCHANGECOUNT_RESULT], this.refresh);
  }

  override reset(): void {
    const { wait, select, count } = this.parts;
    wait.node.active = select.node.active = false;
    count.stop();
  }

  refresh(): void {
    this.reset();
    const table = currentTable();
    if (!table?.isExchangeCountStage()) return;
    const { wait, select, count, layout } = this.parts;
    const isDealer = table.getDealerSeat() === table.selfSeat;
    wait.node.active = !isDealer;
    select.node.active = isDealer;
    if (!isDealer) return;
    for (const button of layout.children)
      button.getComponent(Sprite)!.file = `exchangecount_${FaceMgr.Instance.composeTileFace('')}icon.png`;
    count.until(time.getCurrentServerTime() + SECONDS * 1000);
  }
}

export default view('exchangeCount', ExchangeCount, tree);
