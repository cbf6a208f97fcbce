import { Button, comp, node, part, Sprite } from '../../../engine';
import { ClickSound } from '../../../framework/components/ClickSound';
import { picture, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { view } from '../../../framework/ui/view';
import { FixmissingView } from './FixmissingView';

const STEP = 148;

const suit = <const N extends string>(name: N, index: number, face: string) =>
  part(
    Button,
    node(name, { size: [108, 114], x: (index - 1) * STEP, y: -20, comps: [comp(Button, { transition: 'sink' }), comp(ClickSound)] }, [
      picture('glow', 'action_glow.png', { scale: 0.9, y: 3, active: false }),
      node('image', { comps: [comp(Sprite, { file: face })] }),
    ]),
  );

/** The three suits, of which the player gives up one. */
export const tree = () =>
  node('fixmissingview', { size: [1280, 720] }, [
    picture('band', 'table_panel.png', { size: [480, 180], y: -96 }, [
      text('hint', '', { fontSize: fontSize.lead, y: 62, color: palette.gold }),
      suit('suit0', 0, 'action_wan.png'),
      suit('suit1', 1, 'action_tiao.png'),
      suit('suit2', 2, 'action_tong.png'),
    ]),
  ]);

export default view('fixmissingview', FixmissingView, tree);
