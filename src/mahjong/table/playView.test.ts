import { afterEach, beforeEach, expect, it } from 'vitest';
import { director, instantiate, type Node } from '../../engine';
import { installSpriteLoading } from '../../framework/asset/spriteLoading';
import { sdkconst } from '../../framework/sdkconst';
import { MatchInfo } from '../../services/data/MatchInfo';
import { MahjongDef } from '../model/def/MahjongDef';
import { redDragonTable, tile } from '../model/testing/redDragonTable';
import { MahjongHZXLScene } from '../variants/hzxl/table/MahjongHZXLScene';
import scenePrefab from '../variants/hzxl/table/mahjonghzxlScene.prefab';
import type { MahjongPlayView } from './MahjongPlayView';

let game: ReturnType<typeof redDragonTable>;
let root: Node;
let playView: MahjongPlayView;

/** The server speaks, and everything that moves comes to rest. */
function say(name: string, fields: object): void {
  game.say(name, fields);
  for (let i = 0; i < 20; i++) game.client.wait(100);
}

beforeEach(() => {
  installSpriteLoading();
  game = redDragonTable();
  const match = Object.assign(new MatchInfo(), {
    matchId: 1,
    tableid: 5,
    gameTypeString: 'mjhzxl',
    matchTypeString: 'island',
    isPlaying: true,
  });
  sdkconst.userMatch.matchinfo = sdkconst.userMatch.startMatchinfo = match;
  root = instantiate(scenePrefab);
  director.canvas.addChild(root);
  ({ playView } = root.getComponent(MahjongHZXLScene)!);
  game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
  game.client.wait(1000);
  game.client.wait(1000);
});
afterEach(() => root.destroy());

it('lights the own tiles that a meld on offer would take, until it is answered', () => {
  const lit = () => {
    const { tileViewList_ } = playView.mahjongBoard_.own;
    return tileViewList_.filter(({ node }) => node.getChildByName('mask')?.active).map(view => view.getTileId());
  };
  say('pbmj.MJDiscardAck', { seat: 0, tile: tile('8b') });
  say('pbmj.MJDiscardAck', { seat: 1, tile: tile('1w') });
  game.offer(MahjongDef.REQUEST_TYPE_PENG | MahjongDef.REQUEST_TYPE_GIVEUP);
  expect(lit()).toEqual([tile('1w'), tile('1w')]);
  say('pbmj.MJDrawAck', { seat: 2, tile: -1 });
  expect(lit()).toEqual([]);
});

it('offers a bankrupt player another table, also when the hand is shown anew', () => {
  const isOffered = () => sdkconst.uiManager.getUIDataByName('halfLandResult.prefab') !== null;
  say('pbbase.BankruptAck', { seat: 0, score: 1000 });
  expect(isOffered()).toBe(true);
  playView.refreshView();
  expect(isOffered()).toBe(true);
});
