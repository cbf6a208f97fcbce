import { expect, it } from 'vitest';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongClientReqDef, MahjongEventDef } from '../../model/def/MahjongEventDef';
import { tell } from '../../model/msg/TableMessages';
import { tile, tiles } from '../../model/testing/redDragonTable';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import { MahjongTileNode } from '../../table/tiles/MahjongTileNode';
import { openScene } from '../testing/openScene';

const { REQUEST_TYPE_DISCARD_TILE: DISCARD, REQUEST_TYPE_GANG: KONG } = MahjongDef;

it.each(['mjtdh', 'mjdz'] as const)('%s keeps dragons in the hand and out of kongs', name => {
  const { client, deal, offer, root, table } = openScene(name);
  deal('8b 135w 7777t 24b zzzz');
  client.run(2);
  offer(DISCARD | KONG);
  const { own } = root.getComponent(MahjongCommonScene)!.playView.mahjongBoard_;
  const locked = own.tileViewList_.filter(view => !view.isTouchEnable()).map(view => view.getTileId());
  expect([table.getSelfGangMelds().map(kong => kong.getSpecialTileId()), locked]).toEqual([[tile('7t')], tiles('zzzz')]);
});

it.each(['mjtdh', 'mjdz'] as const)('%s lets the player look at no dragon while he looks for a discard that leaves him ready', name => {
  const { client, deal, offer, say, root } = openScene(name);
  deal('8b 11w 234t 567t 99b 3b 4b z');
  client.run(2);
  const wait = { call_tiles: { [tile('2b')]: { multi: 1, hu_types: [] } } };
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: wait, [tile('z')]: wait } });
  offer(DISCARD);
  tell(MahjongEventDef.MJE_CLIENT_REQUEST_ACTION, { requestId: MahjongClientReqDef.MJE_REQ_CHECK_TING });
  const { own } = root.getComponent(MahjongCommonScene)!.playView.mahjongBoard_;
  expect(own.tileViewList_.flatMap(view => (view.isTouchEnable() ? [view.getTileId()] : []))).toEqual([tile('8b')]);
});

it.each(['mjtdh', 'mjdz'] as const)('%s points out to the dealer that he holds pairs of one suit', name => {
  const { client, deal, offer, root } = openScene(name);
  deal('8b 11335577w 1t 4t 7t 2b 5b');
  client.run(2);
  offer(DISCARD);
  const { own } = root.getComponent(MahjongCommonScene)!.playView.mahjongBoard_;
  const isLit = ({ node }: MahjongTileNode) => node.findChild('mask')?.active;
  expect(own.tileViewList_.filter(isLit).map(view => view.getTileId()).sort((a, b) => a - b)).toEqual(tiles('11335577w')); // prettier-ignore
});

it.each(['mjtdh', 'mjdz'] as const)('%s marks the dragons in every hand that lies open, and the one that has won', name => {
  const { client, deal, say, root } = openScene(name);
  deal('8b 11w 234t 567t 99b 3b 5b z');
  client.run(2);
  say('pbmj.MJHuAck', { pao_seat: -1, tile: tile('z'), hu_data: [{ seat: 2, hu_types: [0], multi: 1 }] });
  client.run(10);
  say('pbmj.MJResultAck', { player_results: [{ seat: 2, tiles: tiles('123456789w 11t 2t z') }] });
  client.run(1);
  const marked = root.getComponentsInChildren(MahjongTileNode).filter(({ node }) => node.findChild('lai')?.active);
  expect(marked.map(view => view.getTileId())).toEqual(tiles('zzz'));
});
