import type { Button, ClickEvent, Node } from '../../engine';

/** Small setters that ignore a node or label that is missing or destroyed. */

export function bindButtonEvents(button: Button, target: Node, component: string, customEventData: string, handler: string): void {
  const event: ClickEvent = { target, component, handler, customEventData };
  button.clickEvents.push(event);
}

export function bindNodeVisiable(node: Node | null | undefined, visible: boolean): void {
  if (node?.isValid) node.active = visible;
}

export const getChildNodeByPath = (node: Node | null | undefined, path: string): Node | null => node?.getChildByPath(path) ?? null;

/** A direct child of that name, else the first one found below, from the last child backwards. */
export const getChildNodeByName = (node: Node | null | undefined, name: string): Node | null =>
  node?.getChildByName(name) ?? node?.findChild(name) ?? null;
