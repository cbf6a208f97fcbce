import { comp, Component, node, tween } from '../../engine';
import { type NodeProps, picture } from '../../framework/ui/kit';
import { motion } from '../../framework/ui/palette';

/** Where they come to rest, how large they are, and how far they are turned. */
const COINS: readonly [x: number, y: number, size: number, angle: number][] = [
  [30, -16, 62, 12],
  [84, 22, 50, -14],
  [124, -28, 58, -8],
  [176, 14, 44, 18],
  [216, -30, 40, -10],
  [254, 8, 32, 8],
  [290, -26, 26, -12],
];
/** How far they fly, to the right. */
const WAY = 110;

/** A handful of coins that flies in beside what was won, each time it is shown. */
class Coins extends Component {
  override onEnable(): void {
    this.node.children.forEach((coin, i) => {
      const [x, y] = COINS[i]!;
      Object.assign(coin, { x: x - WAY, y: y - 50, opacity: 0 });
      tween(coin)
        .delay(0.1 + i * 0.03)
        .to(motion.slow, { x, y, opacity: 255 }, { easing: 'backOut' })
        .start();
    });
  }

  override onDisable(): void {
    for (const coin of this.node.children) coin.stopAllActions();
  }
}

export const coinShower = <const N extends string>(name: N, props: NodeProps) =>
  node(
    name,
    { ...props, comps: [comp(Coins)] },
    COINS.map(([, , size, angle]) => picture('coin', '1000.png', { size: [size, size], angle })) as [],
  );
