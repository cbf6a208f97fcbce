import { MahjongCommonScene } from '../../../table/MahjongCommonScene';
import { MahjongHZXLPlayView } from './MahjongHZXLPlayView';

export class MahjongHZXLScene extends MahjongCommonScene {
  protected readonly playViewClass = MahjongHZXLPlayView;
}
