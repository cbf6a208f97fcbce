import { expect, it, vi } from 'vitest';
import { sdkconst } from '../../../framework/sdkconst';
import type { RoomResult } from '../../../services/fdroom/RoomResult';
import { dealBeforeEach, game, isOpen, root, say } from '../testing/dealtHand';

dealBeforeEach('fdtable');

it.each([
  ['no longer shows a vote on its end that is over', false],
  ['shows a vote on its end that still runs', true],
])('friends’ table %s to a player whose line was lost', (_name, isRunning) => {
  const { client } = game;
  const vote = { starttime: 0, endtime: 120, seat: 0, agreed: { 0: true } };
  client.tell('cproto.GameDissolveAck', vote);
  client.tell('cproto.EnterGameAck');
  if (isRunning) client.tell('cproto.GameDissolveAck', vote);
  expect(isOpen('fdchoosedismissview')).toBe(isRunning);
});

it.each([
  ['before the first hand', false, '房主提前解散了房间!', true],
  ['later', true, '房间解散成功!', false],
])('when friends have closed their room %s, tells so, and leads to the hall where no result comes', (_case, hasBegun, told, leaves) => {
  const { client, table } = game;
  client.tell('cproto.TablePlayerAck', { uid: '2', seat: 1, nickname: 'Ann' });
  table.gameStart = hasBegun;
  client.tell('cproto.GameDissolveResultAck', { dissovle: true });
  const isLeaving = client.opened.some(({ name }) => name === 'hallScene.prefab');
  expect([client.toasts, isLeaving]).toEqual([[told], leaves]);
});

it('lets no vote lie over the result of a room that has ended meanwhile', () => {
  const { client } = game;
  client.tell('cproto.TablePlayerAck', { uid: '2', seat: 1, nickname: 'Ann' });
  client.tell('cproto.GameDissolveAck', { starttime: 0, endtime: 120, seat: 0, agreed: { 0: true } });
  client.tell('cproto.FDResultAck', { game_count: 1, scores: { 2: 8, 3: -8 } });
  expect([isOpen('fdchoosedismissview'), isOpen('fdTotalResult')]).toEqual([false, true]);
});

it('closes the vote on a room’s end as soon as a friend is against it, and names him', () => {
  const { client } = game;
  client.tell('cproto.TablePlayerAck', { uid: '2', seat: 1, nickname: 'Ann' });
  const asked = [{ 0: true }, { 0: true, 1: false }].map(agreed => {
    client.tell('cproto.GameDissolveAck', { starttime: 0, endtime: 120, seat: 0, agreed });
    return isOpen('fdchoosedismissview');
  });
  expect([asked, client.toasts]).toEqual([[true, false], ['Ann拒绝解散，牌局继续！']]);
});

it.each([
  ['who is back', () => say('pbbase.TrustAck', { seat: 2, trust: false })],
  [
    'who came back while the player’s own line was lost',
    () => {
      for (const name of ['EnterGameAck', 'HisBeginAck', 'HisEndAck']) game.client.tell(`cproto.${name}`);
    },
  ],
  [
    'whose seat somebody else has in the next hand',
    () => {
      game.client.tell('cproto.TablePlayerAck', { uid: '900002', seat: 2 });
      game.client.tell('cproto.GameBeginAck');
      game.client.wait(1000);
      game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
    },
  ],
])('no longer marks a friend as away %s', (_case, happen) => {
  const isMarked = () => root.findChild('away')!.active;
  say('pbbase.TrustAck', { seat: 2, trust: true });
  const before = isMarked();
  happen();
  expect([before, isMarked()]).toEqual([true, false]);
});

it.each([[['GameReadyAck']], [['GameBeginAck', 'GameOverAck']]])(
  'leaves the menu to a friend who has looked at another app between two hands, and missed %s',
  missed => {
    const { client } = game;
    client.tell('cproto.GameOverAck');
    for (const name of missed) client.say(`cproto.${name}`);
    game.game._onSwitchFront();
    expect(root.findChild('btn_menu')!.activeInHierarchy).toBe(true);
  },
);

it('names the maker and every player of a friends’ room at its end, also where the server leaves them out', () => {
  const { client } = game;
  Object.assign(sdkconst.userMatch.startMatchinfo!, { creator: '3' });
  client.tell('cproto.TablePlayerAck', { uid: '2', seat: 1, nickname: '' });
  client.tell('cproto.FDResultAck', { game_count: 1, scores: { 2: 8, 3: -8 } });
  const { result } = client.opened.findLast(({ name }) => name === 'fdTotalResult.prefab')!.data as { result: RoomResult };
  expect([result.ownerId, result.players[0].nickName]).toEqual(['3', '玩家2']);
});

it('tells the time at which a room ended, also to a player who loads the page again later', () => {
  const now = vi.spyOn(Date, 'now');
  game.client.tell('cproto.TablePlayerAck', { uid: '2', seat: 1, nickname: 'Ann' });
  const [first, later] = [60_000, 90_000].map(moment => {
    now.mockReturnValue(moment);
    game.client.tell('cproto.FDResultAck', { game_count: 1, scores: { 2: 8, 3: -8 } });
    return (game.client.opened.findLast(({ name }) => name === 'fdTotalResult.prefab')!.data as { result: RoomResult }).result.endedAt;
  });
  expect(later).toBe(first);
});
