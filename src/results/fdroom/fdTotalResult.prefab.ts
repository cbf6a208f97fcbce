import { node, Label } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { dateFormat } from '../../framework/timer/timeTexts';
import { BaseView, BaseWindow } from '../../framework/ui/BaseView';
import { button, dim, picture, setUsable, sheet, sprite, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive, screen, view } from '../../framework/ui/view';
import { column } from '../../framework/ui/widgets/line';
import { showToast } from '../../framework/helpers/toast';
import { isSameUser } from '../../framework/utils/users';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import { showFigure } from '../../mahjong/table/seats/CharacterInfo';
import { FriendRoomSystem } from '../../services/fdroom/FriendRoomSystem';
import type { RoomResult, RoomResultPlayer } from '../../services/fdroom/RoomResult';

const ROW: [number, number] = [1030, 98];
const WON = '#b0452a';
const LOST = '#2f70d1';

/** What the games count; a row shows those that the server names, else the last four. */
const GAME_COUNTS = { zimocount: '自摸', jiepaocount: '接炮', dianpaocount: '点炮', gangcount: '杠牌', baojiaocount: '报叫' };
const COMMON_COUNTS = { hu: '胡牌', dianpao: '点炮', pon: '碰牌', kon: '杠牌' };

const count = (place: number) =>
  node(`count${place}`, { x: 160 + place * 94 }, [
    text('number', '0', { bold: true, fontSize: fontSize.lead, y: 14 }),
    text('caption', '', { y: -18 }),
  ]);

const rowTree = () =>
  node('player', { size: ROW }, [
    picture('ground', 'friend_total_result_bg_zjxq_yellow.png', { size: ROW }),
    sprite('head', { sizeMode: 'custom', round: true }, { size: [74, 74], x: -458 }),
    picture('isCreator', 'owner_mark.png', { x: -490, y: 28 }),
    text('who', '', { align: 'left', bold: true, fontSize: fontSize.lead, x: -404, size: [210, 36], shrink: true }),
    picture('isBigWin', 'big_winner.png', { x: -128 }),
    text('score', '', { align: 'right', bold: true, fontSize: fontSize.heading, x: 96, size: [150, 46], shrink: true }),
    node('counts', {}, [0, 1, 2, 3].map(count) as []),
  ]);

interface Row {
  player: RoomResultPlayer;
  isCreator: boolean;
  isBigWinner: boolean;
}

/** One player of a room: what he has won or lost, and how. */
class RoomPlayerRow extends BaseView<typeof rowTree, Row> {
  override show({ player, isCreator, isBigWinner }: Row): void {
    const { parts } = this;
    const { nickName, score, counts } = player;
    const ink = score < 0 ? LOST : WON;
    parts.ground.file = `friend_total_result_bg_zjxq_${score < 0 ? 'blue' : 'yellow'}.png`;
    showFigure(player, parts.head);
    parts.isCreator.node.active = isCreator;
    parts.isBigWin.node.active = isBigWinner;
    parts.who.string = nickName;
    parts.score.string = score > 0 ? `+${score}` : score;
    parts.who.node.color = parts.score.node.color = ink;
    const named = Object.entries(GAME_COUNTS).filter(([name]) => counts[name] !== undefined);
    const shown = named.length > 0 ? named : Object.entries(COMMON_COUNTS);
    for (const [place, { children }] of parts.counts.children.entries()) {
      const [name = '', caption = ''] = shown[place] ?? [];
      const [number, word] = children.map(child => child.getComponent(Label)!);
      number!.string = name && (counts[name] ?? 0);
      word!.string = caption;
      number!.node.color = word!.node.color = ink;
    }
  }
}

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [1110, 680], title: '房间战绩' }, [
      text('gameDesc', '', { y: 240, fontSize: fontSize.body, color: palette.inkSoft }),
      column('players', { y: 6, gap: 8, size: [ROW[0], 0] }, []),
      button('btnBack', '返回大厅', { kind: 'quiet', size: [240, 72], x: -160, y: -274 }),
      button('btnContinue', '再来一局', { kind: 'red', size: [280, 80], x: 140, y: -274 }),
    ]),
  ]);

/** Closes a friend room: who has won most, and the way on. From the history it is only looked at. */
export class FdTotalResultView extends BaseWindow<typeof tree, { result: RoomResult; isLive?: boolean }> {
  override get usePool(): boolean {
    return false;
  }

  /** At the table only the two ways on lead out of it: behind it nothing is left to play. */
  protected override get closeButtons(): readonly string[] {
    return this._data.isLive ? [] : super.closeButtons;
  }

  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.btnContinue, this.clickOneMore);
    this.tap(this.parts.btnBack, this.clickBack);
  }

  override show({ result, isLive = false }: { result: RoomResult; isLive?: boolean }): void {
    const { gameDesc, players, btnBack, btnContinue, closeBtn } = this.parts;
    const { gameType, hands, endedAt, ownerId } = result;
    gameDesc.string = [ProjectDef.getGameName(gameType), `共${hands}局`, dateFormat('YYYY-mm-dd    HH:MM:SS', new Date(endedAt))].join(
      '    ',
    );
    players.destroyAllChildren();
    const ranked = [...result.players].sort((a, b) => b.score - a.score);
    for (const [place, player] of ranked.entries()) {
      const row = alive(RoomPlayerRow, rowTree());
      row.getComponent(RoomPlayerRow)!.setData({
        player,
        isCreator: isSameUser(player.userId, ownerId),
        isBigWinner: place === 0 && player.score > 0,
      });
      players.addChild(row);
    }
    // at the table there are two ways on, and no third that leads nowhere
    btnBack.node.active = btnContinue.node.active = isLive;
    closeBtn.node.active = !isLive;
  }

  clickOneMore(): void {
    const { btnContinue } = this.parts;
    setUsable(btnContinue, false);
    FriendRoomSystem.Instance.sendOneMore(({ reason }) => {
      setUsable(btnContinue, true);
      showToast(reason);
    });
  }

  clickBack(): void {
    sdkconst.gameSystem.reqExitMatch();
    sdkconst.gameSystemMgr.curGameSystem?.exitToHallFromGame(true, null, false);
  }
}

export default view('fdTotalResult', FdTotalResultView, tree);
