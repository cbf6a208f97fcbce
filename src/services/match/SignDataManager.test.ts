import { beforeEach, describe, expect, it } from 'vitest';
import { sdkconst } from '../../framework/sdkconst';
import { host } from '../../host';
import { UserInfo } from '../data/UserInfo';
import { GameType } from '../def/GameDef';
import { SignDataManager, type SignEntry } from './SignDataManager';
import { TourneyManager } from './TourneyManager';

type Bound = [type: string, amounts: Record<string, number>];

const entry = (matchid: number, carry_max: number, bounds: Bound[], game_type = 'mjxl'): SignEntry => ({
  '@type': '',
  game_type,
  matchid,
  carry_max,
  cont_conds: [],
  sign_conds: [{ name: '', conds: bounds.map(([cond_type, cond_vals]) => ({ cond_type, cond_vals })) }],
});

const coinRoom = (id: number, floor: number, ceiling: number) =>
  entry(id, ceiling, [
    ['ge', { 1000: floor }],
    ['le', { 1000: ceiling }],
  ]);

describe('sign-up data', () => {
  let signs: SignDataManager;

  beforeEach(() => {
    host.storage.clear();
    sdkconst.userinfo = new UserInfo();
    signs = new SignDataManager();
    const room = (id: number) => ({
      id,
      name: '',
      game_type: 'mjxl',
      match_type: 'island',
      serverid: 's',
      diamond: 0,
      online: 0,
      zone: '',
    });
    TourneyManager.getInstance().setTourneys([11, 12, 13].map(room));
  });

  it.each([
    ['the higher floor of two that are open', 5000, 12],
    ['the lowest floor for the poor', 500, 11],
    ['the highest ceiling for the rich', 50000, 12],
  ])('chooses %s', (_name, coins, matchId) => {
    signs.setSignLists({ match_signs: [coinRoom(11, 1000, 10000), coinRoom(12, 3000, 20000)] });
    sdkconst.userinfo.coin = coins;
    expect(signs.getSignableMatchId(GameType.MJXL)).toBe(matchId);
    expect(signs.getSignableMatchId(GameType.MJHZXL)).toBe(0);
  });

  it('prefers a match whose limit holds the coins, and else the widest', () => {
    const open = (id: number, max: number) => entry(id, max, [['ge', { 1000: 100 * id }]]);
    sdkconst.userinfo.coin = 5000;
    signs.setSignLists({ match_signs: [open(11, 9000), open(12, 4000)] });
    expect(signs.getSignableMatchId(GameType.MJXL)).toBe(11);
    signs.setSignLists({ match_signs: [open(11, 3000), open(12, 4000), open(13, 4000)] });
    expect(signs.getSignableMatchId(GameType.MJXL)).toBe(13);
    signs.setSignLists({ match_signs: [open(11, 3000), open(12, 4000), open(13, 3000)] });
    expect(signs.getSignableMatchId(GameType.MJXL)).toBe(12);
  });

  it.each<[string, number, Bound[], string, string | null]>([
    [
      'range and fee',
      30000,
      [
        ['ge', { 1000: 1000 }],
        ['le', { 1000: 50000 }],
        ['fee', { 1000: 200 }],
      ],
      '1000～30000金币 且 报名费：200金币',
      '200金币',
    ],
    ['upper end only', 0, [['lt', { 1000: 900 }]], '0金币以下', null],
    [
      'another item’s own limit',
      30000,
      [
        ['ge', { 1004: 60 }],
        ['le', { 1004: 900 }],
      ],
      '60～900VIP',
      null,
    ],
    ['free', 0, [['fee', { 1000: 0 }]], '免费', '0金币'],
    ['fee with a sign', 0, [['fee', { 3009: -200 }]], '报名费：200道具3009', '-200道具3009'],
  ])('tells the conditions: %s', (_name, max, bounds, condition, fee) => {
    signs.setSignLists({ match_signs: [entry(11, max, bounds)] });
    expect([signs.getMatchCond(11), signs.getMatchFeeDisplay(11)]).toEqual([[condition], fee]);
  });

  it('misses only the coins of the group that is nearest', () => {
    const [{ conds: rich }] = entry(11, 0, [['ge', { 1000: 30_000 }]]).sign_conds;
    const [{ conds: vip }] = entry(11, 0, [
      ['ge', { 1004: 60 }],
      ['ge', { 1000: 500 }],
    ]).sign_conds;
    const groups = [rich, vip].map(conds => ({ name: '', conds }));
    signs.setSignLists({ match_signs: [{ ...entry(11, 0, []), sign_conds: groups, cont_conds: groups }] });
    const gaps = [100, 800].map(coin => {
      sdkconst.userinfo.coin = coin;
      return signs.getCoinGap(11);
    });
    expect([...gaps, signs.getCoinsToContinue(11)]).toEqual([400, 0, 500]);
    // he has more than the room takes
    signs.setSignLists({ match_signs: [coinRoom(11, 500, 700)] });
    expect(signs.getCoinGap(11)).toBe(-100);
  });

  it('replaces the list of one game and keeps the others', () => {
    expect([signs.getMatchCond(11), signs.getMatchFeeDisplay(11), signs.getSignableMatchId()]).toEqual([[''], null, 0]);
    signs.setSignLists({ match_signs: [entry(1, 0, [], 'mjhzxl')] });
    signs.setSignLists({ match_signs: [entry(2, 0, [])] });
    signs.setSignLists({ match_signs: [entry(3, 0, [])] });
    signs.setSignLists({ match_signs: [] });
    expect(signs.getSignLists()?.map(sign => sign.matchid)).toEqual([1, 3]);
  });

  it('remembers the last game, and none when what is stored is broken', () => {
    signs.lastSignGameType = GameType.MJTDH;
    expect(new SignDataManager().lastSignGameType).toBe(GameType.MJTDH);
    host.storage.set('last_sign_game_type', 'x');
    expect(new SignDataManager().lastSignGameType).toBe(GameType.UNKNOWN);
  });
});
