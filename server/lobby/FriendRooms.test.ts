import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { Hand } from '../table/Hand';
import { Questions } from '../table/Questions';
import { seededRandom } from '../table/random';
import { ManualClock } from '../testing/ManualClock';
import type { Fields } from '../transport/Connection';
import type { Player } from './Player';
import type { FriendRoom, RoomPlan } from './FriendRoom';
import type { EndedRoom } from './EndedRooms';
import { FriendRooms } from './FriendRooms';
import { MATCHES } from './matches';

const roomMatch = (game: string) => MATCHES.find(match => match.game === game && match.type === 'fdtable')!;
const plan = (rest: Partial<RoomPlan> = {}): RoomPlan => ({
  match: roomMatch('mjxl'),
  hands: 4,
  playerCount: 4,
  rules: { jushu: 4 },
  desn: '4局',
  ...rest,
});
const person = (uid: string) => ({ uid, nickname: uid, avatar: '1', items: {}, equipped: {} }) as unknown as Player;
const [ann, ben, eve] = ['1', '2', '3'].map(person) as [Player, Player, Player];

let clock: ManualClock;
let rooms: FriendRooms;
let room: FriendRoom;
/** Outside the hands, by player. */
let told: Record<string, { name: string; fields: Fields }[]>;
/** What the table itself says. */
let hands: Record<string, Fields[]>;

const say = (player: Player, name: string, fields: Fields = {}) => {
  const { id: matchid, serverId: serverid } = room.plan.match;
  rooms.handle(player, { name: `cproto.${name}`, fields, route: '', id: 0, matchid, serverid, tableid: room.number });
};
const last = (player: Player, name: string) => told[player.uid]!.findLast(message => message.name === `cproto.${name}`)?.fields;
const heardSince = (player: Player, act: () => void) => {
  const before = told[player.uid]!.length;
  act();
  return told[player.uid]!.slice(before).map(({ name }) => name.slice('cproto.'.length));
};
/** What the player heard last about who is there. */
const standingOf = (player: Player) =>
  hands[player.uid]!.map(({ msg }) => JSON.parse(Buffer.from(String(msg), 'base64').toString()).ack).findLast(
    ({ trust }) => trust !== undefined,
  );
const isPlaying = () => (last(ann, 'GameBeginAck')?.cur_game_count ?? 0) !== (last(ann, 'GameOverAck')?.cur_game_count ?? 0);
const playHand = (...people: Player[]) => {
  for (const player of people) say(player, 'GameReadyReq');
  while (!isPlaying()) clock.runNext();
  while (isPlaying()) clock.runNext();
};

function open(rest?: Partial<RoomPlan>): void {
  room = rooms.create(ann, plan(rest));
  say(ann, 'EnterGameReq');
}
const join = (player: Player, number = room.number, address = 'home') => rooms.join(player, number, address);
function joinBen(): void {
  join(ben);
  say(ben, 'EnterGameReq');
}

/** Whose hands counted for tasks and the like. */
let counted: string[];
/** On disk, as text by key. */
let disk: Map<string, string>;

/** What isn't on disk is lost. */
function startServer(): void {
  const unsaved = new Map<string, EndedRoom | undefined>();
  const records = {
    changed: (key: string, record: EndedRoom) => void unsaved.set(key, record),
    removed: (key: string) => void unsaved.set(key, undefined),
  };
  rooms = new FriendRooms({ clock, random: seededRandom(5), botDelay: () => 0 }, records);
  const lobby = {
    log: (_area: string, text: string) => expect(text).toContain('Error: broken by a test'),
    send: (uid: string, name: string, fields: Fields) =>
      void (name === 'cproto.TableMsgAck' ? hands[uid]!.push(fields) : told[uid]!.push({ name, fields })),
    find: (uid: string) => [ann, ben, eve].find(player => player.uid === uid),
    activities: { handPlayed: ({ uid }: Player) => void counted.push(uid) },
    saveFor() {
      for (const [key, record] of unsaved) {
        if (record) disk.set(key, JSON.stringify(record));
        else disk.delete(key);
      }
      unsaved.clear();
    },
  };
  rooms.attach(
    lobby,
    [...disk.values()].map(text => JSON.parse(text) as EndedRoom),
  );
}

beforeEach(() => {
  clock = new ManualClock();
  told = { 1: [], 2: [], 3: [] };
  hands = { 1: [], 2: [], 3: [] };
  counted = [];
  disk = new Map();
  startServer();
});

it.each([
  ['mjxl', 4],
  ['mjsc', 3],
  ['mjtdh', 4],
  ['mjdz', 4],
  ['mjhaeb', 4],
])('plays %s from the first hand to the total result', (game, playerCount) => {
  open({ match: roomMatch(game), playerCount });
  joinBen();
  for (let hand = 1; hand <= 4; hand++) {
    playHand(ann, ben);
    expect(last(ben, 'FDRoundResultAck')).toMatchObject({ cur_game_count: hand });
  }
  const { scores, player_data, rounds, ...result } = last(ben, 'FDResultAck') as Record<string, Record<string, string | number>>;
  expect(result).toEqual({ tableid: room.number, game_count: 4, owner_id: ann.uid, desn: '4局' });
  const won = Object.entries(scores!) as [string, number][];
  expect(won).toHaveLength(playerCount);
  const perHand = (rounds as unknown as string[]).map(text => JSON.parse(text) as Record<string, number>);
  for (const [uid, score] of won) expect(perHand.reduce((sum, hand) => sum + hand[uid]!, 0)).toBe(score);
  expect(won.reduce((sum, [, score]) => sum + score, 0)).toBe(0);
  const counts = Object.values(player_data!).map(text => JSON.parse(String(text)));
  for (const { hu, zimocount, jiepaocount } of counts) expect(hu).toBe(zimocount + jiepaocount);
});

describe('before the first hand', () => {
  beforeEach(() => open());

  it('leaves free places to friends for a while, then fills them', () => {
    say(ann, 'GameReadyReq');
    // time to send the number
    clock.advance(170_000);
    joinBen();
    clock.advance(60_000);
    expect(last(ann, 'GameBeginAck')).toBeUndefined();
    say(ben, 'GameReadyReq');
    expect(heardSince(ben, () => say(ben, 'GameReadyReq'))).toEqual([]);
    clock.advance(10_000);
    expect(last(ann, 'GameBeginAck')).toEqual({ cur_game_count: 1 });
  });

  it('gives the seat of a friend who has disappeared to others after a minute, and to its maker more time', () => {
    joinBen();
    for (const away of [30_000, 59_000]) {
      clock.advance(500);
      rooms.stepAway(ben.uid);
      expect(standingOf(ann)).toMatchObject({ seat: 1, trust: true });
      clock.advance(away);
      say(ben, 'EnterGameReq');
      expect(standingOf(ann)).toMatchObject({ seat: 1, trust: false });
    }
    clock.advance(60_000);
    rooms.stepAway(ann.uid);
    rooms.stepAway(ben.uid);
    clock.advance(60_000);
    expect([room.has(ben.uid), last(ben, 'GameExitAck')]).toEqual([false, undefined]);
    expect(join(eve)).toBe(room);
    say(eve, 'EnterGameReq');
    clock.advance(600_000);
    expect(last(eve, 'GameDissolveResultAck')).toEqual({ dissovle: true });
  });

  it('lets nobody flood the others’ lines', () => {
    joinBen();
    const heard = () => hands[ann.uid]!.length + told[ann.uid]!.length;
    let before = heard();
    for (let i = 0; i < 1000; i++) {
      if (i % 2) rooms.stepAway(ben.uid);
      say(ben, 'EnterGameReq');
    }
    rooms.stepAway(ben.uid);
    clock.advance(1000);
    expect(heard() - before).toBe(1);
    expect(standingOf(ann)).toMatchObject({ seat: 1, trust: true });

    before = heard();
    const comeAndGo = () => {
      for (let i = 0; i < 1000; i++) {
        rooms.leave(ben.uid);
        join(ben);
      }
    };
    expect(comeAndGo).toThrow('过于频繁');
    expect(heard() - before).toBeLessThan(25);
    clock.advance(60_000);
    expect(join(ben)).toBe(room);
  });

  it('shows no two players with the same picture', () => {
    joinBen();
    for (const player of [ann, ben]) say(player, 'GameReadyReq');
    clock.advance(10_000);
    const faces = told[ann.uid]!.filter(({ name }) => name === 'cproto.TablePlayerAck').map(({ fields }) => fields.avatar);
    expect(new Set(faces).size).toBe(4);
  });

  it('lets a friend go, and ends when its maker goes', () => {
    joinBen();
    expect(heardSince(ann, () => rooms.leave(ben.uid))).toEqual(['GameExitAck']);
    expect(room.has(ben.uid)).toBe(false);
    joinBen();
    expect(heardSince(ben, () => rooms.leave(ann.uid))).toEqual(['GameDissolveResultAck']);
    expect(() => join(ben)).toThrow('房间不存在或已解散');
  });

  it('refuses who can’t sit down', () => {
    expect(() => join(ben, 1)).toThrow('房间不存在或已解散');
    expect(() => rooms.create(ann, plan())).toThrow(`您还在${room.number}号房间里`);
    for (const uid of ['4', '5', '6']) join(person(uid));
    expect(() => join(ben)).toThrow('坐满');
    expect(join(ann)).toBe(room);
  });

  it('is found by nobody who tries numbers, with however many new guests', () => {
    const tryNumbers = (player: Player, address: string, count = 10) => {
      for (let i = 0; i < count; i++) expect(() => join(player, i, address)).toThrow('房间不存在或已解散');
    };
    tryNumbers(person('4'), 'school', 5);
    tryNumbers(person('5'), 'school', 5);
    expect(() => join(person('6'), room.number, 'school')).toThrow('稍后再试');
    const known = { ...eve, handsPlayed: { 201: 1 } };
    tryNumbers(known, 'school', 9);
    expect(join(ben, room.number, 'elsewhere')).toBe(room);
    expect(join(ben, room.number, 'school')).toBe(room);
    tryNumbers(known, 'elsewhere', 1);
    expect(() => join(known, room.number, 'elsewhere')).toThrow('稍后再试');
    clock.advance(60_000);
    expect(join(known, room.number, 'school')).toBe(room);
  });

  it('is forgotten at once, and so is who was called elsewhere', () => {
    rooms.goElsewhere(ann.uid);
    expect(rooms.resume(ann.uid)).toBe(false);
    for (let i = 0; i < 5; i++) {
      rooms.leave(ann.uid);
      open();
    }
    expect(rooms.resume(ann.uid)).toBe(true);
    expect(rooms['rooms'].size).toBe(1);
  });
});

describe('once the first hand has begun', () => {
  beforeEach(() => {
    open();
    joinBen();
    for (const player of [ann, ben]) say(player, 'GameReadyReq');
    clock.advance(10_000);
  });

  it('is closed to others, and nobody can just leave', () => {
    expect(() => join(eve)).toThrow('已经开始');
    expect(() => rooms.leave(ann.uid)).toThrow('解散投票');
  });

  it('ends by a vote that nobody refuses', () => {
    say(ben, 'GameDissolveReq', { agree: false });
    say(eve, 'GameDissolveReq', { agree: true });
    expect(last(ann, 'GameDissolveAck')).toBeUndefined();

    say(ben, 'GameDissolveReq', { agree: true });
    expect(last(ann, 'GameDissolveAck')).toMatchObject({ seat: 1, agreed: { 1: true, 2: true, 3: true } });
    say(ann, 'GameDissolveReq', { agree: false });
    expect(last(ben, 'GameDissolveAck')).toMatchObject({ agreed: { 0: false } });
    expect(last(ben, 'GameDissolveResultAck')).toEqual({ dissovle: false });
    expect(() => say(ben, 'GameDissolveReq', { agree: true })).toThrow('120秒后');

    say(ann, 'GameDissolveReq', { agree: true });
    clock.advance(121_000);
    expect(last(ben, 'GameDissolveResultAck')).toEqual({ dissovle: true });
    expect(last(ben, 'FDResultAck')).toMatchObject({ game_count: 0, scores: { 1: 0, 2: 0 } });
  });

  it('plays on only when a vote is over', () => {
    const heard = () => hands[ann.uid]!.length;
    say(ben, 'GameDissolveReq', { agree: true });
    const before = heard();
    clock.advance(119_000);
    expect(heard()).toBe(before);
    say(ann, 'GameDissolveReq', { agree: false });
    clock.advance(17_000);
    expect(heard()).toBeGreaterThan(before);
    clock.advance(103_000);
    say(ben, 'GameDissolveReq', { agree: true });
    expect(last(ann, 'GameDissolveAck')).toMatchObject({ seat: 1 });
  });

  it('tells of a friend who comes and goes by the hundred only now and then, and plays for him once he stays away', () => {
    const before = hands[ann.uid]!.length;
    for (let i = 0; i < 1000; i++) {
      rooms.stepAway(ben.uid);
      say(ben, 'EnterGameReq');
    }
    expect(hands[ann.uid]!.length - before).toBeLessThan(10);
    rooms.stepAway(ben.uid);
    clock.advance(1000);
    expect(standingOf(ann)).toMatchObject({ seat: 1, trust: true });
  });

  it.each([
    ['is back in a hand that has begun meanwhile', false],
    ['stays away from a hand that ends meanwhile', true],
  ])('tells the others in the end that a friend on a shaky line %s', (_case, isAway) => {
    const { hand } = (room['table'] as unknown as { table: { hand: Hand } }).table;
    if (!isAway) {
      hand.tools.onEnd();
      say(ann, 'GameReadyReq');
    }
    rooms.stepAway(ben.uid);
    say(ben, 'EnterGameReq');
    if (!isAway) say(ben, 'GameReadyReq');
    clock.advance(100);
    rooms.stepAway(ben.uid);
    if (isAway) hand.tools.onEnd();
    clock.advance(400);
    if (!isAway) say(ben, 'EnterGameReq');
    clock.advance(1000);
    expect([isPlaying(), standingOf(ann)]).toMatchObject([!isAway, { seat: 1, trust: isAway }]);
  });

  it('leads a player back in every phase', () => {
    const comeBack = () =>
      heardSince(ben, () => {
        rooms.stepAway(ben.uid);
        expect(rooms.resume(ben.uid)).toBe(true);
        say(ben, 'EnterGameReq');
      });
    const atTable = ['StartClientAck', 'EnterGameAck', ...Array(4).fill('TablePlayerAck'), 'HisBeginAck', 'HisEndAck'];
    expect(comeBack()).toEqual(atTable);
    say(ann, 'GameDissolveReq', { agree: true });
    expect(comeBack()).toEqual([...atTable, 'GameDissolveAck']);
    say(ben, 'GameDissolveReq', { agree: false });
    while (isPlaying()) clock.runNext();
    expect(comeBack()).toEqual([...atTable, 'FDRoundResultAck', 'GameReadyAck', 'GameReadyAck']);
    say(ann, 'GameDissolveReq', { agree: true });
    say(ben, 'GameDissolveReq', { agree: true });
    expect(comeBack()).toEqual([...atTable.slice(0, -2), 'FDResultAck']);
    expect(rooms.isPresent(ben.uid)).toBe(true);
    rooms.leave(ben.uid);
    expect([rooms.resume(ben.uid), rooms.isPresent(ben.uid)]).toEqual([false, false]);
  });

  it('keeps the seat of a player who was called elsewhere, until he comes back by its number', () => {
    rooms.goElsewhere(ben.uid);
    expect(rooms.resume(ben.uid)).toBe(false);
    join(ben).sendStart(ben.uid);
    say(ben, 'EnterGameReq');
    expect(rooms.resume(ben.uid)).toBe(true);
  });

  it('waits for a player who is away, but not for long, and counts the hand for who has played it', () => {
    rooms.stepAway(ben.uid);
    while (isPlaying()) clock.runNext();
    expect(counted).toEqual([ann.uid]);
    say(ann, 'GameReadyReq');
    clock.advance(29_000);
    expect(last(ann, 'GameBeginAck')).toEqual({ cur_game_count: 1 });
    clock.advance(1000);
    expect(last(ann, 'GameBeginAck')).toEqual({ cur_game_count: 2 });
  });

  it('goes on without somebody who never gets ready and refuses to end it', () => {
    while (isPlaying()) clock.runNext();
    say(ann, 'GameReadyReq');
    clock.advance(40_000);
    rooms.stepAway(ben.uid);
    say(ben, 'EnterGameReq');
    say(ann, 'GameDissolveReq', { agree: true });
    say(ben, 'GameDissolveReq', { agree: false });
    clock.advance(20_000);
    expect(last(ann, 'GameBeginAck')).toEqual({ cur_game_count: 2 });
  });

  it.each([
    ['in the middle of one', 'ask', () => clock.advance(60_000)],
    ['before a player who comes back', 'welcomeBack', () => (rooms.stepAway(ben.uid), say(ben, 'EnterGameReq'))],
  ] as const)('ends with what its finished hands have brought when its table fails %s', (_when, step, goOn) => {
    while (isPlaying()) clock.runNext();
    const { scores } = last(ann, 'FDRoundResultAck')!;
    for (const player of [ann, ben]) say(player, 'GameReadyReq');
    vi.spyOn(Questions.prototype, step).mockImplementationOnce(() => {
      throw new Error('broken by a test');
    });
    expect(heardSince(ben, goOn).slice(-2)).toEqual(['GameDissolveResultAck', 'FDResultAck']);
    expect(last(ann, 'FDResultAck')).toMatchObject({ game_count: 1, scores });
    expect(join(ben)).not.toBe(room);
  });

  it('is followed by another room for the same players', () => {
    for (const player of [ann, ben]) say(player, 'GameDissolveReq', { agree: true });
    const next = join(ben);
    expect(next.plan).toBe(room.plan);
    expect(join(ann)).toBe(next);
    expect(() => join(eve)).toThrow('房间不存在或已解散');
  });
});

describe('after a restart of the server', () => {
  const restart = () => {
    rooms.close();
    startServer();
  };

  beforeEach(() => {
    open();
    joinBen();
  });

  it('tells nothing of a room whose first hand wasn’t finished', () => {
    for (const player of [ann, ben]) say(player, 'GameReadyReq');
    clock.advance(10_000);
    expect(isPlaying()).toBe(true);
    restart();
    expect(rooms.resume(ann.uid)).toBe(false);
  });

  it('shows each player once how the finished hands went, and lets them go on in another room', () => {
    playHand(ann, ben);
    const { scores } = last(ann, 'FDRoundResultAck')!;
    for (const player of [ann, ben]) say(player, 'GameReadyReq');
    expect(isPlaying()).toBe(true);
    restart();
    for (const player of [ann, ben]) {
      expect(rooms.resume(player.uid)).toBe(true);
      const heard = heardSince(player, () => say(player, 'EnterGameReq'));
      expect(heard).toEqual(['EnterGameAck', ...Array(4).fill('TablePlayerAck'), 'FDResultAck']);
      expect(last(player, 'FDResultAck')).toMatchObject({ tableid: room.number, game_count: 1, scores });
    }
    rooms.leave(ben.uid);
    restart();
    expect([rooms.resume(ann.uid), rooms.resume(ben.uid)]).toEqual([true, false]);
    const next = join(ann);
    expect(next.plan).toEqual(room.plan);
    expect(join(ben)).toBe(next);
    expect(disk.size).toBe(0);
  });

  it('keeps no result for long', () => {
    playHand(ann, ben);
    restart();
    clock.advance(599_000);
    expect(rooms.resume(ann.uid)).toBe(true);
    clock.advance(1000);
    expect([rooms.resume(ann.uid), disk.size]).toEqual([false, 0]);

    open();
    joinBen();
    playHand(ann, ben);
    rooms.close();
    clock.advance(5 * 3_600_000);
    startServer();
    expect([rooms.resume(ann.uid), disk.size]).toEqual([false, 0]);
  });
});
