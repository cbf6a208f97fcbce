import { node } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { sdkconst } from '../../framework/sdkconst';
import { button, dim, sheet, text, type TextProps } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { currentTable } from '../../mahjong/model/currentTable';
import { MahjongEventDef } from '../../mahjong/model/def/MahjongEventDef';
import { tell } from '../../mahjong/model/msg/TableMessages';
import { flowFans, flowName } from '../../mahjong/model/state/flowTexts';
import { host } from '../parts/host';
import { exitButton, WaysOnWindow } from './WaysOnWindow';

const line = <const N extends string>(name: N, string: string, props: TextProps) =>
  text(name, string, { align: 'left', size: [460, 40], x: -126, wrap: true, lineHeight: 38, fontSize: fontSize.lead, ...props });

const tree = () =>
  screen([
    dim(120),
    sheet('sheet', { size: [780, 500], title: '金币输光了', close: false }, [
      host('host', 'broke', { scale: 0.62, x: -262, y: -176 }),
      line('words', '这一局您不用再付钱了。其他玩家还在打，您可以先去下一桌。', { y: 98, color: palette.ink }),
      line('needed', '', { y: 12, bold: true, color: palette.goldInk }),
      text('loss', '', { align: 'left', size: [460, 36], x: -126, y: -36, shrink: true, color: palette.inkSoft }),
      node('btns', { y: -172 }, [
        exitButton('返回选场', { size: [220, 78], x: -16 }),
        button('btn_continue', '再来一局', { kind: 'red', size: [240, 78], x: 232 }),
      ]),
    ]),
  ]);

/** The player has lost all his coins while the others play on: he may leave the table or go on at another. */
export class HalfLandResultWindow extends WaysOnWindow<typeof tree, { broke?: boolean } | void> {
  override onEnable(): void {
    tell(MahjongEventDef.SHOW_EXIT_BTN);
    super.onEnable();
    // the table has drawn itself anew by then
    sdkconst.timer.frameOnce(2, this, () => tell(MahjongEventDef.GAME_SETTLEMENT_DISPLAY_READY, { prefabName: 'halfLandResult.prefab' }));
  }

  /** What took the last coins. */
  override show(): void {
    const table = currentTable();
    const loss = table
      ?.getSelfPlayerInfo()
      ?.getFlows()
      .findLast(flow => flow.score < 0);
    const words = loss ? [flowName(loss, table!), flowFans(loss, table!), formatCoins(loss.score)] : [];
    this.parts.loss.string = words.filter(Boolean).join(' ').replaceAll(' ', '\u00a0');
  }

  protected override refreshCaption(): void {
    super.refreshCaption();
    const gap = this.needed - sdkconst.userinfo.coin;
    this.parts.needed.string = gap > 0 ? `下一桌需要${formatCoins(this.needed)}金币，还差${formatCoins(gap)}` : '';
  }
}

export default view('halfLandResult', HalfLandResultWindow, tree);
