import { MahjongEffectDef } from '../../model/def/MahjongEffectDef';
import { SELF_DRAWN, WinShow } from '../../table/play/WinShow';

/** Every win is called first, at its winner. */
export class HarbinWins extends WinShow {
  protected override modeOf(_huTypes: readonly number[], discarder: number): number {
    return discarder === SELF_DRAWN ? MahjongEffectDef.EFFECT_ZIMO : MahjongEffectDef.EFFECT_HU;
  }
}
