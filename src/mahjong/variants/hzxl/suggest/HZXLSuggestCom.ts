import { comp, node, SafeArea, Widget } from '../../../../engine';
import { openWindow } from '../../../../framework/helpers/openWindow';
import { BaseComponent } from '../../../../framework/ui/BaseView';
import { pictureButton, text } from '../../../../framework/ui/kit';
import { fontSize, palette } from '../../../../framework/ui/palette';
import { currentTable } from '../../../model/currentTable';
import { MahjongEventDef } from '../../../model/def/MahjongEventDef';

export const tree = () =>
  node('btn_suggest', { size: [1280, 720], comps: [comp(SafeArea)] }, [
    // as wide as the left hand leaves room for
    pictureButton('bg', 'panel_pill.png', { size: [142, 60], active: false, comps: [comp(Widget, { left: 10, top: 108 })] }, [
      text('caption', '推荐', { family: 'title', y: 13, color: palette.gold }),
      text('fanlabel', '', { y: -13, size: [128, 28], shrink: true, fontSize: fontSize.body }),
    ]),
  ]);

/** The fans that the server advises the player to aim for; a tap shows what they look like. */
export class HZXLSuggestCom extends BaseComponent<typeof tree> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.bg, () => openWindow('hzxlSuggestView.prefab'));
    this.listen([MahjongEventDef.REFRESH_SUGGEST_FAN, MahjongEventDef.MJE_ACTION_WIN], this.refresh);
  }

  override reset(): void {
    this.parts.bg.node.active = false;
  }

  /** Advice comes in the middle of a hand, too; a player who has won or is out of coins needs none. */
  refresh(): void {
    const table = currentTable();
    const player = table?.getSelfPlayerInfo();
    const fans = table?.suggestFan ?? [];
    this.parts.fanlabel.string = table?.getHuDesc({ hu_types: [...fans] }).replaceAll(',', '、') ?? '';
    this.parts.bg.node.active =
      fans.length > 0 && player !== undefined && table!.hasOpenDoor() && !player.isWin() && !player.isBankruptStage();
  }
}
