import { isInHall } from '../../../framework/helpers/isInHall';
import { showToast } from '../../../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../../../framework/sdkconst';
import { BaseWindow } from '../../../framework/ui/BaseView';
import { button, dim, setCaption, sheet, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { UILayerType } from '../../../framework/ui/UIEnum';
import { screen, view } from '../../../framework/ui/view';
import { ApiMsgEnum } from '../../../network/def/ApiMsgEnum';
import type { MatchInfo } from '../../data/MatchInfo';
import { GameTypeDesc } from '../../def/GameDef';
import { FdSystem } from '../../fdroom/FdSystem';
import { FriendRoomSystem } from '../../fdroom/FriendRoomSystem';
import { OwnMatches } from '../OwnMatches';
import { TourneyManager } from '../TourneyManager';

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [700, 400], title: '比赛开始', close: false }, [
      text('tips', '', { size: [600, 40], y: 20, wrap: true, fontSize: fontSize.lead, lineHeight: 40, color: palette.ink }),
      button('stayBtn', '留在这桌', { kind: 'quiet', size: [240, 78], x: -155, y: -122 }),
      button('goBtn', '前往比赛', { kind: 'red', size: [240, 78], x: 155, y: -122 }),
    ]),
  ]);

interface SwitchMatchData {
  matchInfo: MatchInfo;
  /** Takes the player to the match. */
  go(): void;
}

/** In a friend room nothing has been dealt yet. */
const isWaitingForFriends = () => FdSystem.instance.isFdTable() && !FriendRoomSystem.Instance.checkFdHasOpen();

/** Another match has a table for the player while he still sits at one: he chooses. */
class SwitchMatchView extends BaseWindow<typeof tree, SwitchMatchData> {
  override get layerIndex(): number {
    return UILayerType.eUILT_Layer_5;
  }

  /** A diploma or the match list may open meanwhile. */
  override get isAskedOnce(): boolean {
    return true;
  }

  override addEvent(): void {
    super.addEvent();
    this.spend(this.parts.stayBtn, this.stay);
    this.spend(this.parts.goBtn, this.go);
    // what going there costs may be over by now
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.MySignupAck), () => this.show(this._data));
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.StageOverAck), ({ data }) => this.onMatchOver(data.ack.name));
  }

  override show({ matchInfo }: SwitchMatchData): void {
    const { gameTypeString = '' } = matchInfo;
    const tourneys = TourneyManager.getInstance();
    const name = this.matchName ?? `${GameTypeDesc[gameTypeString] ?? ''}比赛`;
    const { lost } = this;
    const [price, stay] = lost
      ? [`现在过去，就放弃了正在进行的${tourneys.nameOf(lost)}`, '不去了']
      : isInHall()
        ? ['现在过去吗？', '等一会儿']
        : isWaitingForFriends()
          ? ['现在过去，好友房的座位只能为您留一会儿', '留在这桌']
          : ['现在过去，这一桌由系统打完，输赢照算', '留在这桌'];
    this.parts.tips.string = `您报名的${name}已经开始。\n${price}`;
    setCaption(this.parts.stayBtn, stay);
  }

  private get matchName(): string | undefined {
    const { gameTypeString = '', matchId } = this._data.matchInfo;
    return TourneyManager.getInstance().getMatchName(gameTypeString, matchId);
  }

  /** It was played to its end without him. The tournament that he is in may have the same name. */
  private onMatchOver(name: string): void {
    if (!this.lost && name === this.matchName) this.hide();
  }

  /** The tournament that going there would cost him. */
  private get lost() {
    return OwnMatches.instance.runningBeside(this._data.matchInfo.matchId);
  }

  /** The server plays for him until he comes. Of two tournaments he keeps the one he is in. */
  private stay(): void {
    const { matchTypeString = '', matchId, server_id } = this._data.matchInfo;
    if (this.lost) sdkconst.gameSystem.SignoutReq(matchTypeString, matchId, server_id);
    else showToast('比赛先由系统代打，到比赛场点它就能过去');
    this.hide();
  }

  private go(): void {
    this.hide();
    this._data.go();
  }
}

export default view('switchMatchView', SwitchMatchView, tree);
