import { COMMON_FITTINGS } from '../../table/fittings';
import { tableScene } from '../../table/TableSetup';
import { HandEnd } from '../../table/play/HandEnd';
import { KongMoney } from '../../table/play/KongMoney';
import { OneSuitLight } from '../../table/play/OneSuitLight';
import { Opening } from '../../table/play/Opening';
import { WinShow } from '../../table/play/WinShow';
import { SichuanMoments } from '../sichuan/SichuanMoments';

export default tableScene('mahjongcdxlScene', {
  widgets: COMMON_FITTINGS,
  parts: [Opening, WinShow, HandEnd, KongMoney, OneSuitLight, SichuanMoments],
});
