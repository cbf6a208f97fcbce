import { Button, Label, Node, RichText, Sprite, type ClickEvent, type Color } from '../../engine';

/** Small setters that ignore a node or label that is missing or destroyed. */

export function bindButtonEvents(button: Button, target: Node, component: string, customEventData: string, handler: string): void {
  const event: ClickEvent = { target, component, handler, customEventData };
  button.clickEvents.push(event);
}

export function bindNodeVisiable(node: Node | null | undefined, visible: boolean): void {
  if (node?.isValid) node.active = visible;
}

export function bindNodeImg(node: Node | null | undefined, fileName: string): void {
  if (node?.isValid && fileName) node.getComponent(Sprite)?.setSFAsyncEx(fileName);
}

export function bindLabelText(label: Label | null | undefined, text: string): void {
  if (label?.isValid) label.string = text;
}

export function bindRichLabel(label: RichText | null | undefined, text: string): void {
  if (label?.isValid) label.string = text;
}

export function bindNodeColor(node: Node | null | undefined, color: Color): void {
  if (node) node.color = color;
}

export function bindNodeBtnInteract(node: Node | null | undefined, interactable: boolean): void {
  const button = node?.isValid ? node.getComponent(Button) : null;
  if (button) button.interactable = interactable;
}

export const getChildNodeByPath = (node: Node | null | undefined, path: string): Node | null => node?.getChildByPath(path) ?? null;

/** A direct child of that name, else the first one found below, from the last child backwards. */
export const getChildNodeByName = (node: Node | null | undefined, name: string): Node | null =>
  node?.getChildByName(name) ?? node?.findChild(name) ?? null;
