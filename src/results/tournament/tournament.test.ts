import { beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { Label } from '../../engine';
import { tap } from '../../engine/testing';
import { ChannelID } from '../../framework/ChannelID';
import { sdkconst } from '../../framework/sdkconst';
import { ItemCell } from '../../framework/ui/widgets/itemCell';
import { Mgr } from '../../hall/Mgr';
import { mount } from '../../framework/ui/testing/mount';
import { SAMPLE_MATCH, sampleStage } from '../testing/sampleTable';
import tournamentResult from './tournamentResult.prefab';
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
    const { lbl_match, lbl_score, lbl_rank, trophy, award_layout, encouragement, btn_share } = window.parts;
    expect(award_layout.opacity).toBe(255);
    const prizes = award_layout.children.map(cell => cell.getComponent(ItemCell)!.parts.count.string);
    const shown = [
      lbl_match.string + lbl_score.string,
      lbl_rank.string,
      trophy.file,
      prizes,
      encouragement.node.active,
      btn_share.node.getChildByName('des')!.getComponent(Label)!.string,
    ];
    window.close();
    return shown;
  };
  const second = { name: '晋级赛', score: 3400, rank: 2, bonus: { 1000: 500, 1001: 3 } };
  expect(open(second)).toEqual(['晋级赛积分 3,400', '2', 'tournamet_result_trophy_runner_up.png', ['x500', 'x3'], false, '炫耀一下']);
  expect(open({ rank: 1 })[2]).toBe('tournamet_result_trophy_champion.png');
  expect(open({ rank: 12 })).toEqual(['', '12', 'tournamet_result_trophy_excellence.png', [], true, '分享']);
  expect(open({})[1]).toBe('');
});

it.each([
  ['diploma_champion_1.mp3', { rank: 1 }],
  ['diploma_runnerup_1.mp3', { rank: 2 }],
  ['diploma_third_1.mp3', { rank: 3 }],
  ['diploma_superior_1.mp3', { rank: 7, bonus: { 1000: 500 } }],
  ['diploma_tryhard_1.mp3', { rank: 7 }],
])('says %s in the older layout, shows the prizes, and offers the next match that begins when it is full', (voice, result) => {
  const speak = vi.spyOn(sdkconst.audioMgr, 'playEffectRandom').mockImplementation(() => {});
  const match = { id: SAMPLE_MATCH, game_type: 'mjhzxl', match_type: 'bus', serverid: 'bus-1', name: '淘汰赛' };
  client.say('cproto.TouneyListAck', { tounreys: [match] });
  const { parts, click, run } = mount(tournamentResult, result);
  expect([speak.mock.calls[0]![0][0], parts.node_rewards.children.length]).toEqual([voice, 'bonus' in result ? 1 : 0]);
  expect(parts.sp_light_node.node.active).toBe(result.rank <= 3);
  run(1);
  expect(parts.btn_continue.node.active).toBe(true);
  click('btn_continue');
  expect(client.sent.at(-1)).toMatchObject({ name: 'cproto.SignupReq', route: 'bus.player.message', scope: { matchid: SAMPLE_MATCH } });
});

it('names the player and the day on the diploma of the older layout', () => {
  vi.setSystemTime(new Date(2027, 0, 15, 20, 5));
  sdkconst.userinfo.nickName = '阿榕';
  const { lb_playername, lb_time } = mount(tournamentResult, { rank: 1 }).parts;
  expect([lb_playername.string, lb_time.string]).toEqual(['阿榕', '2027-01-15 20:05']);
});

it('lies over what the player was at in the hall, stays for a finger that was on its way to it, and isn’t shown again once closed', () => {
  client.showScene(false);
  const window = mount(tournamentResultNew, { result: { rank: 1 } });
  const place = window.parts.btn_exit.node.convertToWorldSpaceAR();
  const isAskedAfter = (seconds: number) => {
    client.run(seconds);
    tap(place);
    return client.sent.some(({ name }) => name === 'cproto.TouneyListReq');
  };
  expect([window.view.isCloseOtherView, ...[0.1, 2].map(isAskedAfter)]).toEqual([false, false, true]);
  window.close();
});

it.each([
  [ChannelID.QQ, true, 1, '麻将比赛夺冠！快来挑战我！'],
  [ChannelID.Web, false, 5, '麻将比赛第5名，快来围观！'],
])('shares on channel %i, with a picture of the screen: %s', async (channel, isPictured, rank, shareTitle) => {
  vi.spyOn(sdkconst.sdkMgr.channel, 'getChannelID').mockReturnValue(channel);
  const share = vi.spyOn(Mgr.shareMgr, 'shareAppMessage').mockImplementation(() => {});
  const window = mount(tournamentResultNew, { result: { rank } });
  const { btn_share } = window.parts;
  window.click('btn_share');
  expect(btn_share.node.active).toBe(!isPictured);
  vi.setSystemTime(Date.now() + 200);
  window.run(0.1);
  await Promise.resolve();
  expect(share).toHaveBeenCalledWith(4, expect.objectContaining({ shareTitle }));
  expect(btn_share.node.active).toBe(true);
  window.close();
});
