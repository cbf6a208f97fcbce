import { Label, type Node, Sprite } from '../../src/engine';
import { MahjongDef } from '../../src/mahjong/model/def/MahjongDef';
import type { MahjongData } from '../../src/mahjong/model/state/MahjongData';
import { MahjongUtil } from '../../src/mahjong/model/tiles/MahjongUtil';
import { HIDDEN_TILE } from '../../src/mahjong/model/tiles/Tile';
import type { MahjongPlayView } from '../../src/mahjong/table/MahjongPlayView';
import { MahjongLayoutDef as Layout } from '../../src/mahjong/table/MahjongLayoutDef';
import { ActionButton } from '../../src/mahjong/table/panels/actionButtons';
import type { ActionPanel } from '../../src/mahjong/table/panels/ActionPanel';
import type { CharacterInfo } from '../../src/mahjong/table/seats/CharacterInfo';
import { MahjongTileNode } from '../../src/mahjong/table/tiles/MahjongTileNode';
import { GameState } from '../../src/services/data/GameData';

const { SIDE_BOTTOM } = MahjongDef.Side;
const { HAND_VIEW_COVERED, HAND_VIEW_LAID } = MahjongDef.HandViewType;

/** Tile ids by what they are on the table: "hand 3", "river 0", "melds 1", "wins 2", by side. */
type Rows = Record<string, string>;

const KINDS: Readonly<Record<number, string>> = {
  [Layout.TILE_STATE_STAND]: 'hand',
  [Layout.TILE_STATE_LAY]: 'hand, open',
  [Layout.TILE_STATE_COVERED]: 'hand, covered',
  [Layout.TILE_STATE_SHOWGROUP]: 'melds',
  [Layout.TILE_STATE_DISCARD]: 'river',
  [Layout.TILE_STATE_HU]: 'wins',
  [Layout.TILE_STATE_WON]: 'wins',
};

/** The tile's id, with the picture on its face where that is another tile's. */
function read(view: MahjongTileNode): string {
  const face = view.node.getChildByName('tileTexture')!;
  const { file } = face.getComponent(Sprite)!;
  const isRight = !face.active || file.endsWith(`mahjong_${MahjongUtil.tileId2Type(view.getTileId())}.png`);
  return `${view.getTileId()}${isRight ? '' : ` as ${file}`}`;
}

/** What can be seen below a node. */
export function shownTiles(board: Node): Rows {
  const rows: Record<string, MahjongTileNode[]> = {};
  for (const view of board.getComponentsInChildren(MahjongTileNode)) {
    if (view.node.activeInHierarchy) (rows[`${KINDS[view.getState()]} ${view.getSide()}`] ??= []).push(view);
  }
  const text = (views: MahjongTileNode[]) => views.sort((a, b) => a.getIndex() - b.getIndex()).map(read).join(' '); // prettier-ignore
  return Object.fromEntries(Object.entries(rows).map(([row, views]) => [row, text(views)]));
}

/** What there is to see of a table's state. Rivers make room for the result once the match rests. */
export function tilesToShow(table: MahjongData): Rows {
  const rows: Rows = {};
  const add = (row: string, side: number, ids: readonly number[]) => {
    if (ids.length > 0) rows[`${row} ${side}`] = ids.join(' ');
  };
  for (const player of table.playerInfoMap) {
    const [hand, side] = [player.getHand(), player.getSide()];
    const isOpen = hand.isHandReal() && (table.isResultStage() || hand.getHandViewStatus() === HAND_VIEW_LAID);
    const isCovered = side !== SIDE_BOTTOM && hand.getHandViewStatus() === HAND_VIEW_COVERED;
    add(isOpen ? 'hand, open' : isCovered ? 'hand, covered' : 'hand', side, hand.getTiles().map(tile => (isCovered && !isOpen ? HIDDEN_TILE : tile.id))); // prettier-ignore
    if (table.gameState !== GameState.MatchOver) add('river', side, hand.getDiscardTileList().map(tile => tile.id)); // prettier-ignore
    // the fourth tiles lie on top, after all others
    const melds = hand.getMeldList().map(meld => meld.getTiles().map(tile => tile.id));
    add('melds', side, [...melds.flatMap(ids => ids.slice(0, 3)), ...melds.flatMap(ids => ids.slice(3))]);
    add('wins', side, player.getWinInfo().map(win => win.winTileId)); // prettier-ignore
  }
  return rows;
}

const { Action } = MahjongDef;
const SIDES = [0, 1, 2, 3];

/** Beside the tiles: scores by side, the dealer's side, that whose turn it is by the clock and by the seats, tiles left in the wall, and the buttons on offer. */
interface Surroundings {
  scores: (number | null)[];
  dealer: number[];
  turn: number[];
  hasMenu: boolean;
  wall: string;
  buttons: number[];
}

export function shownAround({ node, widgets }: MahjongPlayView): Surroundings {
  const seats = widgets.characterInfo!.characterInfoMap_ as Record<number, CharacterInfo>;
  const { stateBtns_ } = widgets.actionPanel as ActionPanel;
  return {
    scores: SIDES.map(side => seats[side].score_),
    dealer: SIDES.filter(side => seats[side].parts.dealer.node.active),
    turn: [
      ...SIDES.filter(side => widgets.tableClock!.node.findChild(`light${side}`)!.active),
      ...SIDES.filter(side => seats[side].node.findChild('discard_effect')?.active),
    ],
    hasMenu: ['btn_menu', 'btn_exit'].some(name => node.findChild(name)!.activeInHierarchy),
    wall: node.findChild('remainNumber')!.getComponent(Label)!.string,
    buttons: Object.entries(stateBtns_).flatMap(([id, state]) => (state ? [Number(id)] : [])), // prettier-ignore
  };
}

export function aroundToShow(table: MahjongData): Surroundings {
  const may = (action: number) => table.hasActionPermission(action);
  const buttons =
    table.mustDeclareTing() && may(Action.ACTION_TYPE_DISCARD)
      ? [ActionButton.BTN_DISCARD]
      : [
          ...(may(Action.ACTION_TYPE_CHI) ? [ActionButton.BTN_CHI] : []),
          ...(may(Action.ACTION_TYPE_CHITING) ? [ActionButton.BTN_CHITING] : []),
          ...(may(Action.ACTION_TYPE_PENGTING) ? [ActionButton.BTN_PENGTING] : []),
          ...(may(Action.ACTION_TYPE_CALL) ? [ActionButton.BTN_TING] : []),
          ...(may(Action.ACTION_TYPE_PENG) ? [ActionButton.BTN_PENG] : []),
          ...(may(Action.ACTION_TYPE_GANG) && table.getSelfGangMelds().length > 0 ? [ActionButton.BTN_GANG] : []),
          ...(may(Action.ACTION_TYPE_WIN) ? [ActionButton.BTN_HU] : []),
          ...(table.isShowPassButton() ? [ActionButton.BTN_PASS] : []),
        ];
  const turn = table.getSideBySeat(table.getActiveSeat());
  return {
    scores: SIDES.map(side => Math.max(0, table.getPlayerInfoBySide(side)!.getScore() ?? 0)),
    dealer: [table.getSideBySeat(table.getDealerSeat())],
    // nobody's yet where the dealer hasn't been asked
    turn: SIDES.includes(turn) ? [turn, turn] : [],
    hasMenu: true,
    wall: String(table.getLeftTileCount()),
    buttons: buttons.sort((a, b) => a - b),
  };
}
