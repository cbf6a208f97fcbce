import { node } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { button, dim, picture, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { MahjongEventDef } from '../../mahjong/model/def/MahjongEventDef';
import { tell } from '../../mahjong/model/msg/TableMessages';
import { WaysOnWindow } from './WaysOnWindow';

const tree = () =>
  screen([
    dim(120),
    sheet('sheet', { size: [720, 360], title: '金币输光了', close: false }, [
      picture('host', 'host.png', { scale: 0.42, x: -246, y: 12 }),
      text('words', '这一局您不用再付钱了。\n其他玩家还在打，您可以先去下一桌。', {
        align: 'left',
        size: [440, 80],
        x: -120,
        y: 26,
        fontSize: fontSize.body,
        lineHeight: 36,
        color: palette.ink,
      }),
      node('btns', { y: -106 }, [
        button('btn_exit', '返回选场', { kind: 'quiet', size: [220, 78], x: -30 }),
        button('btn_continue', '再来一局', { kind: 'red', size: [240, 78], x: 214 }),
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
}

export default view('halfLandResult', HalfLandResultWindow, tree);
