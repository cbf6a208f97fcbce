import { expect, it } from 'vitest';
import { Color } from '../../engine';
import { palette } from './palette';

/** How bright a colour looks, 0 to 1. */
function luminance(colour: string): number {
  const { r, g, b } = Color.from(colour);
  const [red, green, blue] = [r, g, b].map(value =>
    value / 255 <= 0.03928 ? value / 255 / 12.92 : ((value / 255 + 0.055) / 1.055) ** 2.4,
  );
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

it.each(['ink', 'inkSoft', 'goldInk', 'gain', 'loss'] as const)('has %s dark enough to be read on ivory in daylight', name => {
  const contrast = (luminance(palette.ivoryDeep) + 0.05) / (luminance(palette[name]) + 0.05);
  expect(contrast).toBeGreaterThanOrEqual(4.5);
});
