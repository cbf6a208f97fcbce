import { expect, it } from 'vitest';
import { Sprite } from '../../../engine';
import { mount } from '../../../framework/ui/testing/mount';
import { FLOWER_PIG, ScoreReason } from '../../model/def/TableNumbers';
import { flowFans, flowName } from '../../model/state/flowTexts';
import { openTable, redDragonTable, tile } from '../../model/testing/redDragonTable';
import flowView from '../../table/flow/flowView.prefab';
import { DazhongFan } from '../dz/fanIds';
import { HarbinWay } from '../haeb/fanIds';
import { SichuanFan } from '../sichuan/fanIds';
import { PushDownFan } from '../tdh/fanIds';
import { type GameName, games } from './games';

const { CONCEALED_KONG, ADDED_KONG, EXPOSED_KONG, REFUND, READY_CHECK, TRANSFER } = ScoreReason;

interface Case {
  game: GameName;
  why: string;
  /** What the server said before. The user, at seat 0, deals. */
  before?: [name: string, fields: object][];
  reason?: number;
  scores: number[];
  paoSeat?: number;
  wins?: { seat: number; hu_types: number[]; multi: number; gen?: number }[];
  /** Score, name and fans of each entry, by seat. */
  lists: (readonly string[])[];
}

const declared: Case['before'] = [['pbmj.MJTingAck', { seat: 1, tile: tile('1w') }]];
const horses: Case['before'] = [['pbtdh.TDHPaomaAck', { seat: 1, tiles: [tile('1w'), tile('2w'), tile('9b')] }]];
const hits: Case['before'] = [
  ['pb.MjdzZhongFanAck', { seat: 1, tiles: [tile('1w'), tile('2w')], hit_tiles: [tile('1w')] }],
  ['pb.MjdzZhongCntAck', { seat: 1, cur_zhong_cnt: 1 }],
];
const poor = (seat: number, coins: number): Case['before'] => [
  ['pbmj.MJGameStartAck', { scores: [1000, 1000, 1000, 1000].with(seat, coins) }],
];
const openDoor = (seat: number): [string, object] => ['pbmj.MJKonAck', { seat, from: seat, tile: tile('1w'), kon_type: 1 }];

// prettier-ignore
const CASES: Case[] = [
  { game: 'mjxl', why: 'roots', scores: [-8, 8, 0, 0], paoSeat: 0, wins: [{ seat: 1, hu_types: [SichuanFan.TRIPLETS, 1], multi: 8, gen: 2 }],
    lists: [['-8 点炮 碰碰胡 2根 8倍'], ['8 胡牌 碰碰胡 2根 8倍'], [], []] },
  { game: 'mjsc', why: 'roots that the fan contains', scores: [-16, 16, 0, 0], paoSeat: 0, wins: [{ seat: 1, hu_types: [SichuanFan.DRAGON_PAIRS, 1], multi: 16, gen: 1 }],
    lists: [['-16 点炮 龙七对 16倍'], ['16 胡牌 龙七对 16倍'], [], []] },
  { game: 'mjxl', why: 'the same in one suit', scores: [-16, 16, 0, 0], paoSeat: 0, wins: [{ seat: 1, hu_types: [SichuanFan.ONE_SUIT_DRAGON_PAIRS, 1], multi: 16, gen: 1 }],
    lists: [['-16 点炮 清龙七对 16倍'], ['16 胡牌 清龙七对 16倍'], [], []] },
  { game: 'mjhzxl', why: 'four of a kind, which pay nothing here', scores: [-2, 2, 0, 0], paoSeat: 0, wins: [{ seat: 1, hu_types: [21, 1], multi: 2, gen: 1 }],
    lists: [['-2 点炮 碰碰胡 2倍'], ['2 胡牌 碰碰胡 2倍'], [], []] },
  { game: 'mjxl', why: 'a win told without its multiple', scores: [-2, 6, -2, -2], wins: [{ seat: 1, hu_types: [SichuanFan.TRIPLETS, 2], multi: 0 }],
    lists: [['-2 被自摸 碰碰胡'], ['6 自摸 碰碰胡'], ['-2 被自摸 碰碰胡'], ['-2 被自摸 碰碰胡']] },
  { game: 'mjsc', why: 'a missing suit still held', reason: READY_CHECK, scores: [-48, 16, 16, 16], wins: [{ seat: 0, hu_types: [FLOWER_PIG], multi: 16 }],
    lists: [['-48 花猪 16倍'], ['16 查花猪 16倍'], ['16 查花猪 16倍'], ['16 查花猪 16倍']] },
  { game: 'mjxl', why: 'a hand that isn’t ready', reason: READY_CHECK, scores: [-4, 4, 0, 0], lists: [['-4 未听 '], ['4 查叫 '], [], []] },
  { game: 'mjhzxl', why: 'rain', reason: CONCEALED_KONG, scores: [-2, 6, -2, -2], lists: [['-2 被下雨 '], ['6 下雨 '], ['-2 被下雨 '], ['-2 被下雨 ']] },
  { game: 'mjxl', why: 'wind from all', reason: ADDED_KONG, scores: [-1, 3, -1, -1], lists: [['-1 被刮风 '], ['3 刮风 '], ['-1 被刮风 '], ['-1 被刮风 ']] },
  { game: 'mjsc', why: 'wind from one', reason: EXPOSED_KONG, scores: [-2, 2, 0, 0], paoSeat: 0, lists: [['-2 被刮风 '], ['2 刮风 '], [], []] },
  { game: 'mjtdh', why: 'a kong that somebody gave', reason: EXPOSED_KONG, scores: [-3, 3, 0, 0], paoSeat: 0, lists: [['-3 点杠 '], ['3 直杠 '], [], []] },
  { game: 'mjhzxl', why: 'kong money given back', reason: REFUND, scores: [-4, 4, 0, 0], lists: [['-4 退雨 '], ['4 退雨 '], [], []] },
  { game: 'mjhzxl', why: 'kong money passed on', reason: TRANSFER, scores: [-4, 4, 0, 0], lists: [['-4 呼叫转移 '], ['4 呼叫转移 '], [], []] },
  { game: 'mjtdh', why: 'horses, and a robbed kong', before: horses, scores: [-36, 36, 0, 0], paoSeat: 0, wins: [{ seat: 1, hu_types: [PushDownFan.ONE_SUIT, PushDownFan.ROBBED_KONG], multi: 4 }],
    lists: [['-36 点炮 清一色 抢杠胡 4倍 中2马×3 抢杠×3'], ['36 胡牌 清一色 抢杠胡 4倍 中2马×3 抢杠×3'], [], []] },
  { game: 'mjdz', why: 'a declared hand that robs a kong', before: [...declared, ...hits], scores: [-48, 48, 0, 0], paoSeat: 0, wins: [{ seat: 1, hu_types: [DazhongFan.ONE_SUIT, 5], multi: 8 }],
    lists: [['-48 点炮 清一色 抢杠胡 报听 8倍 中1张×2 抢杠×3'], ['48 胡牌 清一色 抢杠胡 报听 8倍 中1张×2 抢杠×3'], [], []] },
  { game: 'mjhaeb', why: 'dealer, discarder and closed door', before: [openDoor(3)], scores: [-4, 9, -4, -1], paoSeat: 2, wins: [{ seat: 1, hu_types: [HarbinWay.PLAIN], multi: 1 }],
    lists: [['-4 别家点炮 平胡 1倍 庄家×2 没开门×2'], ['4 胡牌 平胡 1倍 庄家×2 没开门×2', '4 胡牌 平胡 1倍 点炮×2 没开门×2', '1 胡牌 平胡 1倍'], ['-4 点炮 平胡 1倍 点炮×2 没开门×2'], ['-1 别家点炮 平胡 1倍']] },
  { game: 'mjhaeb', why: 'more than one seat ever pays', scores: [-512, 512, 0, 0], wins: [{ seat: 1, hu_types: [HarbinWay.BAO_IN_BAO], multi: 256 }],
    lists: [['-512 被自摸 宝中宝 256倍 庄家×2 没开门×2 封顶512倍'], ['512 自摸 宝中宝 256倍 庄家×2 没开门×2 封顶512倍'], [], []] },
  { game: 'mjhaeb', why: 'a server that asks the same of everybody', scores: [-4, 12, -4, -4], wins: [{ seat: 1, hu_types: [HarbinWay.SELF_DRAWN], multi: 4 }],
    lists: [['-4 被自摸 4倍'], ['12 自摸 4倍'], ['-4 被自摸 4倍'], ['-4 被自摸 4倍']] },
  { game: 'mjxl', why: 'a win of which nothing more is told', scores: [-2, 6, -2, -2], lists: [['-2 被自摸 '], ['6 自摸 '], ['-2 被自摸 '], ['-2 被自摸 ']] },
  { game: 'mjhaeb', why: 'two winners, of whom the second gets next to nothing', scores: [-5, 8, 2, -5], paoSeat: 3, wins: [{ seat: 1, hu_types: [HarbinWay.BAO_IN_BAO], multi: 256 }, { seat: 2, hu_types: [HarbinWay.PLAIN], multi: 1 }],
    lists: [['-5 别家点炮 宝中宝 256倍'], ['8 胡牌 宝中宝 256倍'], ['2 胡牌 平胡 1倍'], ['-5 点炮 宝中宝 256倍']] },
  { game: 'mjhaeb', why: 'two winners, whom the others pay as far as they can', before: poor(3, 10), scores: [-12, 8, 14, -10], paoSeat: 3, wins: [{ seat: 1, hu_types: [HarbinWay.PLAIN], multi: 1 }, { seat: 2, hu_types: [HarbinWay.PLAIN, HarbinWay.MIDDLE], multi: 2 }],
    lists: [['-4 别家点炮 平胡 1倍 庄家×2 没开门×2', '-8 别家点炮 平胡 卡当 2倍 庄家×2 没开门×2'], ['4 胡牌 平胡 1倍 庄家×2 没开门×2', '4 胡牌 平胡 1倍 点炮×2 没开门×2'], ['8 胡牌 平胡 卡当 2倍 庄家×2 没开门×2', '6 胡牌 平胡 卡当 2倍 点炮×2 没开门×2'], ['-4 点炮 平胡 1倍 点炮×2 没开门×2', '-6 点炮 平胡 卡当 2倍 点炮×2 没开门×2']] },
];

it.each(CASES)('$game names what moved the money: $why', ({ game, before = [], reason = 0, scores, paoSeat = -1, wins = [], lists }) => {
  const { table, deal, say, player } = openTable(games[game].game as (typeof games)['mjsc']['game']);
  deal('123w 456w 777w 111b 5b 9b');
  for (const [name, fields] of before) say(name, fields);
  say('pbmj.MJScoreChangeAck', { score_reason: reason, scores, pao_seat: paoSeat, hu_data: wins });
  const told = scores.map((_, seat) => player(seat).getFlows().map(flow => `${flow.score} ${flowName(flow, table, seat)} ${flowFans(flow, table)}`)); // prettier-ignore
  expect(told).toEqual(lists);
});

it('adds up what the chosen player has won and lost, and shows with whom', () => {
  const { say } = redDragonTable();
  for (const scores of [[-8, 8, 0, 0], [6, -2, -2, -2]]) say('pbmj.MJScoreChangeAck', { score_reason: CONCEALED_KONG, scores }); // prettier-ignore
  const { parts, run } = mount(flowView);
  const { seats, total } = parts;
  run(0.2);
  const faces = parts.flows.node.getComponentsInChildren(Sprite).flatMap(({ file }) => (file.startsWith('head_') ? file : []));
  expect(faces).toEqual(['head_4.png', 'head_3.png', 'head_2.png', 'head_2.png']);
  const totals = (['own', 'right'] as const).map(seat => {
    seats.chosen = seat;
    seats.node.emit('choose');
    return total.string;
  });
  expect(totals).toEqual(['-2', '+6']);
});
