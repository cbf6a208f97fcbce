import { beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { Label } from '../../engine';
import { sdkconst } from '../../framework/sdkconst';
import { mount } from '../../framework/ui/testing/mount';
import { EventId } from '../../network/def/EventDef';
import type { BonusAnswer } from '../coin/AwardCtrl';
import { sampleHand } from '../testing/sampleHand';
import { SAMPLE_MATCH, sampleMatch } from '../testing/sampleTable';
import wheelResultView from './wheelResultView.prefab';

let client: ReturnType<typeof startClient>;

beforeEach(() => {
  client = startClient();
  sampleMatch();
  client.showScene(true);
});

it.each<[string, BonusAnswer]>([
  ['第3名\n获得金币x500', { bonus_type: 'rank', cond: 3, bonus: { 1000: 500 } }],
  ['第4名\n这次没有奖励', { bonus_type: 'rank', cond: 4 }],
  ['获得金币x500', { bonus_type: 'fixed', cond: 3, bonus: { 1000: 500 } }],
])('ends a wheel match with “%s”', (outcome, answer) => {
  sampleHand();
  sdkconst.gameSystemMgr.curGameSystem!.gameData!.bonusRewards = answer;
  const { parts, run } = mount(wheelResultView);
  run(0.1);
  expect([parts.outcome.string, parts.summary.node.findChild('verdict')!.getComponent(Label)!.string]).toEqual([outcome, '本局积分']);
});

it('hands out the prizes of a wheel match, and closes when the player has signed up for another', () => {
  sdkconst.gameSystemMgr.curGameSystem!.gameData!.bonusRewards = { bonus: { 1000: 500 } };
  const fee = { name: '', conds: [{ cond_type: 'fee', cond_vals: { 1000: 800 } }] };
  client.say('cproto.SignListAck', { match_signs: [{ game_type: 'mjhzxl', matchid: SAMPLE_MATCH, sign_conds: [fee] }] });
  const { view, parts, run, click } = mount(wheelResultView);
  expect(parts.price.string).toBe('报名费800金币');
  expect(client.opened.at(-1)).toMatchObject({ name: 'CommonAwardTips.prefab', data: { rewards: [{ dtId: 1000, cbMount: 500 }] } });
  sdkconst.msgCenter.notify(EventId.INSUFFICIENT_BALANCE_MSG);
  expect(client.opened.at(-1)).toMatchObject({ name: 'addHpWindow.prefab', data: { needed: 800 } });
  const hide = vi.spyOn(view, 'hide');
  run(1);
  click('btn_continue');
  const isCovered = () => sdkconst.uiManager.getUIDataByName('loadingView.prefab') !== null;
  expect(isCovered()).toBe(true);
  client.tell('cproto.SignupAck');
  expect([hide.mock.calls.length, isCovered()]).toEqual([1, false]);
});
