import { Button, comp, node, Sprite } from '../engine';
import { showToast } from '../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { BaseView } from '../framework/ui/BaseView';
import { picture, text } from '../framework/ui/kit';
import { isMeant } from '../framework/ui/meant';
import { alive } from '../framework/ui/view';
import { MahjongUIEvent } from '../mahjong/model/def/MahjongUIEvent';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { EventId, type NetStateChange, WssState } from '../network/def/EventDef';
import { LINE_LOST } from '../network/ErrorSystem';
import { isSignedIn } from '../services/account/isSignedIn';
import { type GameType, GameTypeDesc, GameUtil } from '../services/def/GameDef';
import { SignDataManager } from '../services/match/SignDataManager';
import { type TourneyEntry, TourneyManager } from '../services/match/TourneyManager';
import { nextGame } from './GameNodeData';
import { COLUMN } from './hallKit';
import { Gleam } from './motion';

const MATCH_LIST = 'matchview.prefab';
const SEATING = '正在入座…';
const RETURNING = '正在进入牌桌…';
/** Longest wait for the answer to a sign-up, in ms, then for a table, and then for the table to open. */
const ANSWER_TIMEOUT = 6000;
const TABLE_TIMEOUT = 20_000;
const GAP = 24;

/** The one thing to do here. Drawn for the height of the kit's buttons and enlarged, so that its ends stay round. */
const tree = () => {
  const scale = 94 / 72;
  const ink = { y: 4, outline: { color: '#a92a1f', width: 3 } };
  const face = [comp(Sprite, { file: 'btn_red.png', sizeMode: 'custom', type: 'sliced' }), comp(Button, { transition: 'sink' })];
  return node('fastplay', { size: [COLUMN[0] / scale, 72], y: -COLUMN[1] / 2 + 47, scale, comps: face }, [
    picture('gleam', 'glow_soft.png', { size: [210, 54], y: 5, comps: [comp(Gleam, { reach: 210 })] }),
    text('des', '快速开始', { family: 'title', fontSize: 38, ...ink }),
    text('lbl_match_name', '', { fontSize: 17, bold: true, align: 'left', ...ink }),
  ]);
};

/** Signs up for the coin match that suits the player, with one tap. */
class FastPlayBtn extends BaseView<typeof tree, void> {
  /** What the label says while nobody is being seated. */
  private offer = '';
  /** From the tap until the player sits or is back: further taps do nothing. */
  private isSeating = false;

  override onLoad(): void {
    this.showText('');
  }

  override onEnable(): void {
    super.onEnable();
    this.requestMatchData();
  }

  override onDisable(): void {
    super.onDisable();
    this.endSeating();
  }

  override addEvent(): void {
    super.addEvent();
    this.tap(this.node, this.onClickFastPlay);
    // without a match the button doesn't click, but the player wants to know why
    this.onPart(this.node, 'touch-end', () => this.button.interactable || this.onClickFastPlay());
    this.listen(EventId.SIGNUP_COND_ACK_MSG, this.refreshUnlessListOpen);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.TourneyListAck), this.onMatchesListed);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ItemsAck), this.refreshUnlessListOpen);
    // after a new sign-in what was asked before may be lost, and the server tells what the player has missed once it knows him in the hall
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.PlayerInfoAck), this.requestMatchData);
    this.listen(MahjongUIEvent.EVENT_EXIT_MATCHVIEW, this.onMatchViewExit);

    this.listen(ApiMsgEnum.SignupAck, this.onSignedUp);
    this.listen(EventId.START_CLIENT_ACK, this.onTableGiven);
    for (const end of [ApiMsgEnum.ErrorAck, EventId.TABLE_GIVEN_UP]) this.listen(end, this.endSeating);
    this.listen(EventId.NET_STATE_CHANGE, ({ param }: NetStateChange) => {
      if (param === WssState.CLOSE || param === WssState.ERROR) this.onLineLost();
    });
  }

  getGameType(): GameType {
    return nextGame();
  }

  isMatchViewOpen(): boolean {
    return sdkconst.uiManager.hasInView(MATCH_LIST);
  }

  requestMatchData(): void {
    if (!this.isMatchViewOpen()) sdkconst.matchSystem.TouneyListReq(this.gameText, '');
  }

  refreshFastPlayBtn(): void {
    const id = SignDataManager.instance.getSignableMatchId(this.getGameType());
    const match = this.match;
    if (match) this.offer = `${GameTypeDesc[this.gameText]}-${match.name}`;
    if (match || !id) this.button.interactable = !!match;
    if (!this.isSeating) this.showText(this.offer);
  }

  onClickFastPlay(): void {
    if (this.isSeating) return;
    if (!isSignedIn()) return showToast(LINE_LOST);
    const { match } = this;
    if (!match) {
      showToast(this.button.interactable ? '正在获取场次，请稍后再点' : '现在没有开放的场次，请稍后再来');
      return this.requestMatchData();
    }
    if (!isMeant()) return;
    this.isSeating = true;
    this.showText(SEATING);
    sdkconst.timer.once(ANSWER_TIMEOUT, this, this.onNoAnswer);
    sdkconst.gameSystem.SignupReq(match.match_type, match.id, match.serverid);
    // the answer takes a while
    const [scene] = sdkconst.gameSystemMgr.getGameSystem(this.getGameType())?.getTableFiles() ?? [];
    if (scene) void sdkconst.uiManager.buildPieces(scene);
  }

  private get button(): Button {
    return this.getComponent(Button)!;
  }

  private get gameText(): string {
    return GameUtil.GameTypeType2String(this.getGameType()) ?? '';
  }

  /** The match that one tap leads to. */
  private get match(): TourneyEntry | undefined {
    const id = SignDataManager.instance.getSignableMatchId(this.getGameType());
    return id > 0 ? TourneyManager.getInstance().findAnyTourneyByMatchId(this.gameText, id) : undefined;
  }

  private refreshUnlessListOpen(): void {
    if (!this.isMatchViewOpen()) this.refreshFastPlayBtn();
  }

  /** The sign-up lists follow, unless there is nothing to sign up for. */
  private onMatchesListed(): void {
    if (TourneyManager.getInstance().getByGameType(this.gameText).length === 0) this.refreshUnlessListOpen();
  }

  private onMatchViewExit(): void {
    if (TourneyManager.getInstance().getByGameType(this.gameText).length > 0) this.refreshFastPlayBtn();
    else this.requestMatchData();
  }

  private onSignedUp(): void {
    if (this.isSeating) sdkconst.timer.once(TABLE_TIMEOUT, this, this.onNoAnswer, ['还在等其他玩家，凑齐后就开局']);
  }

  private onTableGiven(): void {
    // also after a reload in the middle of a hand
    if (!this.isSeating) this.showText(RETURNING);
    this.isSeating = true;
    sdkconst.timer.clear(this, this.onNoAnswer);
    sdkconst.timer.once(TABLE_TIMEOUT, this, this.endSeating);
  }

  private onNoAnswer(why = '服务器没有回应，请再试一次'): void {
    this.endSeating();
    showToast(why);
  }

  /** The line may have been dead before the tap: only now is it clear that nobody has heard of it. */
  private onLineLost(): void {
    if (this.isSeating) showToast(LINE_LOST);
    this.endSeating();
  }

  private endSeating(): void {
    if (!this.isSeating) return;
    this.isSeating = false;
    sdkconst.timer.clear(this, this.onNoAnswer);
    sdkconst.timer.clear(this, this.endSeating);
    this.showText(this.offer);
  }

  /** Caption and offer stand in the middle of the button together. */
  private showText(text: string): void {
    const { des, lbl_match_name } = this.parts;
    lbl_match_name.string = text;
    const width = des.node.width + (text ? GAP + lbl_match_name.node.width : 0);
    des.node.x = (des.node.width - width) / 2;
    lbl_match_name.node.x = width / 2 - lbl_match_name.node.width;
  }
}

export const quickPlay = () => alive(FastPlayBtn, tree());
