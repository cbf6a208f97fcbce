import { Button, comp, node, SafeArea, Widget } from '../../../engine';
import { ClickSound } from '../../../framework/components/ClickSound';
import { picture, pictureButton, sprite, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import { row } from '../../../framework/ui/widgets/line';
import { smallTile } from './SmallTile';

const GIVEN_TILE = 32;

/** What the player seldom looks at: the tiles he gave away, his rank in a tournament, and the way out. */
export const tree = () =>
  node('gameInfo', { size: [1280, 720], comps: [comp(SafeArea)] }, [
    node('corner', { size: [10, 10], anchor: [0, 1], comps: [comp(Widget, { left: 18, top: 52 })] }, [
      row('strip', { gap: 8, anchor: [0, 0.5], y: -26 }, [
        sprite('exchangeArrow', {}, { scale: 0.62, active: false }),
        row('exchangeTileViews', { gap: 1, active: false }, [
          smallTile('given0', GIVEN_TILE),
          smallTile('given1', GIVEN_TILE),
          smallTile('given2', GIVEN_TILE),
        ]),
        picture('haopaibuhuan', 'changgui_zhuanyong.png', { size: [112, 34], active: false }, [
          text('keptHand', '好牌不换', { family: 'title', fontSize: fontSize.small, color: palette.gold }),
        ]),
      ]),
      text('lbl_rank', '', { align: 'left', fontSize: fontSize.small, color: palette.soft, y: -62, active: false }),
    ]),
    pictureButton('btnFlow', 'table_flow.png', { active: false, comps: [comp(Widget, { right: 18, top: 82 })] }),
    pictureButton('btn_menu', 'table_menu.png', { comps: [comp(Widget, { right: 18, top: 14 })] }),
    node(
      'btn_exit',
      {
        size: [60, 60],
        active: false,
        comps: [comp(Button, { transition: 'scale' }), comp(ClickSound), comp(Widget, { right: 18, top: 14 })],
      },
      [picture('exitSign', 'table_exit.png')],
    ),
  ]);
