import { expect, it } from 'vitest';
import { comp, director, node } from '../../engine';
import { AdaptBgComp } from './AdaptBgComp';

it('leaves no edge of any screen bare', () => {
  const ground = node('bg', { size: [1600, 720], comps: [comp(AdaptBgComp)] });
  director.canvas.addChild(ground);
  for (const [width, height] of [
    [2600, 1080],
    [1024, 768],
    [1280, 720],
  ]) {
    director.view.resize(width, height, 1);
    const { visibleWidth, visibleHeight } = director.view;
    expect(Math.min((1600 * ground.scale) / visibleWidth, (720 * ground.scale) / visibleHeight)).toBeGreaterThan(0.999);
  }
  ground.destroy();
});
