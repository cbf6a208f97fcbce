import { type Ctor, type Prefab, prefab, type Tree } from '../../engine';
import { alive } from '../../framework/ui/view';
import type { MahjongBord, OtherHandClass, OwnHandClass } from './MahjongBord';
import { MahjongCommonScene } from './MahjongCommonScene';
import type { PlayPart } from './play/PlayPart';
import { tableTree } from './tableTree';
import type { MahjongTileNode } from './tiles/MahjongTileNode';
import type { ExtraWidget, Fittings } from './widgets';

/** What a game puts on its table. How that looks where only values differ stands in its `GameLook`. */
export interface TableSetup {
  /** By place: the common ones of `COMMON_FITTINGS`, and the game's own. */
  readonly widgets: Fittings;
  /** Widgets that only hear events, from back to front; they lie over the seats. */
  readonly extras?: readonly Prefab<ExtraWidget>[];
  /** What the play view does here beside what every table needs. */
  readonly parts: readonly Ctor<PlayPart>[];
  // classes in place of the common ones
  readonly board?: new () => MahjongBord;
  readonly ownHand?: OwnHandClass;
  readonly otherHand?: OtherHandClass;
  readonly tile?: new () => MahjongTileNode;
}

/** The scene of a game's table. */
export const tableScene = (name: string, game: TableSetup): Prefab<MahjongCommonScene> => {
  // a game may leave a place empty
  const pieces = [...Object.values(game.widgets), ...(game.extras ?? [])].filter(Boolean) as Prefab[];
  return prefab(name, () => alive(MahjongCommonScene, tableTree(game) as Tree, { game }), pieces);
};
