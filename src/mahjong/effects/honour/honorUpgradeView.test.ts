import { expect, it, vi } from 'vitest';
import { startClient } from '../../../../test/support/client';
import { sdkconst } from '../../../framework/sdkconst';
import { mount } from '../../../framework/ui/testing/mount';
import { ResolveHonorUpgrade } from '../../../services/def/HonorLevelUtil';
import honorUpgradeView from './honorUpgradeView.prefab';

it('shows the badge of the new level, and clears the table of it', async () => {
  const client = startClient();
  await new Promise<void>(done => sdkconst.assetManager.load('honor_upgrade.json', null, null, () => done()));
  const { view, parts, close } = mount(honorUpgradeView, ResolveHonorUpgrade(180, 450)!);
  const setSkin = vi.spyOn(parts.spine, 'setSkin');
  const hide = vi.spyOn(view, 'hide').mockImplementation(() => {});
  client.run(0.2);
  expect([setSkin.mock.lastCall, hide.mock.calls.length]).toEqual([['bronze_s3'], 0]);
  client.run(4);
  expect(hide).toHaveBeenCalled();
  close();
});
