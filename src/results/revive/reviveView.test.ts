import { expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { mount } from '../../framework/ui/testing/mount';
import reviveView from './reviveView.prefab';
import { ReviveView } from './ReviveView';

it('comes down when the end of the hand has been seen, takes up his answer, and leaves a player who declines', () => {
  const client = startClient();
  const revive = vi.spyOn(ReviveView.prototype as unknown as { reviveBtnOnClicked(): void }, 'reviveBtnOnClicked');
  const { parts, view, click, close } = mount(reviveView);
  const hide = vi.spyOn(view, 'hide');
  const heights = [2, 1].map(seconds => {
    client.run(seconds);
    return parts.contant.node.y;
  });
  expect([...heights, parts.adMask.node.active]).toEqual([870, 56, false]);
  click('reviveBtn');
  expect([revive.mock.calls.length, hide.mock.calls.length]).toEqual([1, 0]);
  click('cancelBtn');
  client.run(0.5);
  expect(hide).toHaveBeenCalledOnce();
  close();
});
