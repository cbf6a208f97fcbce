import { Component, type Node, node, part, seal, type Tree } from '../../../engine';
import { showToast } from '../../../framework/helpers/toast';
import { sdkconst } from '../../../framework/sdkconst';
import { type NodeProps, picture, pictureButton, text } from '../../../framework/ui/kit';
import { fontSize, palette } from '../../../framework/ui/palette';
import {
  DecoCategory,
  type DecoDisplayItem,
  DecoState,
  decoStateOf,
  MJ_TABLE_DISPLAY,
  MJ_TILE_BACK_DISPLAY,
} from '../../../services/def/DecoDef';

const CELL = { width: 190, height: 146 };

/** Brings cloths and tile backs to one height. */
const FACE_SCALE = { [DecoCategory.MJ_TABLE]: 0.94, [DecoCategory.MJ_TILE_BACK]: 0.69 } as Record<DecoCategory, number>;

function cell({ id, smallIcon, name }: DecoDisplayItem, state: number, index: number, scale: number): Node {
  const isOn = state === DecoState.EQUIPPED;
  const x = ((index % 2) - 0.5) * (CELL.width + 12);
  const y = (0.5 - Math.floor(index / 2)) * (CELL.height + 12);
  const made = pictureButton(`${id}`, isOn ? 'row_ivory_on.png' : 'row_ivory.png', { size: [CELL.width, CELL.height], x, y }, [
    picture('face', smallIcon, { y: 16, scale }),
    text('name', isOn ? `${name} · 使用中` : name, { fontSize: fontSize.body, y: -52, color: palette.ink }),
  ]);
  if (state === DecoState.LOCKED) made.getChildByName('face')!.opacity = 110;
  return made;
}

interface OwnedSet {
  id: number;
  state: number;
}

/** The cloths or tile backs that there are. A tap puts one on. */
export class SetChooser extends Component {
  category: DecoCategory = DecoCategory.MJ_TABLE;

  setItems(owned: readonly OwnedSet[]): void {
    const sets = this.category === DecoCategory.MJ_TABLE ? MJ_TABLE_DISPLAY : MJ_TILE_BACK_DISPLAY;
    const worn = sdkconst.userinfo.equipped[this.category] ?? 0;
    this.node.destroyAllChildren();
    sets.forEach((set, i) => {
      const state = decoStateOf(set.id, owned.find(({ id }) => id === set.id)?.state ?? DecoState.LOCKED, worn);
      const made = cell(set, state, i, FACE_SCALE[this.category]);
      made.on('click', () => this.choose(set, state), this);
      this.node.addChild(made);
    });
  }

  private choose({ id, description }: DecoDisplayItem, state: number): void {
    if (state === DecoState.LOCKED) showToast(description);
    else if (state === DecoState.UNLOCKED) sdkconst.accountSystem.wearDeco(id, this.category);
  }
}

export const chooser = <const N extends string>(name: N, props: NodeProps): Tree<N, SetChooser, never> => {
  const made = node(name, props);
  made.addComponent(SetChooser);
  return seal(part(SetChooser, made as Tree<N, unknown, never>));
};
