import { director, type Node } from '../../src/engine';
import { sdkconst } from '../../src/framework/sdkconst';
import { prefabs } from '../../src/generated/prefabs';
import type { Sample } from '../../src/framework/ui/Sample';
import { makeWindows } from './madeWindows';

const WINDOWS = 50;
const ROUNDS = 20;
const samples = import.meta.glob<{ default: Sample }>('../../src/**/*.sample.ts');

interface Counts {
  nodes: number;
  textures: number;
  nodeListeners: number;
  busListeners: number;
}

function count(): Counts {
  const listenersOf = (node: Node): number => node.children.reduce((sum, child) => sum + listenersOf(child), node.listenerCount);
  const { listeners } = (sdkconst.msgCenter as unknown as { dispatcher: { listeners: Map<string, { slots: unknown[] }> } }).dispatcher;
  return {
    nodes: director.stats.nodes,
    textures: director.stats.textures,
    nodeListeners: listenersOf(director.root),
    busListeners: [...listeners.values()].reduce((sum, { slots }) => sum + slots.filter(Boolean).length, 0),
  };
}

const frames = async (number: number) => {
  for (let i = 0; i < number; i++) await new Promise(requestAnimationFrame);
};

/** Moves come to their end; a window closed half-way keeps texts painted for the size that it had by then. */
function settle(): void {
  const { renderer } = director;
  director.renderer = null;
  for (let i = 0; i < 60; i++) director.tick(1 / 60);
  director.renderer = renderer;
}

async function openAndClose(name: string, { data, prepare }: Sample): Promise<void> {
  prepare?.();
  await new Promise<void>(shown => {
    const input = { name, data: typeof data === 'function' ? data() : data };
    sdkconst.uiManager.showInRootAsync({ ...input, finishCb: () => shown() });
  });
  settle();
  await frames(2);
  sdkconst.uiManager.hideByName(name);
  await frames(1);
}

const samplePath = (name: string) => Object.keys(samples).find(file => file.endsWith(`/${name.replace('.prefab', '.sample.ts')}`));

async function sampleOf(name: string): Promise<Sample> {
  const path = samplePath(name);
  return path ? (await samples[path]()).default : {};
}

/** Windows with sample data first, then the program's others, then made ones; scenes and parts of windows are none. */
function listWindows(): string[] {
  const isWindow = (name: string) => !/scene|main|item|node|cell/i.test(name);
  const names = Object.keys(prefabs).filter(isWindow);
  const own = [...names.filter(samplePath), ...names.filter(name => !samplePath(name))].slice(0, WINDOWS);
  return [...own, ...makeWindows(WINDOWS - own.length)];
}

/** Counts after the second round, when pictures that came too late for the first have been shown, and after the last. */
export async function run(): Promise<{ windows: number; rounds: number; first: Counts; last: Counts }> {
  // it would let some windows go and keep others
  sdkconst.memoryManager.initConfig({ openAutoRelease: false, maxMemoryHigh: 0, maxMemoryLow: 0, oldTime: 0 });
  // it takes pictures from the graphics card that nobody has seen for a minute, and would hide what stays
  (director.renderer as unknown as { pixi: { gc: { enabled: boolean } } }).pixi.gc.enabled = false;
  const windows = await Promise.all(listWindows().map(async name => [name, await sampleOf(name)] as const));
  const round = async () => {
    for (const [name, sample] of windows) await openAndClose(name, sample);
    await frames(30);
    return count();
  };
  await round();
  const first = await round();
  let last = first;
  for (let i = 2; i < ROUNDS; i++) last = await round();
  return { windows: windows.length, rounds: ROUNDS, first, last };
}
