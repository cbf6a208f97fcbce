import { closeWindows } from '../../../framework/helpers/openWindow';
import { sdkconst } from '../../../framework/sdkconst';
import { isLineOpen } from '../../../services/account/isSignedIn';
import { FdSystem } from '../../../services/fdroom/FdSystem';
import { MahjongSoundProxy } from '../../effects/MahjongSoundProxy';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import type { MahjongEventPayloads } from '../../model/def/MahjongEventPayloads';
import { MahjongSoundDef as Sound } from '../../model/def/MahjongSoundDef';
import { mahjongReq } from '../../model/msg/MahjongReq';
import { PlayPart } from './PlayPart';
import { openAtTable } from './windows';

const { UNTRUST, OFFLINE_BACK } = MahjongDef.OfflineType;

/** The user plays himself. Among friends he does so as soon as he is back. */
export function playsHimself(): boolean {
  const type = currentTable()?.getSelfPlayerInfo()?.getTrustType();
  return type === UNTRUST || (FdSystem.instance.isFdTable() && type === OFFLINE_BACK);
}

/** The server plays for the user until he takes his seat back. */
export class Trust extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_TRUST_PLAY, this.onTrustPlay);
  }

  override refresh(): void {
    const { table } = this;
    // nobody plays for a player without coins
    if (table?.isResultStage() || table?.isDecided() || table?.getSelfPlayerInfo()?.isBankruptStage()) return;
    const isTrusted = !playsHimself();
    this.play.mahjongBoard_.own.setHandTouchEnable(!isTrusted);
    if (isTrusted) this.showTrustView();
    else closeWindows('trustView');
  }

  private onTrustPlay({ userId, trust }: MahjongEventPayloads[typeof Event.MJE_TRUST_PLAY]): void {
    const { table, play } = this;
    if (!table || userId !== table.getSelfPlayerInfo()?.userId) return;
    const isOpen = sdkconst.uiManager.hasInView('trustView.prefab');
    play.mahjongBoard_.own.setHandTouchEnable(!trust);
    if (trust) {
      if (!isOpen) MahjongSoundProxy.Instance.playEffectByName(Sound.GAME_TRUST);
      return this.showTrustView();
    }
    closeWindows('trustView');
    MahjongSoundProxy.Instance.playEffectByName(Sound.GAME_UNTRUST);
    play.checkShowTingSign();
    if (!table.isResultStage()) play.checkShowTingBtn();
  }

  private showTrustView(): void {
    if (!FdSystem.instance.isFdTable()) openAtTable('trustView.prefab', { callback: () => this.onClickTrustCancelCallback() });
  }

  /** The server's answer waits behind all that the table still has to show; the player is to see at once that his tap has worked. */
  private onClickTrustCancelCallback(): void {
    const { table } = this;
    if (!table?.isSelfTrust()) return;
    mahjongReq.sendMahjongTrust(table.selfSeat, false);
    // the server goes on playing for a player whom it can't hear
    if (isLineOpen()) closeWindows('trustView');
  }
}
