import { expect, it, vi } from 'vitest';
import { startClient } from '../../../../test/support/client';
import { mount } from '../../../framework/ui/testing/mount';
import { MatchInfo } from '../../data/MatchInfo';
import switchMatchView from './switchMatchView.prefab';

it('says what going there costs as long as it does', () => {
  const client = startClient();
  client.showScene(false);
  const run = (...running: number[]) =>
    client.say('cproto.MySignupAck', { entries: running.map(match_id => ({ match_id, game_type: 'mjxl', next_start_ts: 1 })) });
  run(4, 5);
  const matchInfo = Object.assign(new MatchInfo(), { matchId: 5, gameTypeString: 'mjxl', matchTypeString: 'schedule' });
  const { parts } = mount(switchMatchView, { matchInfo, go() {} });
  const price = () => parts.tips.string.split('\n')[1];
  const before = price();
  run(5);
  expect([before, price()]).toEqual(['现在过去，就放弃了正在进行的比赛', '现在过去吗？']);
});

it('asks nobody any more to go to a match that has been played to its end without him', () => {
  const client = startClient();
  client.showScene(false);
  client.say('cproto.TouneyListAck', { tounreys: [{ id: 5, name: '满员淘汰赛', game_type: 'mjxl', match_type: 'bus' }] });
  const matchInfo = Object.assign(new MatchInfo(), { matchId: 5, gameTypeString: 'mjxl', matchTypeString: 'bus' });
  const { view } = mount(switchMatchView, { matchInfo, go() {} });
  const hide = vi.spyOn(view, 'hide');
  const end = (name: string) => {
    client.tell('cproto.StageOverAck', { rank: 11, name });
    return hide.mock.calls.length;
  };
  expect([end('快速晋级赛'), end('满员淘汰赛')]).toEqual([0, 1]);
});
