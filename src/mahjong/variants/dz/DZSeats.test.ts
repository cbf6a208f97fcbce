import { expect, it } from 'vitest';
import { Label } from '../../../engine';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import { openScene } from '../testing/openScene';

it.each([
  ['0', []],
  ['1', ['x 0', 'x 0', 'x 0', 'x 0']],
])('seats count their hits only in a room that turns tiles over: %s', (rule, counts) => {
  const { client, say, root } = openScene('mjdz', 'fdtable');
  client.wait(1000);
  // the first hand is shown before the table knows its rules
  root.getComponent(MahjongCommonScene)!.playView.refreshView();
  say('pbmj.MJGameStartAck', { scores: [0, 0, 0, 0], property: `15,10${','.repeat(19)}${rule}` });
  const labels = root.getComponentsInChildren(Label).filter(({ node }) => node.name === 'lbl_horse_cnt');
  expect(labels.map(({ string }) => string)).toEqual(counts);
});
