import { node } from '../../../engine';
import { view } from '../../../framework/ui/view';
import { tableScene } from '../../table/TableSetup';
import { horseTable } from '../horses/horseTable';
import { HorseTileNode } from '../horses/HorseTileNode';
import { TDHEffectManager } from './TDHEffectManager';
import { TDHSeats } from './TDHSeats';

const { widgets, ...table } = horseTable('maima', TDHSeats);

export default tableScene('mahjongtdhScene', {
  ...table,
  tile: HorseTileNode,
  widgets: { ...widgets, effectManager: view('effectManager', TDHEffectManager, () => node('effects')) },
});
