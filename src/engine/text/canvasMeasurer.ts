import type { TextMeasurer } from './fonts';

type Measuring = Pick<CanvasRenderingContext2D, 'font' | 'measureText'>;

/** Measures with a canvas; any 2D context will do, also one without a page. */
export function canvasMeasurer(context: Measuring): TextMeasurer {
  const middles = new Map<string, number>();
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
      let middle = middles.get(font);
      if (middle === undefined) {
        use(font);
        const { actualBoundingBoxAscent: up, actualBoundingBoxDescent: down } = context.measureText('国');
        middles.set(font, (middle = (up - down) / 2));
      }
      return middle;
    },
  };
}
