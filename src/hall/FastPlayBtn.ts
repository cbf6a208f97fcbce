import { Button, Label, type Node } from '../engine';
import { showToast } from '../framework/helpers/toast';
import { convertMsg2ViewMsg, sdkconst } from '../framework/sdkconst';
import { BaseView } from '../framework/ui/BaseView';
import { bindPath, useBind } from '../framework/ui/CustomDecorators';
import { MahjongUIEvent } from '../mahjong/model/def/MahjongUIEvent';
import { ApiMsgEnum } from '../network/def/ApiMsgEnum';
import { EventId, type NetStateChange, WssState } from '../network/def/EventDef';
import { networkNewMgr } from '../network/NetworkNewManager';
import { GameType, GameTypeDesc, GameUtil } from '../services/def/GameDef';
import { SignDataManager } from '../services/match/SignDataManager';
import { type TourneyEntry, TourneyManager } from '../services/match/TourneyManager';
import { chooseTileLayout } from './GameNodeData';

const MATCH_LIST = 'matchview.prefab';
const SEATING = '正在入座…';
/** Longest wait for the answer to a sign-up, in ms, then for a table, and then for the table to open. */
const ANSWER_TIMEOUT = 6000;
const TABLE_TIMEOUT = 20_000;
const GAP = 24;

/** Signs up for the coin match that suits the player, with one tap. */
@useBind
export class FastPlayBtn extends BaseView {
  @bindPath(Button) private readonly button!: Button;
  @bindPath('des') private readonly caption!: Node;
  @bindPath(Label, 'lbl_match_name') private readonly matchName!: Label;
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
    this.node.on('click', this.onClickFastPlay, this);
    // without a match the button doesn't click, but the player wants to know why
    this.node.on('touch-end', () => this.button.interactable || this.onClickFastPlay(), this);
    const { msgCenter } = sdkconst;
    msgCenter.on(EventId.SIGNUP_COND_ACK_MSG, this, this.refreshUnlessListOpen);
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.TourneyListAck), this, this.onMatchesListed);
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.ItemsAck), this, this.refreshUnlessListOpen);
    // the player's data after a new sign-in: what was asked before it may be lost
    msgCenter.on(convertMsg2ViewMsg(ApiMsgEnum.PlayerInfoAck), this, this.onMatchViewExit);
    msgCenter.on(MahjongUIEvent.EVENT_EXIT_MATCHVIEW, this, this.onMatchViewExit);

    msgCenter.on(ApiMsgEnum.SignupAck, this, this.onSignedUp);
    msgCenter.on(EventId.START_CLIENT_ACK, this, this.onTableGiven);
    for (const end of [ApiMsgEnum.ErrorAck, ApiMsgEnum.ExitMatchAck]) msgCenter.on(end, this, this.endSeating);
    msgCenter.on(EventId.NET_STATE_CHANGE, this, ({ param }: NetStateChange) => {
      if (param === WssState.CLOSE || param === WssState.ERROR) this.endSeating();
    });
  }

  override removeEvent(): void {
    super.removeEvent();
    this.node.targetOff(this);
  }

  /** The game signed up for last, else the player's main game. */
  getGameType(): GameType {
    const last = SignDataManager.instance.lastSignGameType;
    return last === GameType.UNKNOWN ? chooseTileLayout().large : last;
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
    if (!networkNewMgr.wssState()) return showToast('网络已断开，正在重新连接…');
    const { match } = this;
    if (!match) {
      showToast(this.button.interactable ? '正在获取场次，请稍候再点' : '现在没有开放的场次，请稍后再来');
      return this.requestMatchData();
    }
    this.isSeating = true;
    this.showText(SEATING);
    sdkconst.timer.once(ANSWER_TIMEOUT, this, this.onNoAnswer);
    sdkconst.gameSystem.SignupReq(match.match_type, match.id, match.serverid);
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

  /** Other players may still be missing. */
  private onSignedUp(): void {
    if (this.isSeating) sdkconst.timer.once(TABLE_TIMEOUT, this, this.onNoAnswer);
  }

  private onTableGiven(): void {
    if (!this.isSeating) return;
    sdkconst.timer.clear(this, this.onNoAnswer);
    sdkconst.timer.once(TABLE_TIMEOUT, this, this.endSeating);
  }

  private onNoAnswer(): void {
    this.endSeating();
    showToast('服务器没有回应，请再试一次');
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
    this.matchName.string = text;
    const width = this.caption.width + (text ? GAP + this.matchName.node.width : 0);
    this.caption.x = (this.caption.width - width) / 2;
    this.matchName.node.x = width / 2 - this.matchName.node.width;
  }
}
