import { node } from '../../engine';
import { view } from '../../framework/ui/view';
import { EffectManager } from '../effects/EffectManager';
import tingInfoLayer from '../effects/ting/tingInfoLayer.prefab';
import actionPanel from './panels/actionPanel.prefab';
import exchangeAnim from './panels/exchangeAnim.prefab';
import gameInfo from './panels/gameInfo.prefab';
import systeInfoLayer from './panels/systeInfoLayer.prefab';
import tableBackground from './panels/tableBackground.prefab';
import tableClock from './panels/tableClock.prefab';
import characterInfo from './seats/characterInfo.prefab';
import emotionLayer from './seats/emotions/emotionLayer.prefab';
import { MahjongCommonResultView } from './seats/MahjongCommonResultView';
import { tree as resultView } from './seats/resultViewTree';
import scoreAction from './seats/scoreAction.prefab';
import type { Fittings } from './widgets';

/** What stands on every table unless a game has its own. */
export const COMMON_FITTINGS = {
  tableBackground,
  tableClock,
  exchangeAnim,
  characterInfo,
  tingInfoLayer,
  gameInfo,
  actionPanel,
  scoreAction,
  systeInfoLayer,
  emotionLayer,
  effectManager: view('effectManager', EffectManager, () => node('effects')),
  resultView: view('resultView', MahjongCommonResultView, resultView),
} satisfies Fittings;
