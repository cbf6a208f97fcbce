/** Buttons of the action panel, by the names of their nodes. */
export const ActionButton = {
  BTN_CHI: 0,
  BTN_PENG: 1,
  BTN_GANG: 2,
  BTN_HU: 3,
  BTN_TING: 4,
  BTN_PASS: 5,
  BTN_CANCEL: 6,
  BTN_DISCARD: 7,
  BTN_CHITING: 8,
  BTN_PENGTING: 9,
  BTN_MIN: 0,
  BTN_MAX: 9,
} as const;

export const ButtonState = {
  STATE_BTN_INVISIBLE: 0,
  STATE_BTN_VISIBLE: 1,
  /** Shown with its highlight. */
  STATE_BTN_EFFECTS: 2,
} as const;

/** Button ids with their states. */
export type ButtonMap = Readonly<Record<number, number>>;

const { BTN_CHI, BTN_PENG, BTN_GANG, BTN_HU, BTN_TING, BTN_PASS, BTN_CANCEL, BTN_DISCARD, BTN_CHITING, BTN_PENGTING } = ActionButton;

export interface ButtonLook {
  id: number;
  picture: string;
  /** Across, in design units. */
  size: number;
}

/** From left to right: the dearest action stands outermost, under the thumb. */
// prettier-ignore
export const BUTTON_LOOKS: readonly ButtonLook[] = [
  { id: BTN_PASS, picture: 'action_guo.png', size: 84 },
  { id: BTN_CANCEL, picture: 'action_cancel.png', size: 84 },
  { id: BTN_CHI, picture: 'action_chi.png', size: 100 },
  { id: BTN_PENG, picture: 'action_peng.png', size: 100 },
  { id: BTN_CHITING, picture: 'action_chiting.png', size: 108 },
  { id: BTN_PENGTING, picture: 'action_pengting.png', size: 108 },
  { id: BTN_GANG, picture: 'action_gang.png', size: 100 },
  { id: BTN_TING, picture: 'action_ting.png', size: 100 },
  { id: BTN_DISCARD, picture: 'action_discard.png', size: 100 },
  { id: BTN_HU, picture: 'action_hu.png', size: 124 },
];
