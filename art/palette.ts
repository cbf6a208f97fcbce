import { palette } from '../src/framework/ui/palette';

export { fontSize, palette } from '../src/framework/ui/palette';

/** What stands, is pressed or glows is shaded from its lit top to its foot; `lip` is the solid edge below it. */
export interface Ramp {
  light: string;
  mid: string;
  deep: string;
  lip: string;
  /** text on it, and the line around white text */
  ink: string;
}

export const ramps = {
  red: { light: '#ffa27a', mid: palette.red, deep: palette.redDeep, lip: '#8f1c1f', ink: '#a92a1f' },
  jade: { light: '#7ce8bf', mid: palette.jade, deep: palette.jadeDeep, lip: '#07503b', ink: '#0b6a4e' },
  gold: { light: '#fff1c2', mid: palette.gold, deep: palette.goldDeep, lip: '#a3641a', ink: palette.goldInk },
  quiet: { light: '#7fa3ae', mid: '#56788a', deep: '#3a5966', lip: '#213840', ink: '#2c4650' },
  blue: { light: '#9fd0ff', mid: '#5aa6ff', deep: '#2b55b8', lip: '#1c3a82', ink: '#1f4290' },
  violet: { light: '#dcc4ff', mid: '#b78bff', deep: '#6a3fc0', lip: '#472a85', ink: '#51309a' },
  orange: { light: '#ffdc9c', mid: '#ffb950', deep: '#d26a1c', lip: '#8f4510', ink: '#9c4c10' },
  pink: { light: '#ffc6d8', mid: '#f08aa8', deep: '#b23a66', lip: '#7b2546', ink: '#8d2c50' },
  sky: { light: '#b5e6ee', mid: '#6fc3d6', deep: '#1f6d86', lip: '#15495a', ink: '#185468' },
} satisfies Record<string, Ramp>;
export type RampName = keyof typeof ramps;

/** Letters that can be read on a ramp: dark ones on gold, on all others white ones with a dark edge. */
export const lettersOn = (ramp: RampName, edge = 4): { fill: string; lines: [string, number][] } =>
  ramp === 'gold' ? { fill: ramps.gold.ink, lines: [] } : { fill: palette.white, lines: [[ramps[ramp].ink, edge]] };
