import { Button, comp, node, SafeArea, Widget } from '../../../engine';
import { ClickSound } from '../../../framework/components/ClickSound';
import { picture, pictureButton, text, THUMB } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { alive } from '../../../framework/ui/view';
import { ExchangeStrip, tree as exchangeStrip } from './ExchangeStrip';

/** What the player seldom looks at: the tiles he gave away, his rank in a tournament, and the way out. */
export const tree = () => {
  const strip = alive(ExchangeStrip, exchangeStrip());
  strip.y = -26;
  return node('gameInfo', { size: [1280, 720], comps: [comp(SafeArea)] }, [
    node('corner', { size: [10, 10], anchor: [0, 1], comps: [comp(Widget, { left: 18, top: 52 })] }, [
      strip,
      // behind the table's print: below the strip, advice would cover it
      text('lbl_rank', '', { align: 'left', fontSize: fontSize.body, color: palette.soft, x: 214, y: 27, active: false }),
    ]),
    pictureButton('btnFlow', 'table_flow.png', { active: false, comps: [comp(Widget, { right: 18, top: 82 })] }),
    pictureButton('btn_menu', 'table_menu.png', { comps: [comp(Widget, { right: 18, top: 14 })] }),
    node(
      'btn_exit',
      {
        size: [60, 60],
        leastTouch: THUMB,
        active: false,
        comps: [comp(Button, { transition: 'scale' }), comp(ClickSound), comp(Widget, { right: 18, top: 14 })],
      },
      [picture('exitSign', 'table_exit.png')],
    ),
  ]);
};
