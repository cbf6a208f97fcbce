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
      return context.measureText(text).width;
    },
    middle(font) {
      use(font);
      const { actualBoundingBoxAscent: up, actualBoundingBoxDescent: down } = context.measureText('国');
      return (up - down) / 2;
    },
  };
}
