import { comp, director, Graphics, Label, type Node, node, type NodeOptions } from '../engine';
import { isMeant, screenChanged } from '../framework/ui/meant';
import type { PayMethodChoice } from '../services/def/PayDef';

type Colour = [number, number, number, number?];

const hex = (colour: Colour) => '#' + colour.map(part => part!.toString(16).padStart(2, '0')).join('');

/** A filled rectangle over the whole node. */
function block(
  name: string,
  size: [number, number],
  radius: number,
  colour: Colour,
  options: NodeOptions = {},
  children: Node[] = [],
): Node {
  const paint = comp(Graphics, shape => {
    shape.fillColor = hex(colour);
    shape.roundRect(-size[0] / 2, -size[1] / 2, ...size, radius).fill();
  });
  return quiet(node(name, { ...options, size, comps: [paint] }, children));
}

const label = (name: string, string: string, size: [number, number], y: number, colour: Colour, fontSize: number, lineHeight: number) =>
  node(name, {
    size,
    y,
    color: hex(colour),
    comps: [comp(Label, { string, fontSize, lineHeight, overflow: 'clamp', horizontalAlign: 'center' })],
  });

/** Nothing below hears of a touch. */
function quiet(control: Node): Node {
  for (const type of ['touch-start', 'touch-end']) control.on(type, touch => touch.stopPropagation());
  return control;
}

const method = (name: string, y: number, colour: Colour) =>
  block(name, [360, 76], 12, colour, { y }, [label('Label', name, [360, 76], 0, [255, 255, 255], 28, 34)]);

/** Asks how to pay, over whatever is shown. Drawn by the program alone, so that nothing has to be loaded first. */
export class PayMethodSelector {
  private root_: Node | null = null;

  /** Tells the choice once. A new question takes the place of an open one, which is never answered. */
  show(onChosen: (choice: PayMethodChoice) => void): void {
    this.hide();
    const { canvas } = director;
    const size: [number, number] = [canvas.width, canvas.height];
    const wechat = method('微信支付', -80, [7, 193, 96]);
    const alipay = method('支付宝支付', 40, [22, 119, 255]);
    const cancel = quiet(label('Cancel', '取消', [180, 52], -145, [96, 96, 96], 24, 30));
    const title = label('Title', '选择支付方式', [320, 48], 125, [34, 34, 34], 32, 40);
    this.root_ = node('PayMethodSelector', { size, zIndex: 100_000 }, [
      block('Mask', size, 0, [0, 0, 0, 160]),
      block('Panel', [520, 360], 16, [250, 250, 250, 255], {}, [title, wechat, alipay]),
      cancel,
    ]);
    const choices: [Node, PayMethodChoice][] = [
      [wechat, 'wechat'],
      [alipay, 'alipay'],
      [cancel, 'cancel'],
    ];
    for (const [control, choice] of choices)
      control.on('touch-end', () => {
        // the second tap on the goods opens no cashier
        if (choice !== 'cancel' && !isMeant()) return;
        this.hide();
        onChosen(choice);
      });
    canvas.addChild(this.root_);
    screenChanged();
  }

  hide(): void {
    if (!this.root_) return;
    if (this.root_.isValid) this.root_.destroy();
    this.root_ = null;
    screenChanged();
  }
}
