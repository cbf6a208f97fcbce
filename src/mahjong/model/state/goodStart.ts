import { MahjongDef } from '../def/MahjongDef';

const { Initial, Highlight, TileSuit } = MahjongDef;

/** A tile that the opening animation points out, with a `MahjongDef.Highlight`. */
interface TileHighlight {
  tileId: number;
  state: number;
}

/** What is special about a dealt hand: `MahjongDef.Initial` flags, and the tiles that make it so. */
export type GoodStart = readonly [flags: number, highlights: TileHighlight[]];

/** Copies by tile id. */
export type TileCounts = Readonly<Record<number, number>>;

const TRIPLETS: Readonly<Record<number, number>> = { 2: Initial.INITIAL_SHUANGKE, 3: Initial.INITIAL_SANKE, 4: Initial.INITIAL_SIKE };
const PAIRS_OF_ONE_SUIT: Readonly<Record<number, number>> = {
  4: Initial.INITIAL_YI_SE_SI_DUI,
  5: Initial.INITIAL_YI_SE_WU_DUI,
  6: Initial.INITIAL_YI_SE_LIU_DUI,
  7: Initial.INITIAL_YI_SE_QI_DUI,
};

const idsHeld = (counts: TileCounts, copies: number) =>
  Object.keys(counts)
    .map(Number)
    .filter(id => counts[id] === copies)
    .sort((a, b) => a - b);

const marked = (ids: readonly number[], state: number) => ids.map(tileId => ({ tileId, state }));

/** Four of a kind and several triplets. */
export function findSets(counts: TileCounts): GoodStart {
  const quads = idsHeld(counts, 4);
  const triplets = idsHeld(counts, 3);
  const flag = TRIPLETS[triplets.length] ?? 0;
  const highlights = [...marked(quads, Highlight.HIGHLIGHT_GANG), ...marked(flag ? triplets : [], Highlight.HIGHLIGHT_KE)];
  return [(quads.length > 0 ? Initial.INITIAL_ANGANG : 0) | flag, highlights];
}

/** Four pairs or more in the suit that has most of them. */
export function findPairs(counts: TileCounts, suitOf: (id: number) => number): GoodStart {
  const suits = [TileSuit.TILE_SUIT_WAN, TileSuit.TILE_SUIT_TIAO, TileSuit.TILE_SUIT_BING];
  const pairs = idsHeld(counts, 2);
  const bySuit = suits.map(suit => pairs.filter(id => suitOf(id) === suit));
  const most = bySuit.reduce((best, own) => (own.length > best.length ? own : best));
  const flag = PAIRS_OF_ONE_SUIT[most.length] ?? 0;
  return [flag, flag ? marked(most, Highlight.HIGHLIGHT_DUI) : []];
}
