import type { Component } from './Component';
import type { Node } from './Node';
import { Change } from './changes';
import { guarded } from './guard';
import { componentScheduler } from './Scheduler';

type Hook = 'onPreload' | 'dispose' | 'onLoad' | 'start' | 'onEnable' | 'onDisable' | 'onDestroy' | 'update' | 'lateUpdate';

const orderOf = (c: Component): number => (c.constructor as typeof Component).executionOrder;
const byOrder = (a: Component, b: Component): number => orderOf(a) - orderOf(b);

function call(component: Component, hook: Hook): void {
  guarded(
    () => `${component.constructor.name}.${hook} on node '${component.node.name}'`,
    () => (component[hook] as () => void)(),
  );
}

/** Loads and enables components whose nodes have just become active, phase by phase. */
function wake(components: Component[]): void {
  const sorted = components.sort(byOrder);
  const waiting = sorted.filter(c => !c.life.loaded);
  for (const c of waiting) if (isLive(c) && !c.life.loaded) call(c, 'onPreload');
  for (const c of waiting) load(c);
  for (const c of sorted) enableIfActive(c);
}

const isLive = (c: Component): boolean => !c.life.destroyed && c.node.activeInHierarchy;

function load(component: Component): void {
  if (component.life.loaded || !isLive(component)) return;
  component.life.loaded = true;
  call(component, 'onLoad');
}

export function enableIfActive(component: Component): void {
  const { life } = component;
  if (life.enabled || !component.enabled || !isLive(component)) return;
  // Enabled from within an `onLoad` phase: its own load comes first.
  load(component);
  if (life.enabled || !component.enabled || !isLive(component)) return;
  life.enabled = true;
  frameList.add(component);
  component.node.changed(Change.CONTENT);
  call(component, 'onEnable');
}

export function disableComponent(component: Component): void {
  if (!component.life.enabled) return;
  component.life.enabled = false;
  frameList.remove(component);
  component.node.changed(Change.CONTENT);
  call(component, 'onDisable');
}

/** A component added to a node that may be active already. */
export function adoptComponent(component: Component): void {
  if (component.node.activeInHierarchy) wake([component]);
}

export function destroyComponent(component: Component): void {
  if (component.life.destroyed) return;
  disableComponent(component);
  if (component.life.destroyed) return;
  component.life.destroyed = true;
  if (component.life.loaded) call(component, 'onDestroy');
  componentScheduler.removeAll(component);
  call(component, 'dispose');
  component.node.changed(Change.CONTENT);
}

/** Follows a change of `active` or of the parent through the subtree. */
export function refreshActivity(node: Node, parentIsActive: boolean): void {
  const active = parentIsActive && node.active;
  if (active === node.activeInHierarchy) return;
  if (active) {
    const components: Component[] = [];
    markActive(node, components);
    wake(components);
  } else {
    const components: Component[] = [];
    markInactive(node, components);
    for (const c of components) if (!c.node.activeInHierarchy) disableComponent(c);
  }
}

function markActive(node: Node, found: Component[]): void {
  node.setActivity(true);
  found.push(...node.components);
  for (const child of node.children) if (child.active) markActive(child, found);
}

function markInactive(node: Node, found: Component[]): void {
  node.setActivity(false);
  found.push(...node.components);
  for (const child of node.children) if (child.activeInHierarchy) markInactive(child, found);
}

/** Enabled components that take part in frames, in the order of their calls. */
class FrameList {
  private readonly members = new Set<Component>();
  /** Rebuilt after a change; a running phase keeps the one it began with. */
  private ordered: Component[] | null = null;
  /** A component that fails in every frame is reported once. */
  private readonly reported = new WeakSet<Component>();

  add(component: Component): void {
    if (!component.needsFrames) return;
    this.members.add(component);
    this.ordered = null;
  }

  remove(component: Component): void {
    if (this.members.delete(component)) this.ordered = null;
  }

  start(): void {
    for (const c of this.current()) {
      if (c.life.started || !c.life.enabled) continue;
      c.life.started = true;
      call(c, 'start');
    }
  }

  step(hook: 'update' | 'lateUpdate', dt: number): void {
    for (const c of this.current()) {
      if (!c.life.started || !c.life.enabled) continue;
      try {
        c[hook](dt);
      } catch (error) {
        if (!this.reported.has(c)) console.error(`${c.constructor.name}.${hook} on node '${c.node.name}' failed:`, error);
        this.reported.add(c);
      }
    }
  }

  private current(): Component[] {
    this.ordered ??= [...this.members].sort(byOrder);
    return this.ordered;
  }
}

export const frameList = new FrameList();
