import { view } from '../../../framework/ui/view';
import { COMMON_FITTINGS } from '../../table/fittings';
import { tableScene } from '../../table/TableSetup';
import peek from '../../table/hands/peek.prefab';
import { HandEnd } from '../../table/play/HandEnd';
import { TrustReminder } from '../../table/play/TrustReminder';
import { BaoPanel, baoTree } from './BaoPanel';
import { harbinActionPanel } from './HarbinActionPanel';
import { HarbinMarks } from './HarbinMarks';
import { HarbinTile } from './HarbinTile';
import { HarbinWins } from './HarbinWins';
import { stripTree, TingConditionStrip } from './TingConditionStrip';

export default tableScene('mahjonghaebScene', {
  // nothing is exchanged
  widgets: { ...COMMON_FITTINGS, actionPanel: harbinActionPanel, exchangeAnim: undefined },
  extras: [peek, view('tingConditions', TingConditionStrip, stripTree), view('bao', BaoPanel, baoTree)],
  tile: HarbinTile,
  parts: [HarbinWins, HandEnd, HarbinMarks, TrustReminder],
});
