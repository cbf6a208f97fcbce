import { expect, it } from 'vitest';
import { Label, type Node, Sprite } from '../../../engine';
import { tap } from '../../../engine/testing';
import { sdkconst } from '../../../framework/sdkconst';
import { MahjongDef } from '../../model/def/MahjongDef';
import { MahjongClientReqDef as Request, MahjongEventDef as Event } from '../../model/def/MahjongEventDef';
import { tile, tiles } from '../../model/testing/redDragonTable';
import { HZXL_TABLE } from '../../variants/hzxl/table/mahjonghzxlScene.prefab';
import { game, open, pass, root, sitDownBeforeEach } from '../testing/openPanel';
import { SmallTile } from './SmallTile';

const [RUN, RUN_WITH_TING, GANG, PENG, PENG_WITH_TING, WIN, DISCARD, PASS] = [2, 2048, 8, 4, 4096, 32, 64, 1];

sitDownBeforeEach();

const buttons = () => root.findChild('btns')!.children.filter(button => button.active);
/** What a button's picture says: 'action_peng.png' is "peng". */
const wordOn = (button: Node) => button.getChildByName('image')!.getComponent(Sprite)!.file.slice('action_'.length, -'.png'.length);
const shown = () => buttons().map(wordOn);
const press = (word: string) => tap(buttons().find(button => wordOn(button) === word)!);

it('shows what is offered and what a win is worth, and nothing once it is answered', () => {
  const panel = open(HZXL_TABLE.widgets.actionPanel);
  game.deal('1111w 234t 567t 99b 8b 3b');
  game.say('pbmj.MJRequestAck', { seat: 0, request_type: DISCARD | GANG | WIN, requestid: 5, hu_multi: 16 });
  panel.showCurServerActionButton();
  expect(shown()).toEqual(['gang', 'hu']);
  expect(buttons().map(button => button.getChildByName('effect')!.active)).toEqual([false, true]);
  const tip = root.findChild('img_hu_tip')!;
  expect([tip.active, tip.getComponentInChildren(Label)!.string]).toEqual([true, '16倍']);
  panel.resetPanel();
  expect(shown()).toEqual([]);
  // the server hasn't said
  game.say('pbmj.MJRequestAck', { seat: 0, request_type: DISCARD | WIN, requestid: 6 });
  panel.showCurServerActionButton();
  expect(tip.active).toBe(false);
  const drawn = tile('1w');
  const winFor = (multi: number) => ({ call_tiles: { [drawn]: { multi, hu_types: [] } } });
  game.say('pbmj.MJCallDataAck', { seat: 0, call_data: { [drawn]: winFor(8), [tile('8b')]: winFor(32) } });
  panel.showCurServerActionButton();
  expect(tip.getComponentInChildren(Label)!.string).toBe('8倍');
});

it.each([
  ['no more than the highest multiple that counts', 600, '封顶'],
  ['what the hand waits for, where the server doesn’t say', 0, '8倍'],
])('tells of a win on a discard %s', (_case, hu_multi, told) => {
  const panel = open(HZXL_TABLE.widgets.actionPanel);
  game.deal('9b 123w 456w 777w 11b 56t');
  const call_tiles = { [tile('4t')]: { multi: 8, hu_types: [] } };
  game.say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('9b')]: { call_tiles } } });
  game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
  game.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('4t') });
  game.say('pbmj.MJRequestAck', { seat: 0, request_type: WIN, requestid: 6, hu_multi });
  panel.showCurServerActionButton();
  expect(root.findChild('label_tip')!.getComponent(Label)!.string).toBe(told);
});

it('offers no kong that the hand doesn’t have, and no declaration beside a win', () => {
  const panel = open(HZXL_TABLE.widgets.actionPanel);
  game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
  game.offer(DISCARD | GANG | WIN | MahjongDef.REQUEST_TYPE_TING);
  panel.showCurServerActionButton();
  expect(shown()).toEqual(['hu']);
});

it('lets the player pass whatever he could claim', () => {
  const panel = open(HZXL_TABLE.widgets.actionPanel);
  game.deal('8b 11123w 567t 99b 3b 5b 7b');
  game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  game.say('pbmj.MJDiscardAck', { seat: 3, tile: tile('1w') });
  const offers = [RUN, PENG, GANG, WIN].map(claim => {
    game.offer(claim | PASS);
    panel.showCurServerActionButton();
    return shown();
  });
  expect(offers).toEqual([['guo', 'chi'], ['guo', 'peng'], ['guo', 'gang'], ['guo', 'hu']]); // prettier-ignore
});

it('leads back to the offer from the discards that leave the hand ready', () => {
  const panel = open(HZXL_TABLE.widgets.actionPanel);
  const asked = game.client.hear(Event.MJE_CLIENT_REQUEST_ACTION);
  game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
  panel.showDiscardOrCancel(true);
  pass(700);
  press('cancel');
  expect(asked).toEqual([{ requestId: Request.MJE_REQ_CANCEL }]);
});

it('lets the player choose among several kongs, or go back', () => {
  const panel = open(HZXL_TABLE.widgets.actionPanel);
  const asked = game.client.hear(Event.MJE_CLIENT_REQUEST_ACTION);
  game.deal('1111w 2222t 567t 99b 8b');
  game.offer(DISCARD | GANG);
  panel.showCurServerActionButton();
  pass(300);
  press('gang');
  expect(shown()).toEqual(['cancel']);
  // the second tap of two chooses nothing
  pass(300);
  press('cancel');
  expect(shown()).toEqual(['cancel']);
  pass(700);
  press('cancel');
  expect(shown()).toEqual(['gang']);
  pass(700);
  press('gang');
  pass(300);
  tap(root.findChild('meldSelectView')!.children[0]);
  expect(asked).toEqual([expect.objectContaining({ gangId: expect.any(Number) })]);
});

it.each([
  // the runs from right to left
  ['opens the choice among several runs at once', RUN, ['guo'], '456w 345w'],
  ['shows the buttons first where there is a triplet, too', RUN | PENG, ['guo', 'chi', 'peng'], ''],
])('%s', (_case, offered, words, melds) => {
  const panel = open(HZXL_TABLE.widgets.actionPanel);
  const asked = game.client.hear(Event.MJE_CLIENT_REQUEST_ACTION);
  game.deal('9b 123455w 77t 234b 6w 8b');
  game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
  game.say('pbmj.MJDiscardAck', { seat: 3, tile: tile('5w') });
  game.offer(offered | PASS);
  panel.showCurServerActionButton();
  pass(300);
  const choice = root
    .findChild('meldSelectView')!
    .getComponentsInChildren(SmallTile)
    .map(({ tileId }) => tileId);
  expect([shown(), choice]).toEqual([words, tiles(melds)]);
  press('guo');
  expect(asked).toEqual([expect.objectContaining({ requestId: Request.MJE_REQ_PASS_ACTION })]);
});

it.each([
  ['that declares his hand', ['chiting'], Request.MJE_REQ_CHITING],
  ['that declares nothing after all', ['chiting', 'cancel', 'chi'], Request.MJE_REQ_CHI],
])('takes a run %s', (_case, words, requestId) => {
  const panel = open(HZXL_TABLE.widgets.actionPanel);
  const asked = game.client.hear(Event.MJE_CLIENT_REQUEST_ACTION);
  game.deal('9b 123455w 77t 234b 6w 8b');
  game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
  game.say('pbmj.MJDiscardAck', { seat: 3, tile: tile('5w') });
  game.offer(RUN | RUN_WITH_TING | PASS);
  panel.showCurServerActionButton();
  for (const word of words) {
    pass(700);
    press(word);
  }
  pass(700);
  tap(root.findChild('meldSelectView')!.children[0]);
  expect(asked).toEqual([{ requestId, chiId: tile('4w') }]);
});

it('takes a triplet that declares his hand', () => {
  const panel = open(HZXL_TABLE.widgets.actionPanel);
  const asked = game.client.hear(Event.MJE_CLIENT_REQUEST_ACTION);
  game.deal('9b 123455w 77t 234b 6w 8b');
  game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('9b') });
  game.say('pbmj.MJDiscardAck', { seat: 3, tile: tile('5w') });
  game.offer(PENG | PENG_WITH_TING | PASS);
  panel.showCurServerActionButton();
  pass(700);
  press('pengting');
  expect(asked).toEqual([{ requestId: Request.MJE_REQ_PENGTNG }]);
});

it('tells a new player once a day what a triplet costs him', () => {
  sdkconst.userinfo.userId = 'new';
  const panel = open(HZXL_TABLE.widgets.actionPanel);
  game.deal('11w 234t 567t 99b 8b 3b 5b 6w');
  game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('6w') });
  game.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  game.offer(PENG | PASS);
  const told = [0, 0, 86_400_000].map(later => {
    pass(later);
    panel.showCurServerActionButton();
    const tips = root.findChild('tips')!;
    return tips.active && tips.getComponentInChildren(Label)!.string;
  });
  expect(told).toEqual(['碰牌后将无门清', false, '碰牌后将无门清']);
});

it.each([
  ['of his own', '1111w 234t 567t 99b 8b 3b', DISCARD | GANG, '暗杠保留门清暗刻'],
  ['with a discard', '8b 111w 234t 567t 99b 3b 5b', GANG | PASS, '明杠破坏门清暗刻'],
])('tells a new player what a kong %s does to a concealed hand', (_case, own, offered, told) => {
  sdkconst.userinfo.userId = told;
  const panel = open(HZXL_TABLE.widgets.actionPanel);
  game.deal(own);
  if (offered & PASS) {
    game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
    game.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  }
  game.offer(offered);
  panel.showCurServerActionButton();
  expect(root.findChild('tips')!.getComponentInChildren(Label)!.string).toBe(told);
});

it('takes a tap right after new buttons for one that came too late for the old ones', () => {
  const panel = open(HZXL_TABLE.widgets.actionPanel);
  const asked = game.client.hear(Event.MJE_CLIENT_REQUEST_ACTION);
  game.deal('11w 234t 567t 99b 8b 3b 5b 6w');
  game.say('pbmj.MJDiscardAck', { seat: 0, tile: tile('6w') });
  game.say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  game.offer(PENG | PASS);
  panel.showCurServerActionButton();
  pass(100);
  press('peng');
  expect(asked).toEqual([]);
  pass(300);
  press('peng');
  expect(asked[0]).toMatchObject({ tileId: tile('1w') });
});
