import { view } from '../../../../framework/ui/view';
import { COMMON_FITTINGS } from '../../../table/fittings';
import { tableTree } from '../../../table/tableTree';
import type { Fittings } from '../../../table/widgets';
import effectManager from '../effects/hzxlEffectManager.prefab';
import actionPanel from '../panels/hzxlActionPanel.prefab';
import gameInfo from '../panels/hzxlGameInfo.prefab';
import resultView from '../panels/hzxlResultView.prefab';
import scoreAction from '../panels/hzxlScoreAction.prefab';
import relive from '../relive/gamingRelive.prefab';
import btn_suggest from '../suggest/btnSuggest.prefab';
import { MahjongHZXLScene } from './MahjongHZXLScene';

const FITTINGS: Fittings = { ...COMMON_FITTINGS, actionPanel, btn_suggest, effectManager, gameInfo, relive, resultView, scoreAction };

export default view('mahjonghzxlScene', MahjongHZXLScene, () => tableTree(FITTINGS));
