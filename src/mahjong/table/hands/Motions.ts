import { director, type Node, tween } from '../../../engine';
import type { EasingName } from '../../../engine';
import { picture } from '../../../framework/ui/kit';
import { sdkconst } from '../../../framework/sdkconst';

export interface Spot {
  x: number;
  y: number;
  scale: number;
}

/** Above every tile that lies or stands. */
const IN_THE_AIR = 5000;

const GLOW = { from: 0.3, to: 1.1, seconds: 0.45 };

/** Share of the time in the air, how high above its place and how much nearer a thrown tile is then, and seconds in which it gives. */
const THROW = { flight: 0.65, height: 22, near: 1.45, give: 0.05 };

/** The table's movements. What waits for one hears of its end exactly once, also when the table is cleared before. */
export class Motions {
  private readonly waiting = new Set<() => void>();

  /** Calls back after some seconds, or as soon as the result is called. */
  wait(seconds: number, onEnd: () => void): () => void {
    const end = this.once(onEnd);
    sdkconst.timer.once(seconds * 1000, this, end);
    return end;
  }

  /** Calls back when a frame has time for it, or as soon as the result is called. */
  whenFree(task: () => void): () => void {
    const end = this.once(task);
    director.whenFree(end);
    return end;
  }

  private once(onEnd: () => void): () => void {
    const end = () => {
      if (this.waiting.delete(end)) onEnd();
    };
    this.waiting.add(end);
    return end;
  }

  /** Ends everything that is waited for now. */
  finish(): void {
    sdkconst.timer.clearAll(this);
    for (const end of [...this.waiting]) end();
  }

  /** Throws a tile onto its place on the cloth: it comes from above and hits hard. */
  throwDown(node: Node, from: Spot, seconds: number): void {
    const { x, y, scale, zIndex } = node;
    node.stopAllActions();
    Object.assign(node, from);
    node.zIndex = IN_THE_AIR;
    tween(node)
      .to(seconds * THROW.flight, { x, y: y + THROW.height, scale: scale * THROW.near }, { easing: 'sineOut' })
      .to(seconds * (1 - THROW.flight), { y, scale }, { easing: 'cubicIn' })
      .call(() => (node.zIndex = zIndex))
      .to(THROW.give, { scale: scale * 0.93 }, { easing: 'sineOut' })
      .to(THROW.give, { scale }, { easing: 'sineIn' })
      .start();
  }

  /** A glow spreads where a won tile lands. */
  glow({ parent, x, y, scale }: Node, delay: number): void {
    const light = picture('landing', 'action_glow.png', { x, y, scale: scale * GLOW.from, opacity: 0 });
    parent!.addChild(light, IN_THE_AIR - 1);
    tween(light)
      .delay(delay)
      .set({ opacity: 255 })
      .to(GLOW.seconds, { scale: scale * GLOW.to, opacity: 0 }, { easing: 'sineOut' })
      .call(() => light.destroy())
      .start();
  }

  /** Carries a tile from somewhere to the place where it stands, above the others. */
  fly(node: Node, from: Spot, seconds: number, easing: EasingName = 'cubicOut'): void {
    const { x, y, scale, zIndex } = node;
    node.stopAllActions();
    Object.assign(node, from);
    node.zIndex = IN_THE_AIR;
    tween(node)
      .to(seconds, { x, y, scale }, { easing })
      .call(() => (node.zIndex = zIndex))
      .start();
  }
}
