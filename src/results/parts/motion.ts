import { comp, Component, easing, Label, part, type Tree, tween } from '../../engine';
import { text, type TextProps } from '../../framework/ui/kit';

/** Grows and fades in on every showing. Emits 'appeared' on its node at the end. */
export class Appear extends Component {
  seconds = 0.5;
  private size = 1;

  override onLoad(): void {
    this.size = this.node.scale;
  }

  override onEnable(): void {
    const { node, seconds, size } = this;
    node.stopAllActions();
    Object.assign(node, { scale: size / 2, opacity: 0 });
    tween(node)
      .to(seconds, { scale: size, opacity: 255 }, { easing: 'elasticInOut' })
      .call(() => node.emit('appeared'))
      .start();
  }

  override onDisable(): void {
    this.node.stopAllActions();
    Object.assign(this.node, { scale: this.size, opacity: 255 });
  }
}

const COUNT_SECONDS = 0.6;

/** Lets the number on its label run up to its value. */
export class CountUp extends Component {
  write: (value: number) => string = String;
  private value = 0;
  private passed = COUNT_SECONDS;

  run(value: number): void {
    this.value = value;
    this.passed = 0;
    this.draw();
  }

  override update(dt: number): void {
    if (this.passed >= COUNT_SECONDS) return;
    this.passed += dt;
    this.draw();
  }

  private draw(): void {
    const share = easing.cubicOut(Math.min(1, this.passed / COUNT_SECONDS));
    this.getComponent(Label)!.string = this.write(Math.round(this.value * share));
  }
}

export const counter = <const N extends string>(name: N, write: CountUp['write'], props: TextProps = {}): Tree<N, CountUp, never> =>
  part(CountUp, text(name, '', { ...props, comps: [comp(CountUp, { write }), ...(props.comps ?? [])] }));
