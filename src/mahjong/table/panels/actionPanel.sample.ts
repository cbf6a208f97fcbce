import type { Sample } from '../../../framework/ui/Sample';
import { shownTable } from '../../model/testing/shownTable';
import { ActionPanel } from './ActionPanel';
import { ActionButton, ButtonState } from './actionButtons';

const { BTN_PENG, BTN_GANG, BTN_HU, BTN_PASS } = ActionButton;
const { STATE_BTN_VISIBLE, STATE_BTN_EFFECTS } = ButtonState;

export default {
  prepare: () => void shownTable([1, 17, 33]),
  play: view =>
    view.getComponent(ActionPanel)!.setButtons({
      [BTN_PENG]: STATE_BTN_VISIBLE,
      [BTN_GANG]: STATE_BTN_VISIBLE,
      [BTN_HU]: STATE_BTN_EFFECTS,
      [BTN_PASS]: STATE_BTN_VISIBLE,
    }),
} satisfies Sample;
