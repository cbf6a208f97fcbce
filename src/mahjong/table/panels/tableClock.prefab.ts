import { node } from '../../../engine';
import { picture, text } from '../../../framework/ui/kit';
import { palette } from '../../../framework/ui/palette';
import { view } from '../../../framework/ui/view';
import { project } from '../tableGeometry';
import { TableClock } from './TableClock';

/** The middle of the clock's upper face. */
const { x, y } = project([0, 0, 0.45]);

const light = <const N extends string>(name: N, side: number) => picture(name, `clock_focus_${side}.png`, { active: false });
const wind = <const N extends string>(name: N, x: number, y: number) =>
  picture(name, 'wind_0.png', { x, y, color: palette.soft, active: false });

export const tree = () =>
  node('tableClock', {}, [
    node('clock', { x, y }, [
      picture('bg', 'clock_bg.png'),
      node('focus', {}, [light('light0', 0), light('light1', 1), light('light2', 2), light('light3', 3)]),
      picture('redWarning', 'clock_warning.png', { active: false }),
      wind('wind0', -51, 1),
      wind('wind1', 0, 41),
      wind('wind2', 51, 1),
      wind('wind3', 0, -42),
      text('countdown', '', { font: 'num_clock.fnt', fontSize: 38 }),
      text('lastSeconds', '', { font: 'num_clock_red.fnt', fontSize: 38 }),
    ]),
  ]);

export default view('tableClock', TableClock, tree);
