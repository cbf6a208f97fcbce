import { director, type Node } from '../../../engine';
import { formatCoins } from '../../../framework/helpers/amounts';
import { convertMsg2ViewMsg, sdkconst } from '../../../framework/sdkconst';
import { BaseComponent } from '../../../framework/ui/BaseView';
import { palette } from '../../../framework/ui/palette';
import { EventId } from '../../../network/def/EventDef';
import type { MatchInfo } from '../../../services/data/MatchInfo';
import { SignDataManager } from '../../../services/match/SignDataManager';
import { TourneyManager } from '../../../services/match/TourneyManager';
import { currentTable } from '../../model/currentTable';
import { MahjongEventDef } from '../../model/def/MahjongEventDef';
import { ProjectDef } from '../../model/games/ProjectDef';
import { tell } from '../../model/msg/TableMessages';
import { FaceMgr } from '../FaceMgr';
import type { TableBackgroundWidget } from '../widgets';
import type { tree } from './tableBackground.prefab';
import { TotalsPress } from './TotalsPress';

/** Few tiles are left. */
const SHORT_WALL = 12;
/** Room for the print before the opposite hand begins, on a screen of the design's width; and left and right of its words together. */
const PRINT = { width: 348, margin: 24 };

/** A value that the player looks for, behind its name. */
const valued = (name: string, value: string | number | undefined) => `${name} <color=${palette.gold}><b>${value}</b></color>`;

/** The service fee of a coin match: what the table says, else what signing up cost. */
function feeOf({ tax, matchId, gameTypeString = '', matchTypeString = '' }: MatchInfo): string {
  const told = tax.trim() || SignDataManager.instance.getMatchFeeDisplay(matchId);
  if (told) return /^\d+$/.test(told) ? formatCoins(Number(told)) : told;
  const diamond = Number(TourneyManager.getInstance().findTourneyByMatchId(gameTypeString, matchTypeString, matchId)?.diamond);
  return diamond > 0 ? formatCoins(diamond) : '—';
}

/** The table's cloth. Pressed in the middle of a hand it shows the tile counter, after it everybody's total. */
export class TableBackground extends BaseComponent<typeof tree> implements TableBackgroundWidget {
  private hasWon = false;
  private readonly totals = new TotalsPress();

  override onInit(): void {
    this.updateTableBackground();
  }

  override addEvent(): void {
    super.addEvent();
    const { grayMask } = this.parts;
    this.onPart(grayMask, 'touch-start', this.onTouchStart);
    this.onPart(grayMask, 'touch-end', this.onTouchOver);
    this.onPart(grayMask, 'touch-cancel', this.onTouchOver);
    const told = [EventId.HISTORY_BEGIN_ACK, EventId.ENTER_MATCH_ACK] as const;
    for (const event of told) this.listen(convertMsg2ViewMsg(event), this.refreshGameDesc);
    this.listen(EventId.START_CLIENT_ACK, this.refreshGameDesc);
    this.listen(convertMsg2ViewMsg(EventId.BEGIN_HAND_ACK), this.setRank);
    this.listen(MahjongEventDef.MJE_ACTION_WIN, this.onHuAck);
    this.listen(MahjongEventDef.GAME_REFRESH_TILE_START, this.clearRemainTiles);
    this.listen(MahjongEventDef.CUSTOM_MATCH_CLEAR, this.clearRemainTiles);
    this.listen(MahjongEventDef.MJE_UPDATE_TABLE_BACKGROUND, this.updateTableBackground);
    this.listen(MahjongEventDef.REFRESH_PLAYVIEW, isFaceOnly => isFaceOnly && this.updateTableBackground());
  }

  override removeEvent(): void {
    this.onTouchOver();
  }

  /** The cloth that the player has chosen. */
  updateTableBackground(): void {
    this.parts.play_bg_table.file = FaceMgr.Instance.composeSceneFace('play_bg_table' + '.jpg');
    const { pile0, pile1, pile2 } = this.parts;
    for (const tile of [pile0, pile1, pile2]) tile.file = FaceMgr.Instance.composeTileFace('top_cover_7.png');
    this.playLight();
    this.refreshGameDesc();
  }

  updateIsHu(hasWon: boolean): void {
    if (hasWon === this.hasWon) return;
    this.hasWon = hasWon;
    this.playLight();
  }

  // --- the print

  refreshGameDesc(): void {
    const table = currentTable();
    const { startMatchinfo, matchinfo } = sdkconst.userMatch;
    const match = startMatchinfo ?? matchinfo;
    const { info, lb_game_desc } = this.parts;
    info.node.active = table !== null && match !== null;
    if (!table || !match) return;
    const words = [valued('基数', formatCoins(match.scoreBase))];
    if (match.isFdTableMatch())
      words.push(valued('房号', match.tableid), valued('局数', `${match.curGameCount || 1}/${match.gameCount ?? 1}`));
    if (match.isZyzMatch()) words.push(valued('服务费', feeOf(match)));
    const { view } = director;
    const room = PRINT.width + (view.safeArea().width - view.designWidth) / 2 - PRINT.margin;
    lb_game_desc.string = [ProjectDef.getGameName(table.gameType) + table.getTableDesc(), ...words].join(' ');
    // he knows what he plays
    if (lb_game_desc.node.width > room) lb_game_desc.string = words.join(' ');
    info.node.width = lb_game_desc.node.width + PRINT.margin;
  }

  /** A friend room counts its hands. */
  setRank(): void {
    this.refreshGameDesc();
  }

  // --- the wall

  getRemainNode(): Node {
    return this.parts.remainTilesView;
  }

  clearRemainTiles(): void {
    this.getRemainNode().active = false;
  }

  refreshRemainTileCount(): void {
    const count = currentTable()?.getLeftTileCount() ?? 0;
    const { remainNumber } = this.parts;
    this.getRemainNode().active = true;
    remainNumber.string = count;
    remainNumber.node.color = count <= SHORT_WALL ? '#ff7a5c' : '#7dffd0';
  }

  // --- pressing the cloth

  private onTouchStart(): void {
    tell(MahjongEventDef.GAME_JIPAIQI_STATE, true);
    this.totals.begin();
  }

  /** Ends both kinds of press, because the hand may have ended under the finger. */
  private onTouchOver(): void {
    this.totals.end();
    tell(MahjongEventDef.GAME_JIPAIQI_STATE, false);
  }

  private onHuAck(): void {
    if (currentTable()?.isSelfWin()) this.updateIsHu(true);
  }

  /** The light on the cloth is golden once the player has won. */
  private playLight(): void {
    this.parts.spine.playAnimation('table_cloth.json', this.hasWon ? 'hu' : 'normal', true);
  }
}
