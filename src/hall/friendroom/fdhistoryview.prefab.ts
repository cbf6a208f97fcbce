import { openWindow } from '../../framework/helpers/openWindow';
import { dateFormat } from '../../framework/timer/timeTexts';
import { BaseView, BaseWindow } from '../../framework/ui/BaseView';
import { dim, pictureButton, sheet, text } from '../../framework/ui/kit';
import { emptyNote } from '../../framework/ui/pageScreen';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive, screen, view } from '../../framework/ui/view';
import { list } from '../../framework/ui/widgets/list';
import { isOwnUser } from '../../framework/utils/users';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import { roomHistory, type RoomResult } from '../../services/fdroom/RoomResult';

const ROW: [number, number] = [700, 78];

const rowTree = () =>
  pictureButton('row', 'row_ivory.png', { size: ROW }, [
    text('game', '', { align: 'left', bold: true, fontSize: fontSize.lead, color: palette.ink, x: -326, y: 13 }),
    text('detail', '', { align: 'left', color: palette.inkSoft, x: -326, y: -18 }),
    text('score', '', { align: 'right', bold: true, fontSize: fontSize.heading, x: 326 }),
  ]);

class HistoryRow extends BaseView<typeof rowTree, RoomResult> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.node, () => openWindow('fdTotalResult.prefab', { result: this._data }));
  }

  override show({ gameType, tableId, hands, endedAt, players }: RoomResult): void {
    const { game, detail, score } = this.parts;
    const own = players.find(({ userId }) => isOwnUser(userId))?.score ?? 0;
    game.string = ProjectDef.getGameName(gameType);
    detail.string = `${dateFormat('mm-dd HH:MM', new Date(endedAt))}   房号 ${tableId}   共${hands}局`;
    score.string = own > 0 ? `+${own}` : own;
    score.node.color = own > 0 ? palette.gain : own < 0 ? palette.loss : palette.inkSoft;
  }
}

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [780, 600], title: '好友房战绩' }, [
      list('rooms', { size: [ROW[0], 470], y: -34, row: () => alive(HistoryRow, rowTree()), gap: 8, lanes: 1 }),
      emptyNote('empty', '还没有战绩，快约好友来一局吧', { y: -10 }, palette.inkSoft),
    ]),
  ]);

/** The player's rooms whose end this device has seen: others may play on it, too. */
class FdHistoryView extends BaseWindow<typeof tree, void> {
  override show(): void {
    const results = roomHistory.get().filter(({ players }) => players.some(({ userId }) => isOwnUser(userId)));
    this.parts.rooms.setRecords(results);
    this.parts.empty.active = results.length === 0;
  }
}

export default view('fdhistoryview', FdHistoryView, tree);
