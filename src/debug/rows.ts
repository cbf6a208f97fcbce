import { node } from '../engine';
import { BaseView } from '../framework/ui/BaseView';
import { button, setCaption, text } from '../framework/ui/kit';
import { fontSize, palette } from '../framework/ui/palette';
import { alive } from '../framework/ui/view';

export interface Command {
  label: string;
  /** A tool of the panel, and not an effect. */
  isTool?: boolean;
  run(): void;
}

const commandTree = () =>
  node('command', { size: [136, 54] }, [
    button('effect', '', { size: [136, 54], fontSize: fontSize.body }),
    button('tool', '', { size: [136, 54], fontSize: fontSize.body, kind: 'quiet' }),
  ]);

class CommandRow extends BaseView<typeof commandTree, Command> {
  override addEvent(): void {
    super.addEvent();
    this.tap(this.parts.effect, () => this._data.run());
    this.tap(this.parts.tool, () => this._data.run());
  }

  override show({ label, isTool = false }: Command): void {
    const { effect, tool } = this.parts;
    tool.node.active = isTool;
    effect.node.active = !isTool;
    setCaption(isTool ? tool : effect, label);
  }
}
export const command = () => alive(CommandRow, commandTree());

const lineTree = () =>
  node('line', { size: [344, 24] }, [
    text('words', '', { align: 'left', x: -168, size: [336, 24], shrink: true, fontSize: fontSize.body }),
  ]);

class LogLine extends BaseView<typeof lineTree, string> {
  override show(words: string): void {
    this.parts.words.string = words;
    this.parts.words.node.color = palette.soft;
  }
}
export const line = () => alive(LogLine, lineTree());
