import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { startClient } from '../../../test/support/client';
import { assets, director, Label, ScrollView } from '../../engine';
import { advance, drag, tap, touch } from '../../engine/testing';
import { sdkconst } from '../../framework/sdkconst';
import { mount } from '../../framework/ui/testing/mount';
import { UIStateType } from '../../framework/ui/UIEnum';
import { host } from '../../host';
import { MahjongUIEvent } from '../../mahjong/model/def/MahjongUIEvent';
import { GameType } from '../../services/def/GameDef';
import { ShopType } from '../../services/def/ShopDef';
import { OwnMatches } from '../../services/match/OwnMatches';
import { SignDataManager } from '../../services/match/SignDataManager';
import { TourneyManager } from '../../services/match/TourneyManager';
import { Mgr } from '../Mgr';
import { NewUserGuideMgr } from '../guide/NewUserGuideMgr';
import type { MatchView, MatchViewOpenData } from './MatchView';
import rulesPrefab from './hzxlRuleView.prefab';
import matchPrefab from './matchview.prefab';
import { CARD, CARD_GAP } from './ProductItem';
import type { SignupView } from './SignupView';
import signupPrefab from './signupView.prefab';

let client: ReturnType<typeof startClient>;

const entry = (id: number, match_type: string, zone = '2') => ({
  id,
  name: `${match_type}${id}`,
  game_type: 'mjhzxl',
  match_type,
  serverid: 's1',
  diamond: 0,
  online: 3,
  zone,
});
const rooms = [201, 202, 203, 204, 205, 206].map(id => entry(id, 'island', '1'));
const contests = [entry(213, 'wheel'), entry(211, 'schedule'), entry(212, 'bus')];
const FLOORS: Record<number, number> = { 201: 1000, 202: 20_000, 203: 150_000, 204: 800_000, 205: 4_000_000, 206: 20_000_000 };

function list(entries = [...rooms, ...contests]): void {
  client.say('cproto.TouneyListAck', { tounreys: entries });
  const match_signs = entries.map(({ id }) => ({
    game_type: 'mjhzxl',
    matchid: id,
    sign_conds: [{ name: '', conds: FLOORS[id] ? [{ cond_type: 'ge', cond_vals: { 1000: FLOORS[id] } }] : [] }],
    carry_max: 0,
  }));
  if (entries.length > 0) client.say('cproto.SignListAck', { match_signs });
}

const requests = (name: string) => client.sent.filter(sent => sent.name === `cproto.${name}`);
const windows = () => client.opened.map(({ name }) => name);

beforeEach(() => {
  host.storage.clear();
  client = startClient();
  vi.spyOn(assets, 'load').mockImplementation(() => {});
  for (const known of [TourneyManager, OwnMatches]) Reflect.set(known, 'store', null);
  Reflect.set(SignDataManager, '_instance', null);
  Mgr.newUserGuideMgr = new NewUserGuideMgr();
  Mgr.newUserGuideMgr.init();
  sdkconst.game.GameType = GameType.MJHZXL;
  Object.assign(sdkconst.userinfo, { coin: 100_000, sycee: 360 });
});

afterEach(() => {
  director.canvas.destroyAllChildren();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe('the match list', () => {
  let window: ReturnType<typeof mount<MatchView>>;

  function open(data?: MatchViewOpenData): void {
    window = mount(matchPrefab, data);
  }

  const rows = () => [0, 1, 2, 3, 4, 5].flatMap(index => window.parts.list.rowAt(index) ?? []);
  const cards = () => rows().map(({ _data }) => _data);
  const pointed = () => rows().find(({ parts }) => parts.spinelayer.active)?._data.entry.id;
  const choose = (zone: string) => window.parts.zones.tab(zone as 'jbc').emit('click');

  it('shows a zone by its kinds of matches, and moves to the room that fits the coins', () => {
    open();
    list();
    expect([cards()[0]?.entry.id, pointed()]).toEqual([201, 202]);
    const dearer = window.parts.list.rowAt(2)!.parts;
    const words = [dearer.name, dearer.lbl_count, dearer.lbl_cond.node.getComponent(Label)!, dearer.reason].map(({ string }) => string);
    expect([dearer.obstacle.node.active, dearer.online.node.active, ...words]).toEqual([
      true,
      true,
      'island203',
      '3',
      '15万金币以上',
      '还差5万金币',
    ]);
    expect([window.parts.lblgoldAmount.string, window.parts.lblybAmount.string]).toEqual(['100,000', '360']);
    choose('bsc');
    expect([cards().map(card => card.entry.id), pointed()]).toEqual([[211, 212, 213], undefined]);
    expect(window.parts.list.rowAt(0)!.parts.card.file).toBe('match_card_cup.png');
    choose('dds');
    expect(cards().map(card => card.entry.id)).toEqual([211, 212]);
    client.say('cproto.ItemsAck', { items: { 1000: 30_000_000 } });
    expect(window.parts.lblgoldAmount.string).toBe('30,000,000');
    choose('jbc');
    expect([cards()[0]!.entry.id > 201, pointed()]).toEqual([true, 206]);
    expect(window.parts.zones.tab('bsc').active).toBe(true);
    list(rooms);
    expect(window.parts.zones.tab('bsc').active).toBe(false);
    // the rules are for new players
    expect(windows()).toEqual([]);
  });

  it('comes to rest at a whole card, however far a wheel turns, and goes on a page by a swipe', () => {
    open();
    list();
    const scroll = window.parts.list.getComponent(ScrollView)!;
    const restAfter = (move: () => void) => {
      move();
      advance(1);
      // the list ends with a card, not with the gap after it
      return Math.round((10 * scroll.getScrollOffset().x) / (CARD[0] + CARD_GAP)) / 10;
    };
    const turn = (wheel: number) => restAfter(() => void scroll.node.emit('wheel', wheel));
    const swipe = (way: number) => restAfter(() => drag({ x: 0, y: 0 }, { x: way, y: 0 }));
    const { indicator1, indicator2 } = window.parts;
    const page = () => [indicator1, indicator2].findIndex(({ node }) => node.opacity === 255);
    expect([turn(100), turn(-3), swipe(-60), page(), swipe(60), page()]).toEqual([1, 0, 2, 1, 0, 0]);
  });

  it('asks again every minute', () => {
    open();
    client.wait(60_000);
    expect(requests('TouneyListReq')).toHaveLength(2);
  });

  it('asks for the prizes of a contest until it has them', () => {
    open();
    list();
    choose('bsc');
    client.say('cproto.MatchBonusAck', { matchid: 211, bonus_type: 'rank', bonus: [{ cond: 1, bonus_vals: { 1000: 500 }, cond_max: 0 }] });
    const before = requests('MatchBonusReq').length;
    client.say('cproto.MySignupAck', { entries: [] });
    const asked = requests('MatchBonusReq').slice(before);
    expect(asked.map(({ fields }) => fields.matchid)).toEqual([212, 213]);
  });

  it('signs up for a room at once, and shows a contest first', () => {
    open();
    list();
    window.parts.list.rowAt(1)!.node.emit('click');
    expect(requests('SignupReq')).toMatchObject([{ route: 'island.player.message', scope: { matchid: 202, serverid: 's1' } }]);
    expect(SignDataManager.instance.lastSignGameType).toBe(GameType.MJHZXL);
    choose('bsc');
    window.parts.list.rowAt(0)!.node.emit('click');
    expect(client.opened.at(-1)).toMatchObject({ name: 'signupView.prefab', data: { match_data: { id: 211 } } });
    expect(requests('SignupReq')).toHaveLength(1);
  });

  it('asks for one table however often a player taps whom a slow line keeps waiting, and again after a refusal', () => {
    open();
    list();
    const tablesAskedAfter = (ms: number) => {
      client.wait(ms);
      window.parts.list.rowAt(1)!.node.emit('click');
      return requests('SignupReq').length;
    };
    expect(tablesAskedAfter(1000)).toBe(1);
    // the table that he left just before lets him in
    client.say('cproto.EnterGameAck');
    expect([700, 1500].map(tablesAskedAfter)).toEqual([1, 1]);
    client.say('cproto.ErrorAck', { code: 1, message: '' });
    expect(tablesAskedAfter(700)).toBe(2);
  });

  it('signs up for no room that has just taken the place of another', () => {
    open();
    list();
    const at = window.parts.list.rowAt(1)!.node.convertToWorldSpaceAR({ x: 0, y: 0 });
    client.wait(1000);
    // he is rich now, and the list moves on to the room that fits
    client.say('cproto.ItemsAck', { items: { 1000: 30_000_000 } });
    const signUpAfter = (ms: number) => {
      client.wait(ms);
      tap(at);
      return requests('SignupReq').map(({ scope }) => scope.matchid);
    };
    expect([signUpAfter(100), signUpAfter(1000)]).toEqual([[], [204]]);
  });

  it('signs up by a tap that follows a swipe at once', () => {
    open();
    list();
    const pass = () => {
      client.wait(100);
      director.tick(0.1);
    };
    for (let i = 0; i < 10; i++) pass();
    const at = window.parts.list.rowAt(1)!.node.convertToWorldSpaceAR({ x: 0, y: 0 });
    touch('start', at);
    pass();
    const end = { x: at.x - 350, y: at.y };
    touch('move', end);
    touch('end', end);
    for (let i = 0; i < 3; i++) pass();
    tap(at);
    expect(requests('SignupReq')).toHaveLength(1);
  });

  it('says that a game has nothing on offer, and leads to one that has', () => {
    sdkconst.game.GameType = GameType.MJDZ;
    open();
    // the hall has asked for another game's before
    list();
    expect(window.parts.emptyNote.string).toBe('正在获取场次…');
    expect(requests('TouneyListReq').at(-1)).toMatchObject({ fields: { game_type: 'mjdz' } });
    list([]);
    expect([window.parts.lbl_gametitle.string, window.parts.emptyNote.string]).toEqual(['大众麻将', expect.stringContaining('大众麻将')]);
    window.click('btnHelp');
    expect(client.opened.at(-1)).toMatchObject({ name: 'helpPanel.prefab', data: { gameType: GameType.MJDZ } });
    window.click('otherGame');
    expect([sdkconst.game.GameType, client.opened.at(-1)?.name]).toEqual([GameType.MJHZXL, 'matchview.prefab']);
  });

  it('leads a player who is too poor for the chosen room to the shop, and offers the fitting one to who is too rich', () => {
    open();
    list();
    for (const button of ['btnAddGold', 'btnAddYuanbao'] as const) window.click(button);
    expect(client.opened.map(({ data }) => data)).toEqual([{ shopType: ShopType.Coin }, { shopType: ShopType.Sycee }]);
    sdkconst.msgCenter.notify('insufficient_balance_msg');
    expect(client.opened.at(-1)!.name).toBe('MallView.prefab');
    sdkconst.msgCenter.notify('player_balance_high_msg');
    const tip = client.opened.at(-1)!.data as { tips: string; qwBtnCallback(): void };
    expect(tip.tips).toContain('island202');
    tip.qwBtnCallback();
    expect(requests('SignupReq')).toMatchObject([{ scope: { matchid: 202 } }]);
  });

  it('shows a new player the rules once and points at the second room, until he has played', () => {
    sdkconst.msgCenter.notify(UIStateType.Open, { prefabName: 'newUserForceGuideView.prefab' });
    sdkconst.userinfo.coin = 900_000;
    open();
    list();
    list();
    expect(windows().filter(name => name === 'hzxlRuleView.prefab')).toHaveLength(1);
    expect([pointed(), cards()[0]!.isBeside, cards()[1]!.isBeside]).toEqual([202, true, false]);
    sdkconst.msgCenter.notify('hall_event_from_game');
    list();
    expect(cards().some(card => card.isBeside)).toBe(false);
  });

  it('tells the hall when it closes, whose button offers what fits by now', () => {
    open();
    const closed = client.hear(MahjongUIEvent.EVENT_EXIT_MATCHVIEW);
    window.close();
    expect(closed).toHaveLength(1);
  });

  it('opens the match that a link leads to, once', () => {
    open({ isDiyMatch: true, signup_id: '211' });
    list();
    list();
    expect(client.opened.filter(({ name }) => name === 'signupView.prefab')).toMatchObject([{ data: { match_data: { id: 211 } } }]);
  });

  it('opens that match also where the game has no coin rooms', () => {
    open({ isDiyMatch: true, signup_id: '301' });
    list([entry(301, 'diy')]);
    expect(client.opened.at(-1)).toMatchObject({ name: 'signupView.prefab', data: { match_data: { id: 301 } } });
  });
});

it.each([
  [GameType.MJHZXL, ['hzxl_rule_1 >', 'hzxl_rule_2 <>', 'hzxl_rule_3 <', 'hzxl_rule_2 <>']],
  [GameType.MJDZ, ['dzmj_rule ', 'dzmj_rule ', 'dzmj_rule ', 'dzmj_rule ']],
])('turns the pages with the rules of game %i', (gameType, pages) => {
  sdkconst.game.GameType = gameType;
  const { parts, click } = mount(rulesPrefab);
  const { page, btnBack, btnFront } = parts;
  const shown = [null, 'btnFront', 'btnFront', 'btnBack'].map(button => {
    if (button) click(button as 'btnFront');
    return page.file.replace('.webp', ' ') + (btnBack.node.active ? '<' : '') + (btnFront.node.active ? '>' : '');
  });
  expect(shown).toEqual(pages);
});

it.each([
  ['the second coin room', 100_000, 202],
  ['the first one, where the second asks for more coins', 2100, 201],
])('leads from the rules straight to %s', (_room, coin, matchid) => {
  sdkconst.userinfo.coin = coin;
  list();
  const { view, click } = mount(rulesPrefab);
  const hide = vi.spyOn(view, 'hide');
  client.run(1);
  click('btnskip');
  client.run(1);
  expect(requests('SignupReq')).toMatchObject([{ route: 'island.player.message', scope: { matchid } }]);
  expect(hide).toHaveBeenCalledOnce();
});

describe('the sign-up window', () => {
  let window: ReturnType<typeof mount<SignupView>>;
  const START = 1_800_000_000;
  const time = () => window.parts.lbl_match_time.node.getComponent(Label)!.string;

  beforeEach(() => {
    vi.setSystemTime((START - 90) * 1000);
    const sign_conds = [{ name: '', conds: [{ cond_type: 'fee', cond_vals: { 1000: 500 } }] }];
    client.say('cproto.SignListAck', { match_signs: [{ game_type: 'mjhzxl', matchid: 211, sign_conds, carry_max: 0 }] });
    window = mount(signupPrefab, { match_data: entry(211, 'schedule') });
  });

  /** The window is drawn, and time goes by. */
  const look = (ms = 300) => {
    director.tick(0);
    client.wait(ms);
  };
  const tellStart = (next_start_ts: number) => client.say('cproto.MatchMetaAck', { matchid: 211, format_desc: '规则', next_start_ts });

  it('counts down to the start that the player has signed up for, whatever comes after it', () => {
    tellStart(START);
    const { title, lbl_cond, lbl_content } = window.parts;
    expect([title, lbl_cond, lbl_content].map(({ string }) => string)).toEqual(['schedule211', '报名费：500金币', '规则']);
    expect(time()).toContain('比赛开始时间');
    const { btn_signup, btn_signout } = window.parts;
    look();
    tap(btn_signup.node);
    client.say('cproto.SignupAck');
    expect([time(), btn_signout.node.active]).toEqual(['开赛倒计时：01:30', true]);
    // the second tap of two on the button that stood there
    look();
    tap(btn_signout.node);
    tellStart(START + 120);
    expect(time()).toBe('开赛倒计时：01:30');
    look(1000);
    tap(btn_signout.node);
    client.say('cproto.SignoutAck');
    expect([time().startsWith('比赛开始时间'), window.parts.btn_signup.node.active]).toEqual([true, true]);
    expect(client.sent.filter(({ name }) => /Sign(up|out)Req/.test(name) && !name.includes('My'))).toMatchObject([
      { name: 'cproto.SignupReq', route: 'schedule.player.message', scope: { matchid: 211 } },
      { name: 'cproto.SignoutReq', route: 'schedule.player.message', scope: { matchid: 211 } },
    ]);
  });

  it.each([
    ['nobody out who goes on tapping until a late answer has come', 900, false, 2],
    ['out who changes his mind after a prompt one', 100, false, 0],
    ['out who does so after the answer to his first wish went down with the line', 100, true, 0],
  ])('signs %s', (_who, late, isLost, tapThatCounts) => {
    const tapAfter = (ms: number) => {
      look(ms);
      tap((window.parts.btn_signout.node.active ? window.parts.btn_signout : window.parts.btn_signup).node);
      return requests('SignoutReq').length;
    };
    tapAfter(1000);
    if (isLost) {
      client.say('cproto.LoginAck');
      tapAfter(1000);
    }
    look(late);
    client.say('cproto.SignupAck');
    expect([600, 1300, 700].map(tapAfter).indexOf(1)).toBe(tapThatCounts);
  });

  it('takes no late answer about another match for its own', () => {
    client.say('cproto.SignupAck');
    expect(window.parts.btn_signout.node.active).toBe(false);
  });

  it('says how many players a match without a time waits for', () => {
    client.say('cproto.MatchMetaAck', { matchid: 211, format_desc: '规则', start_mode: 'full', start_players: 12 });
    expect([time(), window.parts.lbl_content.string]).toEqual(['满12人即开赛', '规则\n需要12人满开赛']);
  });

  it('signs nobody out who was about to sign up when the server says that he has done so before', () => {
    look(1000);
    client.say('cproto.MySignupAck', { entries: [{ match_id: 211, game_type: 'mjhzxl', next_start_ts: START + 90 }] });
    const { node } = window.parts.btn_signout;
    const signOutAfter = (ms: number) => {
      look(ms);
      tap(node);
      return requests('SignoutReq').length;
    };
    expect([node.active, signOutAfter(100), signOutAfter(1000)]).toEqual([true, 0, 1]);
  });

  it('knows what the player has signed up for before a slow line says it again', () => {
    client.say('cproto.MySignupAck', { entries: [{ match_id: 211, game_type: 'mjhzxl', next_start_ts: START }] });
    const { btn_signup, btn_signout } = mount(signupPrefab, { match_data: entry(211, 'schedule') }).parts;
    expect([btn_signup.node.active, btn_signout.node.active]).toEqual([false, true]);
  });

  it('looks again at the sign-ups after a refusal, and lets the refusal of that be', () => {
    const refuse = () => client.say('cproto.ErrorAck', { code: 9004 });
    const before = requests('MySignupReq').length;
    window.click('btn_signup');
    refuse();
    refuse();
    expect(requests('MySignupReq')).toHaveLength(before + 1);
  });

  it('leads a player back to the match that he is in, and says so on its card', () => {
    const { btn_signup, btn_signout, lbl_match_time } = window.parts;
    const signUps = (...entries: object[]) => client.say('cproto.MySignupAck', { entries });
    const shown = () => [
      btn_signup.node.active && btn_signup.node.getChildByName('des')!.getComponent(Label)!.string,
      btn_signout.node.active,
    ];
    const begun = { match_id: 211, game_type: 'mjhzxl', next_start_ts: Math.floor(Date.now() / 1000) - 60 };
    signUps(begun);
    expect([shown(), lbl_match_time.node.getComponent(Label)!.string]).toEqual([['回到比赛', false], '比赛正在进行']);
    const matches = mount(matchPrefab, { zone: 'bsc' });
    list();
    const reason = () => {
      const { obstacle, reason } = matches.parts.list.rowAt(0)!.parts;
      return obstacle.node.active && reason.string;
    };
    expect(reason()).toBe('比赛中，点这里回去');
    signUps({ ...begun, next_start_ts: begun.next_start_ts + 90 });
    expect([shown()[1], reason()]).toEqual([true, '已报名']);
    signUps();
    expect([shown(), reason()]).toEqual([['报名参赛', false], false]);
    matches.close();
  });

  it('asks once for the next start when one has passed', () => {
    tellStart(START);
    const before = requests('MatchMetaReq').length;
    client.wait(91_000);
    director.tick(0.1);
    client.wait(1001);
    // the server hasn't gone on to the next one
    tellStart(START);
    client.wait(5000);
    director.tick(0.1);
    expect(requests('MatchMetaReq')).toHaveLength(before + 1);
  });

  it('writes the prizes of its own match only, also where the answer names none', () => {
    const bonus = [
      { cond: 1, bonus_vals: { 1001: 5, 1000: 200, 1005: 9, 4711: 1 }, cond_max: 1 },
      { cond: 4, bonus_vals: { 1000: 50 }, cond_max: 10 },
    ];
    client.say('cproto.MatchBonusAck', { matchid: 212, bonus_type: 'rank', bonus });
    expect(requests('MatchBonusReq')).toMatchObject([{ fields: { matchid: 211 } }]);
    const counts = () => window.parts.lblaward1.node.children.flatMap(child => child.getComponent(Label)?.string ?? []);
    expect(counts()).toEqual([]);
    const unnamed = (coins: number) =>
      client.say('cproto.MatchBonusAck', { bonus_type: 'rank', bonus: [{ cond: 1, bonus_vals: { 1000: coins } }] });
    unnamed(6000);
    unnamed(400);
    expect(counts()).toEqual(['6,000']);
    client.say('cproto.MatchBonusAck', { matchid: 211, bonus_type: 'rank', bonus });
    expect(counts()).toEqual(['200', '5']);
    const { award1, award2, award3 } = window.parts;
    expect([award1, award2, award3].map(({ node }) => node.active)).toEqual([true, false, false]);
    window.parts.tabs.tab('rewards').emit('click');
    expect(window.parts.lbl_content.string).toBe('第1名：金币x 200 元宝x 5 道具4711x 1 \n第4~10名：金币x 50 \n');
  });
});
