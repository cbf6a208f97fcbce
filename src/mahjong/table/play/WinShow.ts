import { MahjongLocalEffectIds } from '../../effects/def/MahjongLocalEffectIds';
import { MahjongSoundProxy } from '../../effects/MahjongSoundProxy';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import type { MahjongEventPayloads } from '../../model/def/MahjongEventPayloads';
import { MahjongSoundDef as Sound } from '../../model/def/MahjongSoundDef';
import { tell } from '../../model/msg/TableMessages';
import type { HuData } from '../../model/state/records';
import { holdMoney } from './holds';
import { PlayPart } from './PlayPart';

/** In place of a discarder. */
export const SELF_DRAWN = -1;

/** Who has won, how, and with what. The money moves when that has been seen. */
export class WinShow extends PlayPart {
  override addEvent(): void {
    super.addEvent();
    this.listen(Event.MJE_ACTION_WIN, this.onWin);
  }

  protected get look() {
    return this.table!.look;
  }

  private onWin(answer: MahjongEventPayloads[typeof Event.MJE_ACTION_WIN]): void {
    const { hu_data: wins, pao_seat: discarder } = answer;
    const release = holdMoney();
    this.play.widgets.tableClock?.stop();
    if (wins.length > 1) this.showSeveralWinners(wins, discarder, release);
    else if (wins.length === 1) this.showWinner(wins[0], discarder, release);
    else release();
    this.play.doCleanHintJob();
    this.play.mahjongBoard_.doWinTile(answer);
    tell(Event.REFRESH_TINGVIEW);
  }

  protected showSeveralWinners(wins: readonly HuData[], discarder: number, onDone: () => void): void {
    MahjongSoundProxy.Instance.playVoiceById(Sound.VOICE_YIPAODUOXIANG);
    this.play.playEffect(MahjongLocalEffectIds.EF_MODE_YiPaoDuoX, discarder, () => {
      const { table } = this;
      const { effectManager } = this.play.widgets;
      if (!table || !effectManager) return onDone();
      const { fans, winSound, soundsForSeveral } = table.look;
      const items = wins.flatMap(win => {
        const fan = fans.getWinType(win.hu_types);
        if (fan === undefined || !table.getPlayerInfo(win.seat)) return [];
        const side = table.getSideBySeat(win.seat);
        return [{ effectId: this.effectOf(fan), side, priority: fans.priorityOf(fan), isSelf: win.seat === table.selfSeat }];
      });
      if (soundsForSeveral) MahjongSoundProxy.Instance.playEffectByName(winSound);
      effectManager.playMultiWinFanEffects(items, onDone);
    });
  }

  /** First how the hand was won, then what it holds. */
  protected showWinner({ hu_types, seat }: HuData, discarder: number, onDone: () => void): void {
    const { fans } = this.look;
    const mode = this.modeOf(hu_types, discarder);
    const fan = fans.getWinType(hu_types);
    const showFan = () => {
      if (fan === undefined || !this.table) return onDone();
      MahjongSoundProxy.Instance.playEffectByName(this.look.winSound);
      this.play.playEffect(this.effectOf(fan), seat, onDone);
    };
    MahjongSoundProxy.Instance.playVoiceById(discarder === SELF_DRAWN ? Sound.VOICE_ZIMO : Sound.VOICE_HU);
    // an early win is both in some games
    const isSame = mode !== undefined && fan !== undefined && fans.getHuDesc([mode]) === fans.getHuDesc([fan]);
    if (mode === undefined || isSame) return showFan();
    const isAtWinner = discarder === SELF_DRAWN || this.look.modesAtWinner.includes(mode);
    this.play.playEffect(this.effectOf(mode), isAtWinner ? seat : discarder, showFan);
  }

  /** The way in which the hand was won, where it is shown. */
  protected modeOf(huTypes: readonly number[], _discarder: number): number | undefined {
    return this.look.fans.getWinMode(huTypes);
  }

  private effectOf(id: number): number {
    return this.look.effects.toCommon?.[id] ?? id;
  }
}
