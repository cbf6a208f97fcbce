import { entranceFrame } from '../../framework/ui/entranceKit';
import { progress, text } from '../../framework/ui/kit';
import { fontSize, palette } from '../../framework/ui/palette';
import { screen } from '../../framework/ui/view';

/** What every login scene tells: how far it is, and the frame of the first screens. */
export const loginStatus = (infoY: number) =>
  [
    text('lb_info', '', { y: infoY, fontSize: fontSize.lead, color: palette.soft }),
    progress('progress_loading', { size: [360, 16], y: -268 }),
    text('lb_progress', '0%', { x: 194, y: -268, align: 'left', fontSize: fontSize.body, color: palette.soft }),
    entranceFrame(),
  ] as const;

/** The parts that all of them have. */
export const statusTree = () => screen(loginStatus(0));
