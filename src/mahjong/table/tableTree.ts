import { instantiate, node, type Node } from '../../engine';
import { picture } from '../../framework/ui/kit';
import { screen } from '../../framework/ui/view';
import type { TableSetup } from './TableSetup';
import type { TableWidgets } from './widgets';

/** The places of a table from back to front, and what its game puts there. The cloth is there first; the scene switches on the rest and shows it. */
export function tableTree({ widgets, extras = [] }: TableSetup) {
  const place = (name: keyof TableWidgets): Node => {
    const prefab = widgets[name];
    if (!prefab) return node(name);
    const widget = instantiate(prefab);
    widget.name = name;
    return widget;
  };
  const table = screen([
    place('tableBackground'),
    place('tableClock'),
    node('mahjongBord', {}, [place('exchangeAnim')]),
    place('gameInfo'),
    node('tinginfo', {}, [place('tingInfoLayer')]),
    place('characterInfo'),
    bankruptMarks(),
    node('extras', {}, extras.map(extra => instantiate(extra)) as []),
    place('systeInfoLayer'),
    node('effect', {}, [place('effectManager'), place('scoreAction'), place('resultView')]),
    place('actionPanel'),
    place('emotionLayer'),
  ]);
  for (const later of table.children.slice(1)) Object.assign(later, { active: false, opacity: 0 });
  return table;
}

/** One stamp a side, by its number, on the tiles that are played no more. */
const bankruptMarks = () =>
  node('bankrupt', {}, [
    picture('0', 'bankrupt_stamp.png', { x: -480, y: 30, active: false }),
    picture('1', 'bankrupt_stamp.png', { x: -70, y: 318, active: false }),
    picture('2', 'bankrupt_stamp.png', { x: 480, y: 30, active: false }),
    picture('3', 'bankrupt_stamp.png', { y: -286, active: false }),
  ]);
