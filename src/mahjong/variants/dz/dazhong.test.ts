import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { director, instantiate, Label, type Node } from '../../../engine';
import { advance } from '../../../engine/testing';
import { installSpriteLoading } from '../../../framework/asset/spriteLoading';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongClientReqDef as Request, MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { RULE_DECLARED_TIMES } from '../../model/games/ruleSlots';
import { tell } from '../../model/msg/TableMessages';
import { openTable, tile, tiles } from '../../model/testing/redDragonTable';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import { MahjongTileNode } from '../../table/tiles/MahjongTileNode';
import { DZ } from './DZ';
import scene from './mahjongDZScene.prefab';

let game: ReturnType<typeof openDazhong>;
let root: Node;

const openDazhong = () => openTable(DZ);

beforeEach(() => {
  installSpriteLoading();
  game = openDazhong();
  root = instantiate(scene);
  director.canvas.addChild(root);
  game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
  for (let i = 0; i < 2; i++) game.client.wait(1000);
});

afterEach(() => root.destroy());

it.each([
  ['', '4 倍'],
  ['2', '8 倍'],
])('forecasts what a declared hand wins, as soon as the user looks for a discard to declare with: %s', (times, declared) => {
  const { client, table, offer, say } = game;
  table.setRulerInfoEX(','.repeat(RULE_DECLARED_TIMES) + times);
  const wait = { [tile('9b')]: { multi: 4, hu_types: [] } };
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: { call_tiles: wait } } });
  offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE | MahjongDef.REQUEST_TYPE_TING);
  const labels = () => root.findChild('tingView')!.getComponentsInChildren(Label);
  const toldFor = (how: object) => {
    tell(Event.MJE_CLIENT_REQUEST_ACTION, { requestId: Request.MJE_REQ_CHECK_TING, ...how });
    advance();
    return labels().flatMap(({ string }) => (/^\d+ 倍$/.test(string) ? string : []));
  };
  const told = [{ tingTileId: tile('8b'), noAction: true }, { isTing: true }].map(toldFor);
  say('pbmj.MJTingAck', { seat: 0, tile: tile('8b') });
  client.run(3);
  expect([...told, toldFor({})]).toEqual([['4 倍'], [declared], [declared]]);
});

it('lets a player who could win with what he drew look at what he would wait for', () => {
  const { offer, say } = game;
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: { call_tiles: { [tile('9b')]: { multi: 4, hu_types: [] } } } } });
  offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE | MahjongDef.REQUEST_TYPE_WIN);
  expect(root.findChild('tingBtn')!.active).toBe(true);
});

it('waits for the same tiles when a declared player lifts a draw that he could have declared with', () => {
  const { client, table, offer, say } = game;
  const waitFor = (text: string) => ({ call_tiles: { [tile(text)]: { multi: 1, hu_types: [] } } });
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: waitFor('4b'), [tile('6w')]: waitFor('9b') } });
  say('pbmj.MJTingAck', { seat: 0, tile: tile('8b') });
  for (let i = 0; i < 5; i++) client.wait(1000);
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('6w') });
  client.wait(1000);
  offer(MahjongDef.REQUEST_TYPE_DISCARD_TILE | MahjongDef.REQUEST_TYPE_GANG);
  const { own } = root.getComponent(MahjongCommonScene)!.playView.mahjongBoard_;
  expect(own.tileViewList_.some(({ node }) => node.findChild('tingSign')?.active)).toBe(false);
  own.onTileDown(own.tileViewList_[0]);
  expect([
    own.getSelectedTileId(),
    table
      .getMyCallData()
      .getMyHuTiles()
      ?.map(({ huId }) => huId),
  ]).toEqual([tile('6w'), [tile('4b')]]);
});

it('tints the winner’s tiles that hit, also on a device that takes its time to lay the hands open', () => {
  const { client, table, say } = game;
  const hits = tiles('1w 5b');
  table.turned = { tiles: hits, hits };
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  client.run(2);
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  client.run(2);
  say('pbmj.MJPonAck', { seat: 0, from: 1, tile: tile('1w') });
  client.run(2);
  say('pbmj.MJHuAck', { pao_seat: 1, tile: tile('1w'), hu_data: [{ seat: 0, hu_types: [], multi: 1 }] });
  client.run(10);
  const late: (() => void)[] = [];
  const whenFree = vi.spyOn(director, 'whenFree').mockImplementation(task => void late.push(task));
  say('pbmj.MJResultAck', { player_results: [{ seat: 1, tiles: tiles('123456789w 11t 23t') }] });
  for (const task of late) task();
  whenFree.mockRestore();
  const views = root.getComponentsInChildren(MahjongTileNode).filter(view => view.node.getChildByName('mask')?.active);
  expect(views.map(view => view.getTileId()).sort((a, b) => a - b)).toEqual(tiles('1111w 5b'));
});
