import { afterEach, expect, it } from 'vitest';
import { director, instantiate, Label, type Node } from '../../../engine';
import { installSpriteLoading } from '../../../framework/asset/spriteLoading';
import { sdkconst } from '../../../framework/sdkconst';
import { MatchInfo } from '../../../services/data/MatchInfo';
import { openTable } from '../../model/testing/redDragonTable';
import { MahjongCommonScene } from '../../table/MahjongCommonScene';
import { DZ } from './DZ';
import scene from './mahjongDZScene.prefab';

let root: Node;
afterEach(() => root.destroy());

it.each([
  ['0', []],
  ['1', ['x 0', 'x 0', 'x 0', 'x 0']],
])('seats count their hits only in a room that turns tiles over: %s', (rule, counts) => {
  installSpriteLoading();
  const { client, say } = openTable(DZ);
  const match = Object.assign(new MatchInfo(), { matchId: 1, tableid: 5, matchTypeString: 'fdtable', isPlaying: true });
  sdkconst.userMatch.matchinfo = sdkconst.userMatch.startMatchinfo = match;
  root = instantiate(scene);
  director.canvas.addChild(root);
  client.wait(1000);
  // the first hand is shown before the table knows its rules
  root.getComponent(MahjongCommonScene)!.playView.refreshView();
  say('pbmj.MJGameStartAck', { scores: [0, 0, 0, 0], property: `15,10${','.repeat(19)}${rule}` });
  const labels = root.getComponentsInChildren(Label).filter(({ node }) => node.name === 'lbl_horse_cnt');
  expect(labels.map(({ string }) => string)).toEqual(counts);
});
