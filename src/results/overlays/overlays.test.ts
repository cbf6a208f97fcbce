import { expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { sdkconst } from '../../framework/sdkconst';
import { mount } from '../../framework/ui/testing/mount';
import { MahjongSoundProxy } from '../../mahjong/effects/MahjongSoundProxy';
import dealerview from '../../mahjong/table/panels/dealerview.prefab';
import { sampleMatch } from '../testing/sampleTable';
import matchBegin from './matchBegin.prefab';
import matchBeginView from './matchBeginView.prefab';
import zuZhuo, { ZuZhuoView } from './zuZhuo.prefab';

const deal = vi.fn();

it.each([
  ['the words that open a coin match, for which the deal waits', 'mj_bisaikaishi.json', () => mount(matchBegin, { callback: deal }), 1],
  ['the words that open a round', 'eff_duijukaishiz.json', () => mount(matchBeginView), 0],
  ['the words that tell the user that he deals', 'dealer.json', () => mount(dealerview), 0],
])('clears the table of %s', async (_case, skeleton, open, deals) => {
  const client = startClient();
  await new Promise<void>(done => sdkconst.assetManager.load(skeleton, null, null, () => done()));
  deal.mockClear();
  const play = vi.spyOn(MahjongSoundProxy.Instance, 'playEffectByName').mockClear();
  const { view, close } = open();
  expect(play.mock.calls).toEqual(deals ? [['match_begin.mp3']] : []);
  const hide = vi.spyOn(view, 'hide').mockImplementation(() => {});
  client.run(0.2);
  expect([hide.mock.calls.length, deal.mock.calls.length]).toEqual([0, 0]);
  client.run(4);
  expect([hide.mock.calls.length > 0, deal.mock.calls.length]).toEqual([true, deals]);
  close();
});

it.each([
  ['while no hand is played', {}, true],
  ['not over a hand that is played', { isPlaying: true }, false],
  ['when the player goes on to another table', { isPlaying: true, _keepZuZhuo: true }, true],
])('says that a table is put together %s', (_case, match, isShown) => {
  startClient();
  sampleMatch();
  Object.assign(sdkconst.userMatch.matchinfo!, match);
  const hide = vi
    .spyOn(ZuZhuoView.prototype, 'hide')
    .mockClear()
    .mockImplementation(() => {});
  mount(zuZhuo).close();
  expect(hide.mock.calls.length).toBe(isShown ? 0 : 1);
});
