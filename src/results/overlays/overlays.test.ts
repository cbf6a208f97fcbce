import { expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { sdkconst } from '../../framework/sdkconst';
import { mount } from '../../framework/ui/testing/mount';
import honorUpgradeView from '../../mahjong/effects/honour/honorUpgradeView.prefab';
import { ResolveHonorUpgrade } from '../../services/def/HonorLevelUtil';
import matchBegin from './matchBegin.prefab';
import matchBeginView from './matchBeginView.prefab';

const deal = vi.fn();

it.each([
  ['the words that open a coin match, for which the deal waits', 'mj_bisaikaishi.json', () => mount(matchBegin, { callback: deal }), 1],
  ['the words that open a round', 'eff_duijukaishiz.json', () => mount(matchBeginView), 0],
  ['a new honour level', 'honor_upgrade.json', () => mount(honorUpgradeView, ResolveHonorUpgrade(180, 450)!), 0],
])('clears the table of %s', async (_case, skeleton, open, deals) => {
  const client = startClient();
  await new Promise<void>(done => sdkconst.assetManager.load(skeleton, null, null, () => done()));
  deal.mockClear();
  const { view, close } = open();
  const hide = vi.spyOn(view, 'hide').mockImplementation(() => {});
  client.run(0.2);
  expect([hide.mock.calls.length, deal.mock.calls.length]).toEqual([0, 0]);
  client.run(4);
  expect([hide.mock.calls.length > 0, deal.mock.calls.length]).toEqual([true, deals]);
  close();
});
