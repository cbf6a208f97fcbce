import { view } from '../../../../framework/ui/view';
import { COMMON_FITTINGS } from '../../../table/fittings';
import { tableTree } from '../../../table/tableTree';
import type { Fittings } from '../../../table/widgets';
import hzxlEffectManager from '../effects/hzxlEffectManager.prefab';
import { MahjongHZXLScene } from './MahjongHZXLScene';

const FITTINGS: Fittings = {
  ...COMMON_FITTINGS,
  effectManager: hzxlEffectManager,
};

export default view('mahjonghzxlScene', MahjongHZXLScene, () => tableTree(FITTINGS));
