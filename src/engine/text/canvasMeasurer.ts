import type { TextMeasurer } from './fonts';

type Measuring = Pick<CanvasRenderingContext2D, 'font' | 'measureText'>;

/** Measures with a canvas; any 2D context will do, also one without a page. */
export function canvasMeasurer(context: Measuring): TextMeasurer {
  // to set a font takes longer than to measure with it
  let inUse = '';
  const use = (font: string) => {
    if (font !== inUse) context.font = inUse = font;
  };
  return {
    width(text, font) {
      use(font);
      // on some phones there is no answer while a call or the control centre lies over the game
      return context.measureText(text)?.width;
    },
    middle(font) {
      use(font);
      const { actualBoundingBoxAscent: up, actualBoundingBoxDescent: down } = context.measureText('国') ?? {};
      // mini-game platforms tell the width alone
      return up === undefined ? undefined : (up - down) / 2;
    },
  };
}
