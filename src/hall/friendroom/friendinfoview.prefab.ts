import { sdkconst } from '../../framework/sdkconst';
import { time } from '../../framework/timer/ZorvTime';
import { BaseWindow } from '../../framework/ui/BaseView';
import { dim, picture, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { currentTable } from '../../mahjong/model/currentTable';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import { FriendRoomSystem } from '../../services/fdroom/FriendRoomSystem';

const fact = <const N extends string>(name: N, x: number, y: number) =>
  text(name, '', { align: 'left', x, y, bold: true, color: palette.ink, size: [260, 30], shrink: true });

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [640, 440], title: '房间信息' }, [
      fact('game', -270, 104),
      fact('number', 20, 104),
      fact('hands', -270, 62),
      fact('valid', 20, 62),
      picture('ground', 'row_ivory.png', { size: [560, 200], y: -74 }),
      text('rules', '', { y: -74, size: [520, 180], wrap: true, fontSize: fontSize.body, lineHeight: 34, color: palette.inkSoft }),
    ]),
  ]);

/** What the friends at this table have agreed on. */
class FdInfoView extends BaseWindow<typeof tree, void> {
  override show(): void {
    const table = currentTable();
    const match = sdkconst.userMatch.matchinfo;
    if (!table || !match) return;
    const { game, number, hands, valid, rules } = this.parts;
    const minutes = Math.max(0, Math.floor(((match.fdproperty?.endtime ?? 0) - time.getCurrentServerTime() / 1000) / 60));
    game.string = ProjectDef.getGameName(table.gameType);
    number.string = `房号:${match.tableid}`;
    hands.string = `局数:${match.curGameCount || 1}/${match.gameCount}`;
    valid.string = `房间有效期:${Math.floor(minutes / 60)}小时${minutes % 60}分`;
    rules.string = FriendRoomSystem.Instance.getRoomRuleArray().join('   ');
  }
}

export default view('friendinfoview', FdInfoView, tree);
