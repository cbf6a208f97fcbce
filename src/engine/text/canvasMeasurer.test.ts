import { expect, it } from 'vitest';
import { canvasMeasurer } from './canvasMeasurer';
import { measureMiddle, measureWidth, setTextMeasurer } from './fonts';

it('estimates what a canvas does not tell: heights on some platforms, and nothing at all during a call', () => {
  const measureText = (text: string) => (text === '国' ? { width: 100 } : null) as TextMetrics;
  setTextMeasurer(canvasMeasurer({ font: '', measureText }));
  expect([measureMiddle('20px sans'), measureWidth('中a', '20px sans')]).toEqual([7.6, 30]);
});
