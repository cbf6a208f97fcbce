import { expect, it, vi } from 'vitest';
import { captureRenderer, director, Node, Sprite } from '../../engine';
import { FBOScreenRegionComponent, UpdateMode } from './FBOComponent';

it('draws its node once and when it is asked, or in every frame until it rests, and shows it elsewhere', () => {
  const capture = vi.fn();
  captureRenderer.current = { capture };
  const [node, target] = [new Node('rank'), new Node()];
  const region = node.addComponent(FBOScreenRegionComponent);
  region.target = target;
  director.canvas.addChild(node);
  const drawn = (act?: () => void) => {
    act?.();
    for (let frame = 0; frame < 2; frame++) director.tick(0.1);
    return capture.mock.calls.length;
  };
  expect([drawn(), drawn(() => region.updateFBO())]).toEqual([1, 2]);
  expect(target.getComponent(Sprite)!.spriteFrame).toBe(region.renderTexture!.frame);
  expect([drawn(() => (region.updateMode = UpdateMode.ALWAYS)), drawn(() => region.pause()), drawn(() => region.resume())]).toEqual([
    4, 4, 6,
  ]);
  node.destroy();
  captureRenderer.current = null;
});
