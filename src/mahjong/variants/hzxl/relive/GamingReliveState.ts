import { node } from '../../../../engine';
import { openWindow } from '../../../../framework/helpers/openWindow';
import { sdkconst } from '../../../../framework/sdkconst';
import { BaseComponent } from '../../../../framework/ui/BaseView';
import { panel, sprite } from '../../../../framework/ui/kit';
import { fontSize, palette } from '../../../../framework/ui/palette';
import { countdown } from '../../../../framework/ui/widgets/countdown';
import { currentTable } from '../../../model/currentTable';
import { MahjongDef } from '../../../model/def/MahjongDef';
import { MahjongEventDef } from '../../../model/def/MahjongEventDef';
import { seatPlace } from '../../../table/seats/seatPlaces';
import type { MahjongHZXLData } from '../model/MahjongHZXLData';
import { ePlayerReliveState } from '../model/MahjongHZXLPlayerInfo';

export const RELIVE_WINDOW = 'gamingReliveView.prefab';
const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT } = MahjongDef.Side;

/** From the middle of a seat to its badge. Below the opposite one tiles lie: it takes the place of his name. */
const BELOW = { x: 0, y: -94 };
const OPPOSITE_PLACE = { x: 107, y: 24 };

/** At a seat: what its player is doing, and the seconds he has left. */
const badge = <const N extends string, const I extends string, const T extends string>(name: N, icon: I, time: T) =>
  panel(name, { size: [150, 40], active: false }, [
    sprite(icon, {}, { x: -24, scale: 0.8 }),
    countdown(time, { format: seconds => `${seconds}s`, bold: true, fontSize: fontSize.body, x: 46, color: palette.gold }),
  ]);

export const tree = () =>
  node('relive', {}, [
    badge('node_relive0', 'ic_img0', 'lb_info0'),
    badge('node_relive1', 'ic_img1', 'lb_info1'),
    badge('node_relive2', 'ic_img2', 'lb_info2'),
  ]);

/** Players who are out of coins may come back for a while: their seats say so, and the user is offered it himself. */
export class GamingReliveState extends BaseComponent<typeof tree> {
  override addEvent(): void {
    super.addEvent();
    this.listen(MahjongEventDef.START_RELIVE_PANEL, this.onChange);
    this.listen(MahjongEventDef.RELIVE_RESULT, this.onChange);
    this.listen(MahjongEventDef.MJE_RESULT, () => sdkconst.uiManager.hideByName(RELIVE_WINDOW));
  }

  override reset(): void {
    const { node_relive0, node_relive1, node_relive2 } = this.parts;
    for (const { node: seat } of [node_relive0, node_relive1, node_relive2]) seat.active = false;
    sdkconst.uiManager.hideByName(RELIVE_WINDOW);
  }

  /** What a replayed hand tells is shown when the replay is over. */
  private onChange(): void {
    if (!currentTable()?.isInHistory) this.refresh();
  }

  refresh(): void {
    const table = currentTable<MahjongHZXLData>();
    if (!table) return;
    this.refreshOwn(table);
    const { parts } = this;
    const seats = [
      [SIDE_LEFT, parts.node_relive0, parts.ic_img0, parts.lb_info0],
      [SIDE_OPPOSITE, parts.node_relive1, parts.ic_img1, parts.lb_info1],
      [SIDE_RIGHT, parts.node_relive2, parts.ic_img2, parts.lb_info2],
    ] as const;
    for (const [side, seat, icon, time] of seats) {
      const { reliveState, reliveTime } = table.getPlayerInfoBySide(side) ?? { reliveState: ePlayerReliveState.ePRS_None, reliveTime: 0 };
      const { x, y } = seatPlace(side);
      const badge = side === SIDE_OPPOSITE ? OPPOSITE_PLACE : BELOW;
      seat.node.setPosition(x + badge.x, y + badge.y);
      seat.node.active = reliveState !== ePlayerReliveState.ePRS_None;
      icon.file = reliveState === ePlayerReliveState.ePRS_Recharge ? 'gameing_relive_sc_txt_zfz.png' : 'gameing_relive_sc_txt_fhz.png';
      time.until(reliveTime * 1000);
    }
  }

  private refreshOwn(table: MahjongHZXLData): void {
    const isOut = (table.getSelfPlayerInfo()?.reliveState ?? ePlayerReliveState.ePRS_None) !== ePlayerReliveState.ePRS_None;
    const isOffered = table.leftRelifeCount !== 0 && table.getCurPlan() !== null;
    if (!isOut) sdkconst.uiManager.hideByName(RELIVE_WINDOW);
    else if (isOffered) openWindow(RELIVE_WINDOW);
  }
}
