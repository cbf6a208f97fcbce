import { comp, Component, Label, node, part, seal, Sprite, type Tree, tween } from '../../engine';
import { itemPicture } from '../../framework/helpers/pictures';
import { type NodeProps, picture, sprite, text } from '../../framework/ui/kit';
import { palette } from '../../framework/ui/palette';
import type { ItemMap } from '../def/panels';
import { type AwardTipReward, prizeText, toRewards } from '../rewards';

const CELLS = 8;
const ANGLE = 360 / CELLS;
/** A turn goes at least so often around. */
const ROUNDS = 4;
const SECONDS = 3;

/** Turns of the disc, in degrees counter-clockwise from its rest, that bring a cell under the pointer. */
const angleOf = (cell: number): number => 22 + ANGLE * cell;

/** The disc with its prizes. It stands still between two turns, wherever the last one left it. */
export class Wheel extends Component {
  private prizes: (AwardTipReward | undefined)[] = [];
  private target = 0;

  fill(cells: readonly { items: ItemMap }[]): void {
    this.prizes = cells.slice(0, CELLS).map(({ items }) => toRewards(items)[0]);
    this.prizes.forEach((prize, i) => {
      if (!prize) return;
      const cell = this.node.getChildByName(`award${i + 1}`)!;
      cell.getChildByName('icon')!.getComponent(Sprite)!.setSFAsyncEx(itemPicture(prize.dtId, 'lucky_wheel_'));
      cell.getChildByName('lbl')!.getComponent(Label)!.string = prizeText(prize);
    });
  }

  /** Turns until the prize is under the pointer; false when no cell has it. */
  turnTo({ dtId, cbMount }: AwardTipReward, done: () => void): boolean {
    const cell = this.prizes.findIndex(prize => prize?.dtId === dtId && prize.cbMount === cbMount);
    if (cell < 0) return false;
    const { node } = this;
    const forward = (((angleOf(cell) - node.angle) % 360) + 360) % 360;
    this.target = node.angle + ROUNDS * 360 + forward;
    tween(node).to(SECONDS, { angle: this.target }, { easing: 'sineOut' }).call(done).start();
    return true;
  }

  /** Ends a turn where it would have ended. */
  stop(): void {
    this.node.stopAllActions();
    this.node.angle = this.target;
  }
}

const award = (cell: number) => {
  // cells lie clockwise from the top
  const angle = ANGLE * (cell + 0.5);
  const [x, y] = [Math.sin, Math.cos].map(f => f((angle * Math.PI) / 180) * 134) as [number, number];
  return node(`award${cell + 1}`, { x, y, angle: -angle }, [
    sprite('icon', {}, { y: -10, scale: 0.9 }),
    text('lbl', '', { y: 42, size: [118, 26], shrink: true, bold: true, fontSize: 21, color: palette.redInk }),
  ]);
};

export const wheel = <const N extends string>(name: N, props: NodeProps = {}): Tree<N, Wheel, never> =>
  seal(
    part(
      Wheel,
      node(name, { ...props, comps: [comp(Wheel)] }, [
        picture('disc', 'lucky_wheel_disc.png'),
        ...Array.from({ length: CELLS }, (_, cell) => award(cell)),
      ]),
    ),
  );
