import { afterEach, beforeEach, vi } from 'vitest';
import { director, type Node } from '../../../engine';
import { tap } from '../../../engine/testing';
import { sdkconst } from '../../../framework/sdkconst';
import { MahjongStorageKey } from '../../model/def/MahjongStorageKey';
import { tile } from '../../model/testing/redDragonTable';
import { openScene } from '../../variants/testing/openScene';
import { MahjongCommonScene } from '../MahjongCommonScene';
import type { MahjongPlayView } from '../MahjongPlayView';
import type { MahjongTileNode } from '../tiles/MahjongTileNode';

export let game: ReturnType<typeof openScene>;
export let root: Node;
export let playView: MahjongPlayView;

/** Each test of the file begins with a new red-dragon hand, which the table shows: the user deals at seat 0 and has drawn 8b. */
export function dealBeforeEach(matchTypeString = 'island'): void {
  beforeEach(() => {
    game = openScene('mjhzxl', matchTypeString);
    ({ root } = game);
    ({ playView } = root.getComponent(MahjongCommonScene)!);
    game.deal('8b 11w 234t 567t 99b 3b 5b 6w');
    for (let seconds = 0; seconds < 2; seconds++) game.client.wait(1000);
  });
  afterEach(() => {
    vi.restoreAllMocks();
    director.renderer = null;
  });
}

/** The server speaks, and everything that moves comes to rest. */
export function say(name: string, fields: object): void {
  game.say(name, fields);
  for (let i = 0; i < 20; i++) game.client.wait(100);
}

/** The server tells that the hand waits for 6w once 8b is thrown. */
export const tellWait = () =>
  say('pbmj.MJCallDataAck', { seat: 0, call_data: { [tile('8b')]: { call_tiles: { [tile('6w')]: { multi: 1, hu_types: [] } } } } });

export const isOpen = (window: string) => sdkconst.uiManager.getUIDataByName(`${window}.prefab`) !== null;

/** The own tiles for whose views this holds. */
export const ownTiles = (holds: (view: MahjongTileNode) => boolean | undefined) =>
  playView.mahjongBoard_.own.tileViewList_.filter(holds).map(view => view.getTileId());
export const marked = (mark: string) => ownTiles(({ node }) => node.findChild(mark)?.active);

/** How the player throws: a setting of his. */
export const { ValueOpen: TWO_TAPS, ValueClose: ONE_TAP } = MahjongStorageKey;
export const TAP = ['start', 'end'];

/** Where a finger touches the own tile at this place, of which the first is the drawn one. */
export const fingerOn = (place: number) => playView.mahjongBoard_.own.tileViewList_[place].node.convertToWorldSpaceAR({ x: 0, y: 0 });
export const tapTile = (id: number) => tap(fingerOn(playView.mahjongBoard_.own.tileViewList_.findIndex(view => view.getTileId() === id)));
