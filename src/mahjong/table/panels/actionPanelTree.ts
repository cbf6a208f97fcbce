import { Button, comp, node, SafeArea, Sprite, Widget } from '../../../engine';
import { ClickSound } from '../../../framework/components/ClickSound';
import { picture, sprite, text } from '../../../framework/ui/kit';
import { palette } from '../../../framework/ui/palette';
import { alive } from '../../../framework/ui/view';
import { ActionButton, BUTTON_LOOKS, type ButtonLook } from './actionButtons';
import { MeldSelectView } from './MeldSelectView';

/** Middle of the buttons: above the own hand with its lifted tiles, below the right player's hand. */
const ROW_Y = -122;
/** From the screen's edge. */
const MARGIN = 24;

function actionButton({ id, picture: file, size }: ButtonLook) {
  // a node that is built and never shown is kept for ever
  const tip = () =>
    picture('img_hu_tip', 'hu_tip_bg.png', { size: [84, 40], y: size / 2 + 14, active: false }, [
      text('label_tip', '', { family: 'title', fontSize: 22, y: 4, size: [74, 26], shrink: true, color: palette.goldInk }),
    ]);
  return node(`${id}`, { size: [size, size + 6], active: false, comps: [comp(Button, { transition: 'sink' }), comp(ClickSound)] }, [
    picture('effect', 'action_glow.png', { scale: (size / 124) * 1.04, y: 3, active: false }),
    node('image', { comps: [comp(Sprite, { file })] }),
    ...(id === ActionButton.BTN_HU ? [tip()] : []),
  ]);
}

/** What the player may do now. Every game shows the same buttons; its panel differs in what it writes on them. */
export const tree = () =>
  node('actionPanel', { size: [1280, 720], comps: [comp(SafeArea, { sidesOnly: true })] }, [
    node('corner', { y: ROW_Y, size: [0, 0], comps: [comp(Widget, { right: MARGIN })] }, [
      node('btns', {}, BUTTON_LOOKS.map(actionButton) as []),
      sprite('taken', {}, { active: false }),
      alive(MeldSelectView, node('meldSelectView', { y: 14, active: false })),
      picture('tips', 'table_panel.png', { size: [220, 40], anchor: [1, 0.5], y: 92, active: false }, [
        text('lb_tips', '', { x: -110, size: [200, 28], shrink: true, color: palette.gold }),
      ]),
    ]),
  ]);
