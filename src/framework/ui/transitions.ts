import { tween, type Node } from '../../engine';
import { motion } from './palette';

/** A window's body grows to its place. */
export function popIn(body: Node, onEnd?: () => void): void {
  body.stopAllActions();
  body.scale = 0.9;
  const growing = tween(body).to(motion.normal, { scale: 1 }, { easing: 'backOut' });
  if (onEnd) growing.call(onEnd);
  growing.start();
}

export function fadeIn(node: Node, seconds: number = motion.quick, onEnd?: () => void): void {
  node.opacity = 0;
  const showing = tween(node).to(seconds, { opacity: 255 });
  if (onEnd) showing.call(onEnd);
  showing.start();
}

export function fadeAway(node: Node, onEnd: () => void, seconds: number = motion.quick): void {
  tween(node).to(seconds, { opacity: 0 }, { easing: 'sineIn' }).call(onEnd).start();
}
