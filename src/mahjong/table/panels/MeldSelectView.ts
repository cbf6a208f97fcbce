import { Button, comp, Component, type Node, node } from '../../../engine';
import { ClickSound } from '../../../framework/components/ClickSound';
import { picture, text } from '../../../framework/ui/kit';
import { palette } from '../../../framework/ui/palette';
import type { Meld } from '../../model/tiles/Meld';
import { smallTile } from './SmallTile';

const TILE = 62;
const HEIGHT = 112;
const GAP = 12;
/** The tile that a run takes from the table stands out from the own ones. */
const CLAIMED_HEIGHT = 14;

/** One meld that the player may choose. */
export class MeldSelectOption extends Component {
  meld!: Meld;
}

/** A kong shows the tile it is made of, a run its three tiles. A note stands above them. */
function option(meld: Meld, note: string | undefined): Node {
  const ids = meld.isGang() ? [meld.getSpecialTileId()] : meld.getTiles().map(({ id }) => id);
  const width = ids.length * TILE + 28;
  const heightOf = (i: number) => (!meld.isGang() && meld.getTiles()[i].isChi() ? CLAIMED_HEIGHT : 2);
  const tiles = ids.map((id, i) => smallTile(`tile${i}`, TILE, { x: (i - (ids.length - 1) / 2) * TILE, y: heightOf(i), tileId: id }));
  const made = node('option', { size: [width, HEIGHT], comps: [comp(Button, { transition: 'scale' }), comp(ClickSound)] }, [
    picture('bg', 'table_panel.png', { size: [width, HEIGHT] }),
    node('tilesNodeGroup', {}, tiles),
    picture('note', 'hu_tip_bg.png', { size: [100, 40], y: HEIGHT / 2 + 18, active: note !== undefined }, [
      text('words', note ?? '', { family: 'title', fontSize: 22, y: 4, size: [88, 26], shrink: true, color: palette.goldInk }),
    ]),
  ]);
  made.addComponent(MeldSelectOption, { meld });
  return made;
}

/** Lets the player choose among several melds, from the right edge of the panel to the left. */
export class MeldSelectView extends Component {
  onChoose: ((option: MeldSelectOption, meld: Meld) => void) | null = null;

  /** `right` is where the row ends; `noteOf` says what a meld is worth choosing for. */
  show(melds: readonly Meld[], right: number, noteOf: (meld: Meld) => string | undefined): void {
    this.node.destroyAllChildren();
    let x = right;
    for (const meld of [...melds].reverse()) {
      const made = option(meld, noteOf(meld));
      made.x = x - made.width / 2;
      x -= made.width + GAP;
      made.on('click', () => this.onChoose?.(made.getComponent(MeldSelectOption)!, meld), this);
      this.node.addChild(made);
    }
    this.node.active = true;
  }

  hide(): void {
    this.node.active = false;
    this.node.destroyAllChildren();
  }
}
