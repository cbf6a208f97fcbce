import { Standing } from '../../services/def/Standing';
import { node } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { formatNickname } from '../../framework/helpers/texts';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseView, BaseWindow } from '../../framework/ui/BaseView';
import { dim, picture, sheet, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { alive, screen, view } from '../../framework/ui/view';
import { list } from '../../framework/ui/widgets/list';
import { isOwnUser } from '../../framework/utils/users';
import type { Answers } from '../../network/def/answers';
import { LOGIN_ANSWERS } from '../../network/def/answerGroups';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';

type Ranking = Answers['cproto.RankListAck'];
type Rank = Ranking['players'][number];

const WIDTH = 680;
const NAME_UNITS = 11;
const STATES: Record<number, string | undefined> = {
  0: '比赛中',
  [Standing.ADVANCES]: '晋级',
  [Standing.PENDING]: '待定',
  [Standing.OUT]: '淘汰',
  [Standing.BYE]: '轮空',
  [Standing.ENDED]: '完赛',
  [Standing.NEXT_TABLE]: '待定',
};

const rowTree = () =>
  node('matchRankItem', { size: [WIDTH, 52] }, [
    picture('ground', 'row_ivory.png', { size: [WIDTH, 52] }),
    picture('own', 'row_ivory_on.png', { size: [WIDTH, 52] }),
    text('place', '', { x: -294, family: 'title', fontSize: fontSize.lead, color: palette.goldInk }),
    text('who', '', { align: 'left', x: -244, fontSize: fontSize.body, bold: true, color: palette.ink }),
    text('points', '', { align: 'right', x: 190, size: [180, 40], shrink: true, fontSize: fontSize.body, color: palette.ink }),
    text('state', '', { x: 272, fontSize: fontSize.body, color: palette.inkSoft }),
  ]);

class MatchRankItem extends BaseView<typeof rowTree, Rank> {
  override show({ rank, uid, nickname, score, result }: Rank): void {
    const { own, place, who, points, state } = this.parts;
    own.node.active = isOwnUser(uid);
    place.string = String(rank);
    who.string = formatNickname(nickname, NAME_UNITS);
    points.string = formatCoins(score);
    state.string = STATES[result] ?? '';
  }
}

const tree = () =>
  screen([
    dim(),
    sheet('sheet', { size: [760, 600], title: '比赛排名' }, [
      list('players', { size: [WIDTH, 478], y: -38, row: () => alive(MatchRankItem, rowTree()), gap: 6, lanes: 1 }),
      text('nothing', '', { fontSize: fontSize.lead, color: palette.inkSoft }),
    ]),
  ]);

/** The ranking of the tournament's stage, with the player's own place in sight. */
export class MatchRankView extends BaseWindow<typeof tree, void> {
  private hasPlace = false;

  override addEvent(): void {
    super.addEvent();
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.RankListAck), this.showRanking);
    // after a new sign-in what was asked before has no answer
    this.listen([ApiMsgEnum.StageResultAck, ...LOGIN_ANSWERS].map(convertMsg2ViewMsg), () => sdkconst.gameSystem.RankListReq());
  }

  override show(): void {
    this.hasPlace = false;
    this.parts.nothing.string = '正在获取排名…';
    this.parts.players.setRecords([]);
    sdkconst.gameSystem.RankListReq();
  }

  private showRanking({ players: listed, self }: Ranking): void {
    // a list of the best may end before him
    const players = self.rank > 0 && !listed.some(({ uid }) => isOwnUser(uid)) ? [...listed, self] : listed;
    this.parts.nothing.string = players.length > 0 ? '' : '暂时没有排名';
    this.parts.players.setRecords(players);
    const own = players.findIndex(({ uid }) => isOwnUser(uid));
    if (!this.hasPlace && own > 0) this.parts.players.scrollToOffset(Math.max(0, own - 3), 0);
    this.hasPlace = true;
  }
}

export default view('matchRankView', MatchRankView, tree);
