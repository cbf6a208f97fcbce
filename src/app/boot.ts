import { assets, type AssetSettings, director, instantiate, type Prefab, textInput } from '../engine';
import { PixiRenderer } from '../engine/pixi/PixiRenderer';
import { prefabs } from '../generated/prefabs';
import index from '../generated/res_map';
import { type Host, setHost } from '../host';
import { loadTitleFont } from './titleFont';

const FIRST_SCENE = 'mainScene.prefab';
const FIRST_SCENE_RETRY_MS = 2000;

/** What the build has found out about the prefabs; nothing while developing. */
declare const PREFAB_PICTURES: Record<string, readonly string[]>;

/** Starts the engine on a device and shows the first scene. */
export async function boot(device: Host, files: Omit<AssetSettings, 'index' | 'prefabs' | 'pictures'>): Promise<void> {
  setHost(device);
  assets.configure({ index, prefabs, pictures: PREFAB_PICTURES, ...files });
  connectDevice(device);
  // what comes over the line comes while the renderer starts
  const [first] = await Promise.all([loadFirstScene(), PixiRenderer.start(device.screen).then(runFrames)]);
  director.canvas.addChild(instantiate(first));
  loadTitleFont('entrance.ttf');
}

/** Nothing can be shown before this scene, so that it is asked for until it comes. The assets log each failure. */
async function loadFirstScene(): Promise<Prefab> {
  for (;;) {
    try {
      return await assets.loadAsync<Prefab>(FIRST_SCENE, 'prefab');
    } catch {
      await new Promise(resolve => setTimeout(resolve, FIRST_SCENE_RETRY_MS));
    }
  }
}

function connectDevice(device: Host): void {
  const fit = () => {
    const { width, height, pixelRatio } = device.screen.size();
    const { safeArea } = device.device();
    const insets = {
      left: safeArea.x,
      right: width - safeArea.x - safeArea.width,
      top: safeArea.y,
      bottom: height - safeArea.y - safeArea.height,
    };
    director.view.resize(width, height, pixelRatio, insets);
  };
  fit();
  device.on('resize', fit);
  device.on('hide', () => {
    device.audio.suspend();
    director.hide();
  });
  device.on('show', options => {
    device.audio.resume();
    director.show(options);
  });
  device.screen.onTouch(({ phase, id, x, y, late }) => {
    if (phase === 'start' || phase === 'end') device.audio.unlock();
    director.dispatchTouch(phase, id, x, y, late);
  });
  device.screen.onWheel((x, y, delta) => director.dispatchWheel(x, y, delta));
  device.screen.onKey(key => director.dispatchKey(key));
  textInput.current = device.textInput;
}

function runFrames(): void {
  let before = performance.now();
  const frame = (now: number) => {
    requestAnimationFrame(frame);
    // The first frame's time may lie before the call that asked for it.
    director.tick(Math.max(0, now - before) / 1000);
    before = now;
  };
  requestAnimationFrame(frame);
}
