import { beforeEach, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { director, Label, type Node, Sprite } from '../../engine';
import { advance, settlingCount, tap } from '../../engine/testing';
import { sdkconst } from '../../framework/sdkconst';
import { mount } from '../../framework/ui/testing/mount';
import { host } from '../../host';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import { EventId } from '../../network/def/EventDef';
import fdTotalResult from '../../results/fdroom/fdTotalResult.prefab';
import { sampleRoom } from '../../results/testing/sampleTable';
import { GameType, GameUtil } from '../../services/def/GameDef';
import { roomHistory } from '../../services/fdroom/RoomResult';
import createRoom from './createroomview.prefab';
import history from './fdhistoryview.prefab';
import ticket from './friendinfoview.prefab';
import joinRoom from './joinroomview.prefab';

let client: ReturnType<typeof startClient>;
const last = () => client.sent.at(-1)!;
const friendRooms = (game_type: string) =>
  client.say('cproto.TouneyListAck', { tounreys: [{ id: 490, game_type, match_type: 'fdtable', serverid: `fdtable-${game_type}` }] });

beforeEach(() => {
  host.storage.clear();
  client = startClient();
});

it('finds a room by its number, and tells why it can’t be entered', async () => {
  const { parts, click } = mount(joinRoom);
  const type = (digits: string) => {
    for (const digit of digits) parts.sheet.node.getChildByName(`key${digit}`)!.emit('click');
  };
  type('77');
  click('clearBtn');
  type('48291');
  expect(client.sent).toEqual([]);
  click('eraseBtn');
  director.dispatchKey('1');
  director.dispatchKey('Backspace');
  director.dispatchKey('0');
  type('3');
  expect(last()).toMatchObject({ name: 'cproto.FDTableMatchReq', fields: { tableid: 482903 } });
  type('7');
  expect(client.sent).toHaveLength(1);
  client.respond(1, 'cproto.ErrorAck', { code: 9003, message: '房间不存在或已解散' });
  expect(parts.note.string).toBe('房间不存在或已解散');
  type('482913');
  expect(client.sent).toHaveLength(2);
});

it('lets late answers leave alone the number that is being typed by then', () => {
  const { parts, view, close } = mount(joinRoom);
  for (const digit of '482913') director.dispatchKey(digit);
  // opened again
  view.show();
  client.tell('cproto.FDTableMatchAck', { tableid: 482913, game_type: 'mjxl', match_type: 'fdtable' });
  director.dispatchKey('7');
  client.wait(9000);
  expect(parts.slots.children[0]!.children[0]!.getComponent(Label)!.string).toBe('7');
  client.respond(1, 'cproto.ErrorAck', { code: 9003, message: '房间不存在或已解散' });
  expect(parts.note.string).toBe('请输入六位房间号');
  close();
});

it('tells nobody that the server is silent while it leads him to his room over a slow line', () => {
  const { parts, close } = mount(joinRoom);
  for (const digit of '482913') director.dispatchKey(digit);
  client.wait(4000);
  client.tell('cproto.FDTableMatchAck', { tableid: 482913, game_type: 'mjxl', match_type: 'fdtable' });
  client.wait(7000);
  expect(parts.note.string).toBe('找到房间，正在进入…');
  client.wait(2000);
  expect(parts.note.string).toBe('服务器没有回应，请再试一次');
  close();
});

it('lets the player try again when the answer went down with the connection', async () => {
  const join = mount(joinRoom);
  for (const digit of '482913') director.dispatchKey(digit);
  client.wait(10_000);
  expect(join.parts.note.string).toBe('服务器没有回应，请再试一次');
  for (const digit of '482913') director.dispatchKey(digit);
  expect(client.sent).toHaveLength(2);
  join.close();

  const create = mount(createRoom);
  friendRooms(create.parts.games.chosen);
  create.click('createBtn');
  await vi.waitFor(() => expect(last().name).toBe('cproto.CreateRoomReq'));
  client.wait(10_000);
  expect(create.parts.createBtn.interactable).toBe(true);
});

it('warns of gambling, and leads from a room of his own to one of a friend, and to those that have ended', () => {
  const { parts, click } = mount(createRoom);
  expect(parts.notice.string).toContain('严禁参与赌博');
  for (const button of ['joinBtn', 'historyBtn'] as const) click(button);
  expect(client.opened.map(({ name }) => name)).toEqual(['joinroomview.prefab', 'fdhistoryview.prefab']);
});

it('leaves nothing behind when the rules of all games have been looked at', () => {
  advance();
  const before = settlingCount();
  const { parts, close } = mount(createRoom);
  for (const card of parts.games.node.children) card.emit('click');
  close();
  advance();
  expect(settlingCount()).toBe(before);
});

it('asks for a room with the chosen rules, and remembers them', async () => {
  const { parts, click, close } = mount(createRoom);
  const tap = (option: string) => parts.rules.node.findChild(option)!.emit('click');
  parts.games.node.getChildByName('mjxl')!.emit('click');
  const marked = parts.games.node.children.filter(card => card.getChildByName('rim')!.active);
  expect(marked.map(({ name }) => name)).toEqual(['mjxl']);
  friendRooms('mjxl');
  tap('16局');
  tap('换三张');
  const ticks = ['换三张', '门清'].map(rule => parts.rules.node.findChild(rule)!.findChild('tick')!.getComponent(Sprite)!.file);
  expect(ticks).toEqual(['check_off.png', 'check_on.png']);
  click('createBtn');
  await vi.waitFor(() => expect(last().name).toBe('cproto.CreateRoomReq'));
  expect(last().fields).toMatchObject({ game_count: 16, desn: '16局,16倍,点杠花(自摸),门清,断幺九', properties: { huansz: 0 } });
  expect(parts.createBtn.interactable).toBe(false);
  client.respond(client.sent.length, 'cproto.ErrorAck', { code: 9004, message: '' });
  expect(parts.createBtn.interactable).toBe(true);
  close();
  const again = mount(createRoom);
  expect(again.parts.games.chosen).toBe('mjxl');
  const before = client.sent.length;
  again.click('createBtn');
  await vi.waitFor(() => expect(client.sent).toHaveLength(before + 1));
  expect(last().fields).toMatchObject({ game_count: 16, properties: { huansz: 0 } });
  // the table opens, or can't
  const canCreateAfter = [EventId.START_CLIENT_ACK, EventId.TABLE_GIVEN_UP].map(event => {
    sdkconst.msgCenter.notify(event);
    return again.parts.createBtn.interactable;
  });
  expect(canCreateAfter).toEqual([false, true]);
});

it('changes a rule once for a player who taps twice', () => {
  const { parts, run } = mount(createRoom);
  parts.games.node.getChildByName('mjxl')!.emit('click');
  run(3);
  const ticks = () => parts.rules.node.getComponentsInChildren(Sprite).filter(({ file }) => file === 'check_on.png').length;
  const place = parts.rules.node.findChild('换三张')!.convertToWorldSpaceAR();
  const ticksAfter = (seconds: number) => {
    client.run(seconds);
    tap(place);
    return ticks();
  };
  const before = ticks();
  expect([1, 0.5, 1].map(ticksAfter)).toEqual([before - 1, before - 1, before]);
});

it.each([
  ['mjsc', false],
  ['mjxl', false],
  ['mjhaeb', true],
  ['mjtdh', true],
  ['mjdz', true],
])('lets every rule of %s be changed, and tells the server of it', async (game, hasRoomForHost) => {
  const { parts, click } = mount(createRoom);
  parts.games.node.getChildByName(game)!.emit('click');
  expect(parts.host.node.active).toBe(hasRoomForHost);
  friendRooms(game);
  const rules = () => parts.rules.node;
  const table = ProjectDef.getRuleConfig(GameUtil.GameTypeString2Type(game))!;
  const groups = Object.values(table).filter(group => typeof group === 'object');
  const wanted: Record<string, number> = {};
  for (const { name, items, value } of groups) {
    for (const item of items) {
      if (!rules().findChild(item.title)) rules().findChild('allRules')!.emit('click');
      rules().findChild(item.title)!.emit('click');
      if (Array.isArray(value)) wanted[item.name!] = value.includes(item.value) ? 0 : 1;
      else wanted[name!] = item.value;
    }
  }
  click('createBtn');
  await vi.waitFor(() => expect(last().name).toBe('cproto.CreateRoomReq'));
  const { player_count } = wanted;
  expect(last().fields).toMatchObject({ properties: wanted, match_config: player_count ? { player_count } : {} });
});

it('shows a room’s number and rules, its hands, and how long it stays open', () => {
  sampleRoom({ hands: 3 });
  const { parts, run } = mount(ticket);
  run(1);
  expect(parts.digits.children.every(({ opacity }) => opacity === 255)).toBe(true);
  const read = (node: Node) => node.getComponentsInChildren(Label).map(({ string }) => string);
  expect(read(parts.digits)).toEqual([...'482913']);
  expect(read(parts.rules)).toEqual(['8局', '4人', '2门', '16倍', '自摸加番', '换三张', '呼叫转移', '查大叫', '退雨']);
  expect([parts.hands.string, parts.valid.string]).toEqual(['局数:3/8', '房间有效期:3小时36分']);
});

it('shows again how any of the last rooms ended, without the ways on that were there at its table', () => {
  const players = [{ userId: '7', nickName: '阿榕', avatar: '', figureId: 1, score: 12, counts: {} }];
  const ended = (tableId: number) => ({ tableId, gameType: GameType.MJXL, hands: 4, ownerId: '7', endedAt: Date.now(), players });
  for (const number of [482913, 482914]) roomHistory.add(ended(number));
  sdkconst.userinfo.userId = '7';
  const [, earlier] = mount(history).parts.rooms.node.findChild('content')!.children;
  expect(earlier!.findChild('score')!.getComponent(Label)!.string).toBe('+12');
  earlier!.emit('click');
  expect(client.opened).toMatchObject([{ name: 'fdTotalResult.prefab', data: { result: ended(482913) } }]);
  const { parts, view, run, click } = mount(fdTotalResult, client.opened[0]!.data as { result: ReturnType<typeof ended> });
  expect([parts.btns.active, parts.closeBtn.node.active]).toEqual([false, true]);
  const hide = vi.spyOn(view, 'hide');
  run(1);
  click('closeBtn');
  run(1);
  expect(hide).toHaveBeenCalled();
});

it('shows nobody the rooms of another player of this device', () => {
  const room = (tableId: number, userId: string) => {
    const players = [{ userId, nickName: '阿榕', avatar: '', figureId: 1, score: 12, counts: {} }];
    roomHistory.add({ tableId, gameType: GameType.MJXL, hands: 4, ownerId: userId, endedAt: Date.now(), players });
  };
  sdkconst.userinfo.userId = '7';
  room(482913, '8');
  const isEmpty = () => mount(history).parts.empty.active;
  const before = isEmpty();
  room(482914, '7');
  expect([before, isEmpty()]).toEqual([true, false]);
});
