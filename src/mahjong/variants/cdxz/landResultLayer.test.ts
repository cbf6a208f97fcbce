import { expect, it } from 'vitest';
import { sdkconst } from '../../../framework/sdkconst';
import type { TipsData } from '../../../framework/ui/UIEnum';
import { ErrorCode } from '../../../network/def/ErrorCode';
import { skipEffects } from '../../effects/testing/skipEffects';
import { tile } from '../../model/testing/redDragonTable';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import { openScene } from '../testing/openScene';

/** The money of these players' wins has been seen, the user's among them. */
function win(winners: number[], wall: number, matchType?: string) {
  const { client, table, deal, say, root } = openScene('mjsc', matchType);
  skipEffects();
  const match = Object.assign(sdkconst.userMatch.matchinfo!, { server_id: 's1' });
  deal('8b 11w 234t 567t 99b 3b 5b 6w');
  client.run(2);
  table.setLeftTileCount(wall);
  say('pbbase.TrustAck', { seat: 0, trust: true });
  for (const seat of winners) say('pbmj.MJHuAck', { pao_seat: 3, tile: tile('1t'), hu_data: [{ seat, hu_types: [20] }] });
  say('pbmj.MJScoreChangeAck', { scores: [1, 0, 0, -1], pao_seat: 3 });
  client.run(2);
  client.sent.splice(0);
  return { client, match, root, say };
}

it.each([
  ['while two others play on', [0, 1], 20, true],
  ['but not when one is left', [0, 1, 2], 20, false],
  ['nor when the wall is empty', [0], 0, false],
  ['nor among friends', [0], 20, false, 'fdtable'],
])('offers the next table and the way out after the player’s win %s', (_case, winners, wall, isOffered, matchType = 'island') => {
  const { root, say } = win(winners, wall, matchType);
  const offered = () => ['waysOn', 'btn_exit'].map(name => root.findChild(name)!.active);
  const atOnce = offered();
  root.getComponent(MahjongCommonScene)!.playView.refreshView();
  expect([atOnce, offered()]).toEqual([
    [isOffered, isOffered],
    [isOffered, isOffered],
  ]);
  say('pbmj.MJResultAck');
  expect(root.findChild('waysOn')!.active).toBe(false);
});

it('asks for one table, also when a slow line makes the player tap again, and for another once the server has refused', () => {
  const { client, match, root } = win([0], 20);
  const ask = () => root.findChild('continueBtn')!.emit('click');
  const isLeaving = () => [sdkconst.uiManager.getUIDataByName('zuZhuo.prefab') !== null, match._keepZuZhuo];
  ask();
  client.run(1);
  // another player has had enough
  client.tell('cproto.GameExitAck', { uid: '9' });
  ask();
  expect(isLeaving()).toEqual([true, true]);
  client.say('cproto.ErrorAck', { code: 2013, message: '现在不能继续' });
  expect(isLeaving()).toEqual([false, false]);
  client.run(1);
  ask();
  client.say('cproto.ErrorAck', { code: ErrorCode.ConfirmContinue, message: '继续吗？' });
  (client.opened.at(-1)!.data as TipsData).okBtnCallback!();
  client.run(1);
  ask();
  // the server's question is answered
  expect(client.sent.map(({ fields }) => fields.confirm)).toEqual([false, false, true]);
});

it('no longer says that the server plays for a player who is through', () => {
  win([0], 20);
  expect(sdkconst.uiManager.getUIDataByName('trustView.prefab')).toBeNull();
});

it.each([
  ['asks back', ErrorCode.ConfirmContinue, 'cproto.ContinueReq'],
  ['finds him too rich for this match', ErrorCode.PlayerBalanceHigh, 'hallScene.prefab'],
])('leads the player on with his yes when the server %s', (_case, code, next) => {
  const { client } = win([0], 20);
  client.say('cproto.ErrorAck', { code, message: '继续吗？' });
  (client.opened.at(-1)!.data as TipsData).okBtnCallback!();
  expect([...client.sent, ...client.opened].map(({ name }) => name)).toContain(next);
});
