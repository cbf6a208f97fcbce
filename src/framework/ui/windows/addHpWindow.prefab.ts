import { comp, node, prefab } from '../../../engine';
import { dim, sheet, text } from '../kit';
import { fontSize, palette } from '../palette';
import { AddHpWindow } from './AddHpWindow';

export default prefab('addHpWindow', () =>
  node('addHpWindow', { size: [1280, 720], comps: [comp(AddHpWindow)] }, [
    dim(),
    sheet('sheet', { size: [680, 360], title: '补充金币' }, [
      text('coins', '', { y: 62, fontSize: fontSize.lead, color: palette.ink }),
      node('items', { y: -52 }),
    ]),
  ]),
);
