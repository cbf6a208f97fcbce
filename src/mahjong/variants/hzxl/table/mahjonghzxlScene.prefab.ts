import { view } from '../../../../framework/ui/view';
import { COMMON_FITTINGS } from '../../../table/fittings';
import { tableTree } from '../../../table/tableTree';
import type { Fittings } from '../../../table/widgets';
import effectManager from '../effects/hzxlEffectManager.prefab';
import actionPanel from '../panels/hzxlActionPanel.prefab';
import gameInfo from '../panels/hzxlGameInfo.prefab';
import resultView from '../panels/hzxlResultView.prefab';
import scoreAction from '../panels/hzxlScoreAction.prefab';
import { MahjongHZXLScene } from './MahjongHZXLScene';

const FITTINGS: Fittings = { ...COMMON_FITTINGS, actionPanel, effectManager, gameInfo, resultView, scoreAction };

export default view('mahjonghzxlScene', MahjongHZXLScene, () => tableTree(FITTINGS));
