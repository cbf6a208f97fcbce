import { Component } from '../../engine';

/** Turns its node clockwise, as for a waiting wheel. */
export class Turning extends Component {
  /** Seconds for a whole turn. */
  period = 1.2;

  override update(dt: number): void {
    this.node.angle -= (360 * dt) / this.period;
  }
}
