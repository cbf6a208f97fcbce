import { expect, it } from 'vitest';
import { director, Label, Sprite } from '../../../engine';
import { time } from '../../../framework/timer/ZorvTime';
import { currentTable } from '../../model/currentTable';
import { MahjongDef } from '../../model/def/MahjongDef';
import { tile, tiles } from '../../model/testing/redDragonTable';
import { dealBeforeEach, game, playView, say } from '../testing/dealtHand';

const { REQUEST_TYPE_DISCARD_TILE: DISCARD, REQUEST_TYPE_PENG: PENG } = MahjongDef;

dealBeforeEach();

const secondsShown = () =>
  ['countdown', 'lastSeconds'].map(name => playView.widgets.tableClock!.node.findChild(name)!.getComponent(Label)!.string).join('');

it('goes on with the seconds that are left when the table is shown anew', () => {
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  expect(secondsShown()).toBe('14');
  for (let i = 0; i < 6; i++) game.client.wait(1000);
  playView.refreshView();
  expect(secondsShown()).toBe('8');
});

it.each([
  ['tells the dealer that he begins', '8b 11w 234t 567t 99b 3b 5b 6w', true, '14'],
  ['gives him longer for a good start, which tells it as well', '8b 111w 222t 567t 99b 3b 5b', false, '16'],
])('%s', (_case, own, isTold, seconds) => {
  game.deal(own);
  game.client.run(2);
  game.offer(DISCARD);
  const isShown = game.client.opened.some(({ name }) => name === 'dealerview.prefab');
  expect([isShown, secondsShown()]).toEqual([isTold, seconds]);
});

it('shows whose turn it is to a player who was away while the missing suits were told', () => {
  say('pbmj.MJGameStartAck', { banker: 1, tile_count: 114, scores: [1000, 1000, 1000, 1000], property: '15,10,0,3,0,512' });
  say('pbmj.MJOpenDoorAck', { seat: 0, tiles: tiles('11w 234t 567t 99b 3b 5b 6w') });
  game.say('pbmj.MJDingQueResultAck', { colors: [2, 0, 1, 2] });
  game.client.sayAtTable('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  game.client.sayAtTable('pbmj.MJDrawAck', { seat: 0, tile: tile('8b') });
  director.show();
  // all of it at once, not one after the other
  expect(game.hand()).toContain(tile('8b'));
  game.client.wait(2000);
  const { node } = playView.widgets.tableClock!;
  expect([0, 1, 2, 3].filter(side => node.findChild(`light${side}`)!.active)).toEqual([MahjongDef.Side.SIDE_BOTTOM]);
  // the dealer sits in the east
  expect(node.findChild(`wind${MahjongDef.Side.SIDE_RIGHT}`)!.getComponent(Sprite)!.file).toBe('wind_0.png');
});

it('counts no second while friends vote on closing their room', () => {
  const wait = (seconds: number) => {
    for (let i = 0; i < seconds; i++) game.client.wait(1000);
    director.tick(0);
    return secondsShown();
  };
  game.offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE);
  expect(wait(4)).toBe('10');
  currentTable()!.setDissolveInfo({ '@type': '', starttime: 0, endtime: 0, seat: 1, agreed: { 1: true } });
  expect(wait(30)).toBe('10');
  playView.refreshView();
  expect(secondsShown()).toBe('10');
  currentTable()!.clearDissolve();
  playView.refreshView();
  expect(wait(3)).toBe('7');
});

it.each([
  ['a turn', 'pbmj.MJRequestAck', { request_type: DISCARD }, 12, '2'],
  ['a turn whose time is over', 'pbmj.MJRequestAck', { request_type: DISCARD }, 16, '1'],
  ['a claim', 'pbmj.MJRequestAck', { request_type: PENG }, 7, '2'],
  ['the exchange', 'pbmj.MJSwapTilesAck', {}, 12, '2'],
  ['the missing suit', 'pbmj.MJDingQueAck', {}, 12, '2'],
])('counts %s from when the server asked, however late that is heard', (_case, name, fields, ago, shown) => {
  game.say(name, { seat: 0, requestid: 5, start_time: time.getCurrentServerTime() - 1000 * ago, ...fields });
  expect(secondsShown()).toBe(shown);
  playView.refreshView();
  expect(secondsShown()).toBe(shown);
});
