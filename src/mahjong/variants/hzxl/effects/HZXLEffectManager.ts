import type { SpineEffect } from '../../../effects/def/EffectConfig';
import { EffectManager } from '../../../effects/EffectManager';
import { currentTable } from '../../../model/currentTable';
import { MahjongDef } from '../../../model/def/MahjongDef';
import type { MahjongHZXLData } from '../model/MahjongHZXLData';

const { SIDE_LEFT, SIDE_OPPOSITE, SIDE_RIGHT, SIDE_BOTTOM } = MahjongDef.Side;

const KEEPS_OFFSET = { [SIDE_LEFT]: [20, 0], [SIDE_OPPOSITE]: [10, 0], [SIDE_RIGHT]: [-20, 0], [SIDE_BOTTOM]: [-10, 0] } as const;
const KEEPS_OWN: SpineEffect = { url: 'haopaibuhuan.json', anime: 'haopaibuhuan', offset: KEEPS_OFFSET };
const KEEPS_OTHER: SpineEffect = { url: 'skeleton.json', anime: 'animation', offset: KEEPS_OFFSET };

export class HZXLEffectManager extends EffectManager {
  override getFanEffectDurationScale(): number {
    return 0.6;
  }

  /** Faster when nobody has anything left to decide. */
  override effectTimescale(): number {
    return currentTable<MahjongHZXLData>()?.getCanOptPlayerCnt() === 0 ? 1.2 : 1;
  }

  /** Somebody's hand is so good that he may keep all its tiles in the exchange. */
  playHaoPaiWarning(side: number): void {
    this.playSpineAnimation(side === SIDE_BOTTOM ? KEEPS_OWN : KEEPS_OTHER, side);
  }
}
