import { expect, it } from 'vitest';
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
