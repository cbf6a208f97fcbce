import { COMMON_FITTINGS } from '../../table/fittings';
import { tableScene } from '../../table/TableSetup';
import peek from '../../table/hands/peek.prefab';
import { HandEnd } from '../../table/play/HandEnd';
import { KongMoney } from '../../table/play/KongMoney';
import { OneSuitLight } from '../../table/play/OneSuitLight';
import { Opening } from '../../table/play/Opening';
import { TrustReminder } from '../../table/play/TrustReminder';
import { WinShow } from '../../table/play/WinShow';
import { SichuanMoments } from '../sichuan/SichuanMoments';
import exchangeCount from './exchangeCount.prefab';
import landResultLayer from './landResultLayer.prefab';

export default tableScene('mahjongcdxzScene', {
  widgets: COMMON_FITTINGS,
  extras: [peek, exchangeCount, landResultLayer],
  parts: [Opening, WinShow, HandEnd, KongMoney, OneSuitLight, SichuanMoments, TrustReminder],
});
