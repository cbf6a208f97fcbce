import { node } from '../../../../engine';
import { view } from '../../../../framework/ui/view';
import { COMMON_FITTINGS } from '../../../table/fittings';
import { type TableSetup, tableScene } from '../../../table/TableSetup';
import { tree as actionPanel } from '../../../table/panels/actionPanelTree';
import { HandEnd } from '../../../table/play/HandEnd';
import { KongMoney } from '../../../table/play/KongMoney';
import { OneSuitLight } from '../../../table/play/OneSuitLight';
import { Opening } from '../../../table/play/Opening';
import { WinShow } from '../../../table/play/WinShow';
import { HZXLEffectManager } from '../effects/HZXLEffectManager';
import { MahjongHZXLActionPanel } from '../panels/MahjongHZXLActionPanel';
import { GamingReliveState, tree as relive } from '../relive/GamingReliveState';
import { HZXLSuggestCom, tree as suggest } from '../suggest/HZXLSuggestCom';
import { RedDragonPlay } from './RedDragonPlay';

export const HZXL_TABLE = {
  widgets: {
    ...COMMON_FITTINGS,
    actionPanel: view('actionPanel', MahjongHZXLActionPanel, actionPanel),
    effectManager: view('effectManager', HZXLEffectManager, () => node('effects')),
  },
  extras: [view('relive', GamingReliveState, relive), view('btn_suggest', HZXLSuggestCom, suggest)],
  parts: [Opening, WinShow, HandEnd, KongMoney, OneSuitLight, RedDragonPlay],
} satisfies TableSetup;

export default tableScene('mahjonghzxlScene', HZXL_TABLE);
