import { expect, it, vi } from 'vitest';
import { tap } from '../../../engine/testing';
import { MahjongDef } from '../../model/def/MahjongDef';
import { mahjongReq } from '../../model/msg/MahjongReq';
import { tile } from '../../model/testing/redDragonTable';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import { ActionPanel } from '../../table/panels/ActionPanel';
import { ActionButton } from '../../table/panels/actionButtons';
import type { GameName } from './games';
import { openScene } from './openScene';

const { REQUEST_TYPE_DISCARD_TILE: DISCARD, REQUEST_TYPE_GANG: GANG, REQUEST_TYPE_GIVEUP: PASS, REQUEST_TYPE_WIN: WIN } = MahjongDef;

/** The user waits for 4t and 7t, as soon as he has thrown 9b. */
function openReady(name: GameName) {
  const opened = openScene(name);
  const say = (message: string, fields: object) => {
    opened.say(message, fields);
    for (let i = 0; i < 20; i++) opened.client.wait(100);
  };
  opened.deal('9b 123w 456w 777w 11b 56t');
  const call_tiles = { [tile('4t')]: { multi: 1, hu_types: [1] }, [tile('7t')]: { multi: 1, hu_types: [1] } };
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('9b')]: { call_tiles } } });
  const box = opened.root.findChild('btn_auto_hu')!;
  return { ...opened, say, box };
}

it.each<[GameName, answer: string, isOffered: boolean]>([
  ['mjsc', 'pbmj.MJDiscardAck', true],
  ['mjtdh', 'pbmj.MJDiscardAck', true],
  ['mjdz', 'pbmj.MJDiscardAck', true],
  // only a declared hand wins there
  ['mjhaeb', 'pbmj.MJDiscardAck', false],
  ['mjhaeb', 'pbmj.MJTingAck', true],
  ['mjxl', 'pbmj.MJDiscardAck', false],
])('%s: who waits after %s may leave his hand to the program, also when he comes back in another’s turn: %s', (name, answer, isOffered) => {
  const { say, box, client, root } = openReady(name);
  expect(box.activeInHierarchy).toBe(false);
  say(answer, { seat: 0, tile: tile('9b') });
  const atOnce = box.activeInHierarchy;
  // until that has been shown
  client.wait(5000);
  say('pbmj.MJDrawAck', { seat: 1, tile: -1 });
  root.getComponent(MahjongCommonScene)!.playView.refreshView();
  expect([atOnce, box.activeInHierarchy]).toEqual([isOffered, isOffered]);
});

it.each<[GameName, answer: string, winner: number, isOffered: boolean]>([
  ['mjhaeb', 'pbmj.MJTingAck', 0, false],
  ['mjsc', 'pbmj.MJDiscardAck', 0, false],
  // he plays on
  ['mjsc', 'pbmj.MJDiscardAck', 2, true],
])('%s: who waits after %s may still leave his hand to the program once seat %i has won: %s', (name, answer, seat, isOffered) => {
  const { say, box, client, root } = openReady(name);
  say(answer, { seat: 0, tile: tile('9b') });
  // until that has been shown
  client.wait(5000);
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('4t'), hu_data: [{ seat, hu_types: [], multi: 1, tiles: [] }] });
  const shown = [box.activeInHierarchy];
  root.getComponent(MahjongCommonScene)!.playView.refreshView();
  expect([...shown, box.activeInHierarchy]).toEqual([isOffered, isOffered]);
});

it('plays the hand of who has ticked it, until he passes a win himself', () => {
  const { say, box, offer, client, root } = openReady('mjsc');
  const sent = vi.spyOn(mahjongReq, 'sendMahjongRequest');
  const isOn = () => [box.activeInHierarchy, box.getChildByName('on')!.active];
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
  tap(box.convertToWorldSpaceAR({ x: 0, y: 0 }));
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('8b') });
  offer(DISCARD, 6);
  expect(isOn()).toEqual([true, true]);
  client.wait(600);
  expect(sent.mock.lastCall).toEqual([0, 6, DISCARD, tile('8b')]);
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('4t') });
  offer(WIN | PASS, 7);
  root.findChild('actionPanel')!.getComponent(ActionPanel)!.clickBtn(ActionButton.BTN_PASS);
  expect(isOn()).toEqual([true, false]);
  client.wait(2000);
  expect(sent.mock.lastCall).toEqual([0, 7, PASS, undefined]);
});

it("doesn't turn the clock to the player when it has passed for him", () => {
  const { say, box, offer, root } = openReady('mjsc');
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
  tap(box.convertToWorldSpaceAR({ x: 0, y: 0 }));
  say('pbmj.MJDrawAck', { seat: 1, tile: -1 });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('7w') });
  const sent = vi.spyOn(mahjongReq, 'sendMahjongRequest');
  offer(GANG | PASS, 7);
  expect(sent.mock.lastCall).toEqual([0, 7, PASS, undefined]);
  expect([0, 1, 2, 3].filter(side => root.findChild(`light${side}`)!.active)).toEqual([MahjongDef.Side.SIDE_RIGHT]);
});

it('answers nothing for a tick that was on its way before the user could see what he is asked', () => {
  const { say, box, offer, client } = openReady('mjsc');
  const sent = vi.spyOn(mahjongReq, 'sendMahjongRequest').mockClear();
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('7w') });
  offer(GANG | PASS, 7);
  const tickAfter = (ms: number) => {
    client.wait(ms);
    tap(box.convertToWorldSpaceAR({ x: 0, y: 0 }));
    return [box.getChildByName('on')!.active, sent.mock.calls.length];
  };
  expect([tickAfter(100), tickAfter(1000)]).toEqual([
    [false, 0],
    [true, 1],
  ]);
});
