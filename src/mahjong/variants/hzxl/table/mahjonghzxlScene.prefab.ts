import { node } from '../../../../engine';
import { view } from '../../../../framework/ui/view';
import { COMMON_FITTINGS } from '../../../table/fittings';
import { tree as actionPanel } from '../../../table/panels/actionPanelTree';
import { tree as gameInfo } from '../../../table/panels/gameInfoTree';
import { tree as resultView } from '../../../table/seats/resultViewTree';
import { tree as scoreAction } from '../../../table/seats/scoreActionTree';
import { tableTree } from '../../../table/tableTree';
import type { Fittings } from '../../../table/widgets';
import { HZXLEffectManager } from '../effects/HZXLEffectManager';
import { HZXLGameInfoView } from '../panels/HZXLGameInfoView';
import { MahjongHZXLActionPanel } from '../panels/MahjongHZXLActionPanel';
import { MahjongHZXLResultView } from '../panels/MahjongHZXLResultView';
import { MahjongHZXLScoreAction } from '../panels/MahjongHZXLScoreAction';
import { GamingReliveState, tree as relive } from '../relive/GamingReliveState';
import { HZXLSuggestCom, tree as suggest } from '../suggest/HZXLSuggestCom';
import { MahjongHZXLScene } from './MahjongHZXLScene';

export const FITTINGS = {
  ...COMMON_FITTINGS,
  actionPanel: view('actionPanel', MahjongHZXLActionPanel, actionPanel),
  gameInfo: view('gameInfo', HZXLGameInfoView, gameInfo),
  resultView: view('resultView', MahjongHZXLResultView, resultView),
  scoreAction: view('scoreAction', MahjongHZXLScoreAction, scoreAction),
  effectManager: view('effectManager', HZXLEffectManager, () => node('effects')),
  relive: view('relive', GamingReliveState, relive),
  btn_suggest: view('btn_suggest', HZXLSuggestCom, suggest),
} satisfies Fittings;

export default view('mahjonghzxlScene', MahjongHZXLScene, () => tableTree(FITTINGS));
