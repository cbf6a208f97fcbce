import { MahjongCommonScene } from '../../../table/MahjongCommonScene';
import { getHZXLFanEffectSpineUrls } from '../effects/MahjongHZXLEffectDef';
import { MahjongHZXLPlayView } from './MahjongHZXLPlayView';

export class MahjongHZXLScene extends MahjongCommonScene {
  protected readonly playViewClass = MahjongHZXLPlayView;

  protected override getFanEffectSpineUrls(): readonly string[] {
    return getHZXLFanEffectSpineUrls();
  }
}
