import type { Label } from '../../engine';

/** Writes a name as far as there is room for it. */
export function writeName(label: Label, name: string, room: number): void {
  const signs = [...name];
  label.string = name;
  while (signs.length > 1 && label.getPicture().width > room) {
    signs.pop();
    label.string = signs.join('').trimEnd() + '…';
  }
}
