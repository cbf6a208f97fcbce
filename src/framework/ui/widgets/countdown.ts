import { comp, Component, Label, part, type Tree } from '../../../engine';
import { text, type TextProps } from '../kit';
import { clockText } from '../../timer/timeTexts';
import { time } from '../../timer/ZorvTime';

/** Shows on its label how long it is until a moment of the server's clock. Emits 'ended' on its node once. */
export class Countdown extends Component {
  /** What stands on the label while so many whole seconds are left. */
  format: (seconds: number) => string = clockText;
  private endsAt = 0;
  private shown = -1;

  /** Counts to a moment in ms since the epoch. */
  until(endsAt: number): void {
    this.endsAt = endsAt;
    this.shown = -1;
    this.update();
  }

  stop(): void {
    this.endsAt = 0;
  }

  /** Says something else instead of the time. */
  say(text: string): void {
    this.stop();
    this.getComponent(Label)!.string = text;
  }

  override update(): void {
    if (!this.endsAt) return;
    const seconds = Math.max(0, Math.ceil((this.endsAt - time.getCurrentServerTime()) / 1000));
    if (seconds === this.shown) return;
    this.shown = seconds;
    this.getComponent(Label)!.string = this.format(seconds);
    if (seconds > 0) return;
    this.stop();
    this.node.emit('ended');
  }
}

export function countdown<const N extends string>(
  name: N,
  props: TextProps & { format?: Countdown['format'] } = {},
): Tree<N, Countdown, never> {
  const { format = clockText, ...rest } = props;
  return part(Countdown, text(name, '', { ...rest, comps: [comp(Countdown, { format }), ...(rest.comps ?? [])] }));
}
