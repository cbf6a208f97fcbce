import { expect, it, vi } from 'vitest';
import { Label, Node } from '../../../engine';
import { touch } from '../../../engine/testing';
import { sdkconst } from '../../../framework/sdkconst';
import { mount } from '../../../framework/ui/testing/mount';
import landResult from '../../../results/coin/landResult.prefab';
import { tile } from '../../model/testing/redDragonTable';
import { dealBeforeEach, game, isOpen, playView, root, say } from '../testing/dealtHand';

dealBeforeEach();

it('shows the tile counter while a finger stays on the cloth', () => {
  const cloth = root.findChild('grayMask')!;
  cloth.emit('touch-start');
  game.client.wait(600);
  const shown = [isOpen('jipaiqiView')];
  cloth.emit('touch-end');
  expect([...shown, isOpen('jipaiqiView')]).toEqual([true, false]);
});

it.each([
  ['the cloth', false],
  ['the result that lies over it', true],
])('shows after a hand what everybody has won or lost while a finger stays on %s', (_name, hasResult) => {
  say('pbmj.MJResultAck', { player_results: [30, -5, -10, -15].map((win_score, seat) => ({ seat, win_score })) });
  game.client.tell('cproto.GameOverAck');
  const result = hasResult ? mount(landResult).node : new Node();
  vi.spyOn(sdkconst.uiManager, 'getNodeByName').mockReturnValue(result);
  game.client.run(2);
  const labels = playView.widgets.scoreAction!.node.findChild('labels')!.children;
  const totals = () => labels.map(label => label.getComponentsInChildren(Label).map(({ string }) => string).join('')).join(' '); // prettier-ignore
  const shown = () => [totals().trim(), result.opacity];
  touch('start', root.findChild('grayMask')!);
  game.client.run(0.3);
  const seen = [shown()];
  game.client.run(0.1);
  seen.push(shown());
  touch('end', root.findChild('grayMask')!);
  expect([...seen, shown()]).toEqual([['', 255], ['-15 -10 -5 +30', 0], ['', 255]]); // prettier-ignore
  result.destroy();
});

it('shows the rivers to who comes back to a hand that is over only while his finger is on the cloth', () => {
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJResultAck', {});
  playView.refreshView();
  const isShown = () => playView.mahjongBoard_.own.discardProxy_.getTileViews()[0].node.activeInHierarchy;
  const shown = [isShown()];
  for (const phase of ['start', 'end'] as const) {
    touch(phase, root.findChild('grayMask')!);
    shown.push(isShown());
  }
  expect(shown).toEqual([false, true, false]);
});
