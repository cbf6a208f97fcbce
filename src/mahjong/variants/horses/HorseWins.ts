import { MahjongLocalEffectIds } from '../../effects/def/MahjongLocalEffectIds';
import { SELF_DRAWN, WinShow } from '../../table/play/WinShow';

/** The fans of these games don't tell how a hand was won. */
export class HorseWins extends WinShow {
  protected override modeOf(_huTypes: readonly number[], discarder: number): number | undefined {
    return discarder === SELF_DRAWN ? MahjongLocalEffectIds.EF_MODE_ZiMo : undefined;
  }
}
