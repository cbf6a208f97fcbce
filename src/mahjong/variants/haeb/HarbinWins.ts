import { MahjongEffectDef } from '../../model/def/MahjongEffectDef';
import type { HuData } from '../../model/state/records';
import { SELF_DRAWN, WinShow } from '../../table/play/WinShow';

/** Every win is called first, at its winner. */
export class HarbinWins extends WinShow {
  protected override modeOf(_huTypes: readonly number[], discarder: number): number {
    return discarder === SELF_DRAWN ? MahjongEffectDef.EFFECT_ZIMO : MahjongEffectDef.EFFECT_HU;
  }

  protected override showSeveralWinners(wins: readonly HuData[], discarder: number, onDone: () => void): void {
    let left = wins.length;
    const oneDone = () => {
      if (--left === 0) onDone();
    };
    for (const win of wins) this.showWinner(win, discarder, oneDone);
  }
}
