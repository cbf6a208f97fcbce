import { palette } from '../../framework/ui/palette';

/** Gains are gold, losses grey-blue. */
export const scoreColour = (score: number): string => (score > 0 ? palette.gold : score < 0 ? '#b8d4e6' : palette.white);
