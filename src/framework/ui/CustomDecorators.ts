import type { Component, Node } from '../../engine';

type ComponentType = abstract new (...args: never[]) => object;
type FieldDecorator = (target: object, field: string) => void;

interface Binding {
  field: string;
  path: string;
  type: ComponentType | null;
}

const ownBindings = new WeakMap<object, Binding[]>();

/**
 * Fills a field with the node at a "/" path below the component's node, or with that node's component of `type`.
 * Without a path it is the component's own node. The class needs `useBind`.
 */
export function bindPath(path?: string): FieldDecorator;
export function bindPath(type: ComponentType, path?: string): FieldDecorator;
export function bindPath(typeOrPath?: ComponentType | string, path?: string): FieldDecorator {
  const binding = typeof typeOrPath === 'function' ? { type: typeOrPath, path: path ?? '' } : { type: null, path: typeOrPath ?? '' };
  return (target, field) => {
    const list = ownBindings.get(target) ?? [];
    list.push({ field, ...binding });
    ownBindings.set(target, list);
  };
}

/** Makes the class's `bindPath` fields ready before any `onLoad` runs. A path that leads nowhere leaves its field as it is. */
export function useBind(target: ComponentType): void {
  const prototype = target.prototype as Component;
  const onPreload = prototype.onPreload;
  prototype.onPreload = function (this: Component) {
    bindFields(this);
    onPreload.call(this);
  };
}

function bindFields(component: Component): void {
  for (let level = Object.getPrototypeOf(component); level; level = Object.getPrototypeOf(level)) {
    for (const { field, path, type } of ownBindings.get(level) ?? []) {
      const found: Node | null = path ? component.node.getChildByPath(path) : component.node;
      const value = type ? found?.getComponent(type as new () => object) : found;
      if (value) Reflect.set(component, field, value);
    }
  }
}
