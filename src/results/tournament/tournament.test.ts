import { beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { ChannelID } from '../../framework/ChannelID';
import { sdkconst } from '../../framework/sdkconst';
import { ItemCell } from '../../framework/ui/widgets/itemCell';
import { Mgr } from '../../hall/Mgr';
import { mount } from '../../framework/ui/testing/mount';
import { sampleStage } from '../testing/sampleTable';
import tournamentResultNew from './tournamentResultNew.prefab';

let client: ReturnType<typeof startClient>;

beforeEach(() => {
  client = startClient();
  sampleStage();
});

it('shows place, trophy and prizes, and an encouragement without any', () => {
  const open = (result: object) => {
    const window = mount(tournamentResultNew, { result });
    window.run(2);
    const { lbl_rank, trophy, award_layout, encouragement } = window.parts;
    const prizes = award_layout.children.map(cell => cell.getComponent(ItemCell)!.parts.count.string);
    const shown = [lbl_rank.string, trophy.file, prizes, encouragement.node.active];
    window.close();
    return shown;
  };
  expect(open({ rank: 2, bonus: { 1000: 500, 1001: 3 } })).toEqual(['2', 'tournamet_result_trophy_runner_up.png', ['x500', 'x3'], false]);
  expect(open({ rank: 12 })).toEqual(['12', 'tournamet_result_trophy_excellence.png', [], true]);
  expect(open({})[0]).toBe('');
});

it('is not shown again to a player who has closed it in the hall', () => {
  client.showScene(false);
  const window = mount(tournamentResultNew, { result: { rank: 1 } });
  window.click('btn_exit');
  expect(client.sent.at(-1)!.name).toBe('cproto.TouneyListReq');
  window.close();
});

it.each([
  [ChannelID.QQ, true],
  [ChannelID.Web, false],
])('shares on channel %i, with a picture of the screen: %s', async (channel, isPictured) => {
  vi.spyOn(sdkconst.sdkMgr.channel, 'getChannelID').mockReturnValue(channel);
  const share = vi.spyOn(Mgr.shareMgr, 'shareAppMessage').mockImplementation(() => {});
  const window = mount(tournamentResultNew, { result: { rank: 1 } });
  const { btn_share } = window.parts;
  window.click('btn_share');
  expect(btn_share.node.active).toBe(!isPictured);
  vi.setSystemTime(Date.now() + 200);
  window.run(0.1);
  await Promise.resolve();
  expect(share).toHaveBeenCalledWith(4, expect.objectContaining({ shareTitle: '麻将比赛夺冠！快来挑战我！' }));
  expect(btn_share.node.active).toBe(true);
  window.close();
});
