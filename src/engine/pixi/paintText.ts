import { measureWidth } from '../text/fonts';
import type { TextPicture, TextRun } from '../text/TextPicture';
import { makeCanvas } from './textures';

export interface PaintedText {
  canvas: HTMLCanvasElement;
  /** Design units around the text's box, for outlines and letters that reach over it. */
  margin: number;
}

/** Letters reach this far beyond their line, as a share of the font size. */
const OVERHANG = 0.3;

function marginOf(picture: TextPicture): number {
  const { outline, shadow, runs } = picture;
  const letters = Math.max(0, ...runs.map(run => run.fontSize)) * OVERHANG;
  const shade = shadow ? Math.max(Math.abs(shadow.x), Math.abs(shadow.y)) + (shadow.blur ?? 0) : 0;
  return Math.ceil(letters + (outline?.width ?? 0) + shade);
}

/** Calls `draw` for the whole run, or letter by letter where they are spaced. */
function eachPart(run: TextRun, spacing: number, draw: (text: string, x: number) => void): void {
  if (!spacing) return draw(run.text, run.x);
  let x = run.x;
  for (const letter of run.text) {
    draw(letter, x);
    x += measureWidth(letter, run.font) + spacing;
  }
}

function fillStyle(context: CanvasRenderingContext2D, run: TextRun, { gradient }: TextPicture, color: string): string | CanvasGradient {
  if (!gradient) return color;
  const style = context.createLinearGradient(0, run.baseline - run.fontSize * 0.85, 0, run.baseline + run.fontSize * 0.12);
  style.addColorStop(0, gradient[0]);
  style.addColorStop(1, gradient[1]);
  return style;
}

function drawLines(context: CanvasRenderingContext2D, run: TextRun): void {
  const thickness = Math.max(1, run.fontSize / 16);
  if (run.underline) context.fillRect(run.x, run.baseline + run.fontSize * 0.1, run.width, thickness);
  if (run.strike) context.fillRect(run.x, run.baseline - run.fontSize * 0.36, run.width, thickness);
}

/** Draws a laid-out text at `scale` pixels per design unit. `color` is for runs without their own. */
export function paintText(picture: TextPicture, scale: number, color: string): PaintedText | null {
  const margin = marginOf(picture);
  const made = makeCanvas((picture.width + 2 * margin) * scale, (picture.height + 2 * margin) * scale);
  if (!made) return null;
  const { canvas, context } = made;
  context.scale(scale, scale);
  context.translate(margin, margin);
  context.textBaseline = 'alphabetic';
  context.lineJoin = 'round';
  if (picture.clip) {
    context.beginPath();
    context.rect(0, 0, picture.width, picture.height);
    context.clip();
  }
  const { outline, shadow, spacingX } = picture;
  // Outlines first: one letter's must not lie over its neighbour.
  for (const run of picture.runs) {
    context.font = run.font;
    if (shadow) {
      context.shadowColor = shadow.color;
      context.shadowOffsetX = shadow.x * scale;
      context.shadowOffsetY = shadow.y * scale;
      context.shadowBlur = (shadow.blur ?? 0) * scale;
    }
    if (outline?.width) {
      context.strokeStyle = outline.color;
      context.lineWidth = outline.width * 2;
      eachPart(run, spacingX, (text, x) => context.strokeText(text, x, run.baseline));
      context.shadowColor = 'transparent';
    }
  }
  for (const run of picture.runs) {
    context.font = run.font;
    context.fillStyle = fillStyle(context, run, picture, run.color?.toCss() ?? color);
    eachPart(run, spacingX, (text, x) => context.fillText(text, x, run.baseline));
    drawLines(context, run);
  }
  return { canvas, margin };
}
