import { expect, it } from 'vitest';
import { director, instantiate } from '../../../engine';
import { sdkconst } from '../../../framework/sdkconst';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { openTable, tile } from '../../model/testing/redDragonTable';
import { CDXZ } from './CDXZ';
import landResultLayer from './landResultLayer.prefab';

/** The money of these players' wins has been seen, the user's among them. */
function win(winners: number[], wall: number) {
  const { client, table, deal, say } = openTable(CDXZ);
  const match = Object.assign(new MatchInfo(), { matchId: 1, server_id: 's1', gameTypeString: 'mjsc', matchTypeString: 'island', isPlaying: true }); // prettier-ignore
  sdkconst.userMatch.matchinfo = sdkconst.userMatch.startMatchinfo = match;
  const layer = instantiate(landResultLayer);
  director.canvas.addChild(layer);
  deal('8b 11w 234t 567t 99b 3b 5b 6w');
  table.setLeftTileCount(wall);
  for (const seat of winners) say('pbmj.MJHuAck', { pao_seat: 3, tile: tile('1t'), hu_data: [{ seat, hu_types: [20] }] });
  say('pbmj.MJScoreChangeAck', { scores: [1, 0, 0, -1], pao_seat: 3 });
  for (let i = 0; i < 20; i++) client.wait(100);
  return { client, layer, match };
}

it.each([
  ['while two others play on', [0, 1], 20, true],
  ['but not when one is left', [0, 1, 2], 20, false],
  ['nor when the wall is empty', [0], 0, false],
])('offers the next table after the player’s win %s', (_case, winners, wall, isOffered) => {
  const { layer } = win(winners, wall);
  expect(layer.getChildByName('waysOn')!.active).toBe(isOffered);
  layer.destroy();
});

it('stays at the table when the server has no other, and asks again at the next tap', () => {
  const { client, layer, match } = win([0], 20);
  const ask = () => layer.findChild('continueBtn')!.emit('click');
  const isLeaving = () => [sdkconst.uiManager.getUIDataByName('zuZhuo.prefab') !== null, match._keepZuZhuo];
  ask();
  expect(isLeaving()).toEqual([true, true]);
  client.say('cproto.ErrorAck', { code: 2013, message: '现在不能继续' });
  expect(isLeaving()).toEqual([false, false]);
  client.run(1);
  ask();
  expect(client.sent.map(({ name }) => name)).toEqual(['cproto.ContinueReq', 'cproto.ContinueReq']);
  layer.destroy();
});
