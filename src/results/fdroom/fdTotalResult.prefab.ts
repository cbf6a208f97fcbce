import { comp, node, SafeArea, Widget } from '../../engine';
import { showToast } from '../../framework/helpers/toast';
import { dateFormat } from '../../framework/timer/timeTexts';
import { BaseWindow } from '../../framework/ui/BaseView';
import { button, closeButton, setUsable, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen, view } from '../../framework/ui/view';
import { isOwnUser, isSameUser } from '../../framework/utils/users';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import type { Refusal } from '../../network/ErrorSystem';
import { FriendRoomSystem } from '../../services/fdroom/FriendRoomSystem';
import type { RoomResult } from '../../services/fdroom/RoomResult';
import { clothGround, shade, veil } from '../parts/cloth';
import { host, lights } from '../parts/host';
import { PLACE, PodiumPlace, podiumPlace } from './PodiumPlace';

/** The podium's foot. */
const GROUND = -218;
/** A screen this wide has room for the host beside it. */
const WIDE = 1400;
/** Who stands where, from the left: the best is left of the middle. */
const ORDERS: Readonly<Record<number, readonly number[]>> = { 1: [0], 2: [0, 1], 3: [2, 0, 1], 4: [2, 0, 1, 3] };

const tree = () =>
  screen([
    clothGround(),
    veil(),
    shade(),
    lights('lights', 'podium', { y: 130 }),
    node('frame', { size: [1280, 720], comps: [comp(SafeArea)] }, [
      text('heading', '房间战绩', {
        align: 'left',
        family: 'title',
        fontSize: fontSize.title,
        comps: [comp(Widget, { left: 40, top: 24 })],
      }),
      text('gameDesc', '', { align: 'right', color: palette.soft, comps: [comp(Widget, { right: 40, top: 42 })] }),
      host('host', 'win', { comps: [comp(Widget, { left: 132, bottom: 24 })], scale: 0.62 }),
      node('players', { y: GROUND }),
      node('btns', { size: [580, 90], comps: [comp(Widget, { right: 36, bottom: 22 })] }, [
        button('btnBack', '返回大厅', { kind: 'quiet', size: [210, 72], fontSize: 28, x: -185 }),
        button('btnContinue', '再来一局', { kind: 'red', size: [344, 84], fontSize: 42, x: 118 }),
      ]),
      closeButton({ comps: [comp(Widget, { right: 20, top: 6 })] }),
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
    const { gameDesc, btns, closeBtn, lights: light, host: figure } = this.parts;
    const { gameType, hands, endedAt } = result;
    gameDesc.string = [ProjectDef.getGameName(gameType), `共${hands}局`, dateFormat('YYYY-mm-dd    HH:MM:SS', new Date(endedAt))].join(
      '    ',
    );
    const ranked = [...result.players].sort((a, b) => b.score - a.score);
    const isLevel = !ranked[0] || ranked[0].score <= 0;
    light.node.active = !isLevel;
    this.showPlayers(ranked, result.ownerId, isLevel);
    const own = ranked.find(({ userId }) => isOwnUser(userId));
    figure.node.active = this.node.width > WIDE;
    figure.mood = (own?.score ?? 0) < 0 ? 'loss' : 'win';
    // at the table there are two ways on, and no third that leads nowhere
    btns.active = isLive;
    closeBtn.node.active = !isLive;
    gameDesc.getComponent(Widget)!.right = isLive ? 40 : 126;
    gameDesc.getComponent(Widget)!.updateAlignment();
  }

  private showPlayers(ranked: RoomResult['players'], ownerId: string, isLevel: boolean): void {
    const { players, lights: light } = this.parts;
    players.destroyAllChildren();
    const order = ORDERS[ranked.length] ?? [];
    const placeOf = (i: number) => (i - (order.length - 1) / 2) * PLACE.step;
    light.node.x = placeOf(order.indexOf(0));
    order.forEach((rank, i) => {
      const player = ranked[rank]!;
      const place = podiumPlace();
      place.x = placeOf(i);
      place.getComponent(PodiumPlace)!.setData({ player, rank, isCreator: isSameUser(player.userId, ownerId), isLevel });
      players.addChild(place);
    });
  }

  clickOneMore(): void {
    const { btnContinue } = this.parts;
    const allow = () => setUsable(btnContinue, true);
    setUsable(btnContinue, false);
    const onRefused = ({ reason }: Refusal) => {
      allow();
      showToast(reason);
    };
    void FriendRoomSystem.Instance.sendOneMore(onRefused).then(isSent => isSent || allow());
  }

  clickBack(): void {
    FriendRoomSystem.Instance.leaveFinished();
  }
}

export default view('fdTotalResult', FdTotalResultView, tree);
