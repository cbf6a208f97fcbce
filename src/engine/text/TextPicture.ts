import type { Color } from '../core/math';

/** One stretch of text in one style. Places are design units from the upper left corner, y downwards. */
export interface TextRun {
  text: string;
  x: number;
  baseline: number;
  width: number;
  font: string;
  fontSize: number;
  /** Null: white, tinted by the node's colour. */
  color: Color | null;
  underline?: boolean;
  strike?: boolean;
}

export interface TextEffects {
  outline?: { color: string; width: number };
  shadow?: { color: string; x: number; y: number; blur?: number };
  /** Upper and lower colour of each line. */
  gradient?: [string, string];
  spacingX: number;
}

/** A laid-out text, ready to be drawn: all that decides its looks. */
export interface TextPicture extends TextEffects {
  width: number;
  height: number;
  runs: TextRun[];
  /** What lies outside the box is cut off. */
  clip: boolean;
}
