import { expect, it, vi } from 'vitest';
import { director, instantiate } from '../../../engine';
import { installSpriteLoading } from '../../../framework/asset/spriteLoading';
import { Spine } from '../../../framework/spine/Spine';
import { MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { openTable, tile } from '../../model/testing/redDragonTable';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import { ActionPanel } from '../../table/panels/ActionPanel';
import { HAEB } from './HAEB';
import { harbinActionPanel } from './HarbinActionPanel';
import { HarbinMarks } from './HarbinMarks';
import scene from './mahjonghaebScene.prefab';

const [DISCARD, KONG, PASS_BUTTON] = [64, 8, 5];

it.each([
  ['8b 123w 456w 777w 111b 5b', { door: false, suits: false, edge: true, triplet: true }],
  ['8b 234w 456w 77t 235b 46t 8w', { door: false, suits: true, edge: false, triplet: false }],
])('tells what %s lacks to be declared', (own, conditions) => {
  const { table, deal } = openTable(HAEB);
  deal(own);
  expect(table.getTingConditions()).toEqual(conditions);
});

it('opens a door with any meld, and knows the bao until the next hand', () => {
  const { table, deal, say } = openTable(HAEB);
  deal('7777t 123w 456b 55b 8w 2t');
  say('pbmj.MJKonAck', { seat: 0, from: 0, tile: tile('7t'), kon_type: 1 });
  say('pbhaeb.HaebBaoAck', { tile: tile('5b') });
  expect([table.isSeatOpenDoor(0), table.isSeatOpenDoor(1), table.getTingConditions().door]).toEqual([true, false, true]);
  const marked = table.getSelfPlayerInfo()!.getHand().getTiles().filter(each => table.getCornerMark(each)); // prettier-ignore
  expect(marked.map(({ id }) => id)).toEqual([tile('5b'), tile('5b'), tile('5b')]);
  table.initData();
  expect(table.baoTileID).toBe(-1);
});

it('lets all three pay for a win', () => {
  const { table, deal } = openTable(HAEB);
  deal('123w 456w 777w 111b 5b 9b');
  // the user deals, and nobody has opened his door
  expect(table.getPaidMulti(1)).toBe(4 + 4 + 4 + 4);
});

it('throws the drawn tile of a declared hand that passes its kong', () => {
  const { client, table, deal, say, offer } = openTable(HAEB);
  const root = instantiate(harbinActionPanel);
  director.canvas.addChild(root);
  const thrown = client.hear(Event.GAME_REQUEST_DISCARD);
  const asked = client.hear(Event.MJE_CLIENT_REQUEST_ACTION);
  deal('9w 123w 456w 777t 45b 11b');
  say('pbmj.MJTingAck', { seat: 0, tile: tile('9w') });
  say('pbmj.MJDrawAck', { seat: 0, tile: tile('7t') });
  offer(DISCARD | KONG);
  expect(table.isShowPassButton()).toBe(true);
  root.getComponent(ActionPanel)!.clickBtn(PASS_BUTTON);
  expect([thrown, asked]).toEqual([[{ tileId: tile('7t') }], []]);
  root.destroy();
});

it('opens the lock of a seat with its first meld only', () => {
  installSpriteLoading();
  const { client, deal, say } = openTable(HAEB);
  const root = instantiate(scene);
  director.canvas.addChild(root);
  deal('8b 11w 234t 567t 99b 3b 5b 6w');
  client.wait(1000);
  client.wait(1000);
  root.getComponent(MahjongCommonScene)!.playView.getComponent(HarbinMarks)!.refresh();
  const play = vi.spyOn(Spine.prototype, 'playAnimation');
  const opened = () => play.mock.calls.filter(([file, animation]) => file === 'haeb_lock.json' && animation === 'end').length;
  const count = ['8b', '9b'].map(text => {
    say('pbmj.MJDiscardAck', { seat: 2, tile: tile(text) });
    client.wait(1000);
    say('pbmj.MJPonAck', { seat: 1, from: 2, tile: tile(text) });
    client.wait(1000);
    return opened();
  });
  expect(count).toEqual([1, 1]);
  root.destroy();
});
