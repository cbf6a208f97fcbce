import { expect, it } from 'vitest';
import { ProjectDef } from '../../mahjong/model/games/ProjectDef';
import type { RuleOptionGroup, RuleOptionTable } from '../../mahjong/model/games/RuleOptions';
import { GameType } from '../../services/def/GameDef';
import { choose, requestOf, rowsOf, settle, withSaved } from './ruleSet';

const tableOf = (game: GameType) => withSaved(ProjectDef.getRuleConfig(game)!, null);

it.each([
  [GameType.MJXL, { jushu: 8, fengding: 16, huansz: 1, zimox2: 0 }, '8局,16倍,点杠花(自摸),换三张,门清,断幺九'],
  [
    GameType.MJXZ,
    { player_count: 4, liangmen: 1, zimojd: 0, diankhsdp: 0, jiangdui258: 0 },
    '8局,4人,2门,16倍,自摸加番,点杠花(自摸),换三张,呼叫转移,查大叫,退雨,海底捞月',
  ],
  [GameType.MJDZ, { difen: 1, zhongpai: 1 }, '8局,底分1,中牌玩法'],
  [GameType.MJTDH, { maima: 4, hzlz: 1 }, '8局,底分1,买4马,荒庄连庄'],
  [GameType.MJHAEB, { fengding: 64, mobao: 1, baozhongbao: 1, guadafeng: 1 }, '8局,64倍,摸宝,宝中宝,刮大风'],
])('asks for a room of game %i with its usual rules', (game, properties, desn) => {
  expect(requestOf(tableOf(game))).toMatchObject({ properties, desn });
});

it('keeps what the player chose until a newer table comes, and nothing that the table doesn’t know', () => {
  const table = ProjectDef.getRuleConfig(GameType.MJXL)!;
  const saved = { ...structuredClone(table), fengding: { value: 64 }, jushu: { value: 99 }, guize: 'broken' } as unknown as RuleOptionTable;
  expect(requestOf(withSaved(table, saved)).properties).toMatchObject({ fengding: 64, jushu: 8, huansz: 1 });
  expect(requestOf(withSaved(table, { ...saved, version: 2 })).properties).toMatchObject({ fengding: 16 });
});

const item = (value: number, rest: object = {}) => ({ title: `t${value}`, name: `n${value}`, type: 'unit' as const, value, ...rest });
const boxes = (index: number, items: RuleOptionGroup['items'], value: number[], rest: object = {}): RuleOptionGroup => ({
  index,
  title: `g${index}`,
  type: 'checkbox',
  value,
  items,
  mutex: {},
  dependencies: {},
  ...rest,
});
const rulesOf = (groups: Record<string, RuleOptionGroup>): RuleOptionTable => ({ version: 1, type: 'object', ...groups });

it('lets options bring, exclude, hide, forbid and take along others', () => {
  const a = boxes(1, [item(1), item(2), item(3), item(4)], [4], { mutex: { 1: [4] }, dependencies: { 2: 3 } });
  const b = boxes(2, [item(5, { dependencies: { a: { value: 1 } } }), item(6, { interactable: { a: { value: [3] } } })], [5, 6]);
  const c = boxes(3, [item(7, { lock: { a: { value: 2 } } })], []);
  const rules = rulesOf({ a, b, c });
  settle(rules);
  expect([a.value, b.value, b.items[1]!.disable]).toEqual([[4], [5], true]);
  choose(rules, a, a.items[0]!);
  expect([a.value, b.value, rowsOf(rules).map(({ caption }) => caption)]).toEqual([[1], [], ['g1', 'g2', 'g3']]);
  choose(rules, a, a.items[1]!);
  expect([a.value, b.items[1]!.disable, c.value]).toEqual([[1, 2, 3], false, [7]]);
  choose(rules, c, c.items[0]!);
  expect([a.value, c.value]).toEqual([[1, 3], []]);
  choose(rules, a, a.items[1]!);
  choose(rules, a, a.items[2]!);
  expect(a.value).toEqual([1]);
});
