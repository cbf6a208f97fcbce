import { afterEach, expect, it, vi } from 'vitest';
import { handleServerResponse } from './normalise';

afterEach(() => vi.restoreAllMocks());

it.each<[string, object, object]>([
  ['cproto.ErrorAck', {}, { '@type': '', code: 0, message: '', detail: '' }],
  ['cproto.ErrorAck', { code: '2019', message: null }, { '@type': '', code: '2019', message: '', detail: '' }],
  ['cproto.ItemsAck', { items: { 5: null, 7: 2 }, vip: 1 }, { '@type': '', items: { 5: 0, 7: 2 } }],
  ['cproto.ItemsAck', { items: null }, { '@type': '', items: {} }],
  ['cproto.BackpackAck', { items: { 0: {} } }, { '@type': '', items: [] }],
  ['cproto.LoginAck', { player_info: [] }, { '@type': '', player_info: {}, entries: {}, token: '', main_game_type: '' }],
  [
    'cproto.CreateRoomAck',
    { properties: { a: { b: [1] }, c: null } },
    { '@type': '', tableid: 0, desn: '', properties: { a: { b: [1] }, c: null } },
  ],
  [
    'cproto.SignListAck',
    { match_signs: [{}] },
    { '@type': '', match_signs: [{ '@type': '', game_type: '', matchid: undefined, sign_conds: [], cont_conds: [], carry_max: 0 }] },
  ],
  [
    'cproto.MySignupAck',
    { entries: [3, null, { match_id: 4 }] },
    { '@type': '', entries: [undefined, undefined, { server_type: '', server_id: '', match_id: 4, game_type: '', next_start_ts: 0 }] },
  ],
  [
    'pbmj.MJDrawAck',
    { seat: 1, tile: 257, call_data: { 257: {} } },
    { '@type': '', seat: 1, tile: 257, draw_type: 0, call_data: { 257: { call_tiles: undefined } } },
  ],
  [
    'pbmj.MJResultAck',
    { player_results: [null, { cur_score: '-20' }] },
    {
      '@type': '',
      liuju: false,
      player_results: [
        { seat: 0, cur_score: '', win_score: '', tiles: [] },
        { seat: 0, cur_score: '-20', win_score: '', tiles: [] },
      ],
    },
  ],
  ['pbmj.MJDingQueResultAck', { colors: [1], calldata: {} }, { '@type': '', colors: [1] }],
])('normalises %s %j', (name, received, normalised) => expect(handleServerResponse(name, { ...received })).toEqual(normalised));

it('gives every answer records of its own', () => {
  const items = handleServerResponse('cproto.ItemsAck', {}).items as Record<string, number>;
  items[1000] = 5;
  expect(handleServerResponse('cproto.ItemsAck', {}).items).toEqual({});
});

it('lets no key of a map reach the prototype', () => {
  const received = JSON.parse('{"items":{"__proto__":{"polluted":1},"5":1}}');
  const items = handleServerResponse('cproto.ItemsAck', received).items as Record<string, unknown>;
  expect(items).toEqual({ 5: 1 });
  expect(items.polluted).toBeUndefined();
});

it.each(['pbtdh.TDHAck', 'constructor'])('passes on %s, which has no schema', name => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const received = { anything: 1 };
  expect(handleServerResponse(name, received)).toBe(received);
  expect(error).toHaveBeenCalledWith(`未找到路由${name}对应的schema`);
});
