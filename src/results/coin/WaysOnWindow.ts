import { closeWindows, openWindow } from '../../framework/helpers/openWindow';
import type { Button, Label, Sprite } from '../../engine';
import { formatCoins } from '../../framework/helpers/amounts';
import { showToast } from '../../framework/helpers/toast';
import { UIUtil } from '../../framework/helpers/UIUtil';
import { convertMsg2ViewMsg, sdkconst } from '../../framework/sdkconst';
import { BaseWindow, type TreeSource } from '../../framework/ui/BaseView';
import { button, type ButtonProps, panel, setCaption, text } from '../../framework/ui/kit';
import { LoadingCover } from '../../framework/ui/LoadingCover';
import { palette } from '../../framework/ui/palette';
import { LOGIN_ANSWERS } from '../../network/def/answerGroups';
import { ApiMsgEnum } from '../../network/def/ApiMsgEnum';
import { ErrorCode } from '../../network/def/ErrorCode';
import { EventId } from '../../network/def/EventDef';
import type { ErrorCodeHandler } from '../../network/ErrorSystem';
import { GameType } from '../../services/def/GameDef';
import { askToContinue } from '../../services/game/continueGame';
import { SignDataManager } from '../../services/match/SignDataManager';
import type { OpenPrefabFunc } from '../../services/system/BaseGameSystem';
import { currentMatch } from '../../services/data/UserMatch';

export function coverScreen(): void {
  openWindow('loadingView.prefab', { type: 1, delayTime: 1 });
}

/** Whoever is already on his way to the hall stays covered. */
export function uncoverScreen(): void {
  if (!LoadingCover.isHeld) closeWindows('loadingView');
}

/** After these nothing answers any more what was asked before: it was refused, or lost with the old line. */
export const NO_ANSWER = [ApiMsgEnum.ErrorAck, ...LOGIN_ANSWERS.map(convertMsg2ViewMsg)] as const;

interface Ways {
  btn_continue: Button;
  btn_exit: Button;
  relief: Sprite;
  lb_relief: Label;
}

/** The way out. Who is broke reads above it that he gets coins there, and needn't buy any, if the server gives him some. */
export const exitButton = (caption: string, props: ButtonProps) =>
  button('btn_exit', caption, { kind: 'quiet', ...props }, [
    panel('relief', { size: [256, 46], y: 65, active: false }, [text('lb_relief', '', { bold: true, color: palette.gold })]),
  ]);

/** Base of the windows that offer a player of a coin room two ways on: another game, or out. While one is shown it answers for the server's refusals. */
export abstract class WaysOnWindow<F extends TreeSource = TreeSource, D = void> extends BaseWindow<F, D> {
  private readonly handlers: [code: number, handler: ErrorCodeHandler][] = [
    [ErrorCode.CannotContinue, (code, message) => this.errorHandler2013(code, message)],
    [ErrorCode.ConfirmContinue, (code, message) => this.errorHandler2031(code, message)],
  ];

  override get usePool(): boolean {
    return false;
  }

  protected get ways(): Ways {
    return this.parts as unknown as Ways;
  }

  /** The match to go on with. */
  protected get next(): { matchid: number; serverid: string } | null {
    const match = currentMatch();
    return match?.matchId && match.server_id ? { matchid: match.matchId, serverid: match.server_id } : null;
  }

  override onEnable(): void {
    closeWindows('MallView');
    super.onEnable();
    this.refreshCaption();
  }

  override addEvent(): void {
    super.addEvent();
    const { btn_continue, btn_exit } = this.ways;
    this.spend(btn_continue, this.onClickContinue);
    this.spend(btn_exit, this.onClickExit);
    this.listen(convertMsg2ViewMsg(EventId.CONTINUE_ACK), ({ param }) => (param ? this.onRefused() : this.onContinueAck()));
    this.listen(EventId.INSUFFICIENT_BALANCE_MSG, this._onInsufficientBalance);
    // the hall has a higher room
    this.listen(EventId.PLAYER_BALANCE_HIGH_MSG, this.onClickExit);
    this.listen(NO_ANSWER, uncoverScreen);
    this.listen(convertMsg2ViewMsg(ApiMsgEnum.ItemsAck), this.refreshCaption);
    for (const [code, handler] of this.handlers) sdkconst.errorSystem.registerErrorHandler(code, handler);
  }

  override removeEvent(): void {
    super.removeEvent();
    for (const [code, handler] of this.handlers) sdkconst.errorSystem.unregisterErrorHandler(code, handler);
  }

  onClickContinue(): void {
    const { next } = this;
    if (!next) return console.error('onClickContinue: invalid matchinfo', currentMatch());
    if (this.isShort) return this.offerCoins();
    coverScreen();
    sdkconst.gameSystem.reqContinueGame(next.matchid, next.serverid);
  }

  onClickExit(): void {
    const gameType = sdkconst.game.GameType || GameType.MJXZ;
    this.leaveFor(() => UIUtil.showProductView(gameType));
  }

  onContinueAck(): void {
    uncoverScreen();
    this.hide();
  }

  _onInsufficientBalance(): void {
    this.leaveFor({ gameType: sdkconst.game.GameType || GameType.MJXZ, extraParam: 'insufficientBalance' });
  }

  errorHandler2013(code: number, tips: string): boolean {
    if (code !== ErrorCode.CannotContinue) return false;
    sdkconst.gameSystem.clearContinueGameFlow();
    openWindow('tipWindow.prefab', { tips, okBtnCallback: () => this.onClickExit(), spends: true });
    return true;
  }

  errorHandler2031(code: number, tips: string): boolean {
    return askToContinue(code, tips, this.onContinueDeclined);
  }

  /** Runs when the player answers no; a window without it offers no such answer. */
  protected get onContinueDeclined(): (() => void) | undefined {
    return () => sdkconst.gameSystem.clearContinueGameFlow();
  }

  /** The packs after a bankruptcy come first, once. */
  private offerCoins(): void {
    const { needed } = this;
    if (!sdkconst.bankruptGift?.tryShowPendingInGame(needed)) openWindow('addHpWindow.prefab', { needed });
  }

  private onRefused(): void {
    uncoverScreen();
    showToast('现在不能继续，请稍后再试');
  }

  /** Coins that the next table asks for. */
  protected get needed(): number {
    return this.next ? SignDataManager.instance.getCoinsToContinue(this.next.matchid) : 0;
  }

  /** The next table asks for more than he has. */
  protected get isShort(): boolean {
    return sdkconst.userinfo.coin < this.needed;
  }

  /** How many coins the hall will see to it that he has; 0 when it gives him none. */
  private get relief(): number {
    const { relief = 0, relief_below = 0 } = currentMatch()?.fdproperty ?? {};
    return this.isShort && sdkconst.userinfo.coin < relief_below ? relief : 0;
  }

  /** A player without enough coins reads what his tap will lead to. */
  protected refreshCaption(): void {
    const { btn_continue, relief, lb_relief } = this.ways;
    setCaption(btn_continue, this.isShort ? '补充金币' : '再来一局');
    relief.node.active = this.relief > 0;
    lb_relief.string = `免费补到${formatCoins(this.relief)}金币`;
  }

  private leaveFor(next: OpenPrefabFunc): void {
    coverScreen();
    sdkconst.gameSystemMgr.curGameSystem?.exitToHallFromGame(false, next);
  }
}
