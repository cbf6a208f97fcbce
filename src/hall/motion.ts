import { Component, director, tween } from '../engine';
import { motion } from '../framework/ui/palette';

/* The quiet movement of the hall. Nothing here takes touches or makes anybody wait. */

/** Swings around the point that the node hangs from. */
export class Sway extends Component {
  /** Degrees to each side. */
  reach = 4;
  /** Seconds for there and back. */
  period = 5;
  private time = Math.random() * 10;

  override update(dt: number): void {
    this.time += dt;
    this.node.angle = this.reach * Math.sin((this.time * 2 * Math.PI) / this.period);
  }
}

/** Crosses the screen from left to right, over and over. */
export class Drift extends Component {
  /** Design units a second. */
  speed = 8;

  override update(dt: number): void {
    const edge = (director.view.visibleWidth + this.node.width * this.node.scaleX) / 2;
    this.node.x = this.node.x > edge ? -edge : this.node.x + this.speed * dt;
  }
}

/** A light that runs over a button now and then. */
export class Gleam extends Component {
  /** How far to each side of the middle. */
  reach = 200;

  override onEnable(): void {
    const { node, reach } = this;
    const run = tween(node).set({ x: -reach, opacity: 0 });
    run
      .to(0.4, { x: -reach / 3, opacity: 150 })
      .to(0.4, { x: reach / 3 })
      .to(0.4, { x: reach, opacity: 0 })
      .delay(3.6)
      .repeatForever()
      .start();
  }

  override onDisable(): void {
    this.node.stopAllActions();
  }
}

/** The children come up to their places, one shortly after the other. */
export class RiseIn extends Component {
  private places: number[] = [];

  override onLoad(): void {
    this.places = this.node.children.map(child => child.y);
  }

  override onEnable(): void {
    this.node.children.forEach((child, i) => {
      const y = this.places[i]!;
      Object.assign(child, { opacity: 0, y: y - 26 });
      tween(child)
        .delay(i * 0.035)
        .to(motion.slow, { y, opacity: 255 }, { easing: 'cubicOut' })
        .start();
    });
  }

  override onDisable(): void {
    this.node.children.forEach((child, i) => {
      child.stopAllActions();
      Object.assign(child, { opacity: 255, y: this.places[i] });
    });
  }
}
