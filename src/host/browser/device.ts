import type { DeviceInfo, Rect } from '../Host';

const SYSTEMS: [pattern: RegExp, os: DeviceInfo['os']][] = [
  [/OpenHarmony|HarmonyOS/, 'harmony'],
  [/Android/, 'android'],
  [/iPhone|iPad|iPod/, 'ios'],
  [/Windows/, 'windows'],
  [/Mac OS/, 'mac'],
  [/Linux/, 'linux'],
];

/** What a notch takes of one side; only the style sheet engine knows it. */
const inset = (side: string): string => `env(safe-area-inset-${side}, 0px)`;

/** Tells when the notch has changed sides: a phone that is turned upside down leaves the page its size. */
export function watchSafeArea(changed: () => void): void {
  const notch = document.createElement('div');
  notch.style.cssText = `position:fixed;visibility:hidden;width:${inset('left')}`;
  document.body.append(notch);
  new ResizeObserver(changed).observe(notch);
}

/** What notches leave free. */
function readSafeArea(width: number, height: number): Rect {
  const probe = document.createElement('div');
  // the page stands upright, and its style sheet has laid the game on its side: the game's right is the page's top
  const isSideways = getComputedStyle(document.body).transform !== 'none';
  const sides = isSideways ? ['left', 'top', 'right', 'bottom'] : ['top', 'right', 'bottom', 'left'];
  probe.style.cssText = `position:fixed;visibility:hidden;padding:${sides.map(inset).join(' ')}`;
  document.body.append(probe);
  const style = getComputedStyle(probe);
  const [top, right, bottom, left] = [style.paddingTop, style.paddingRight, style.paddingBottom, style.paddingLeft].map(parseFloat);
  probe.remove();
  return { x: left, y: top, width: width - left - right, height: height - top - bottom };
}

export function readDevice({ width, height, pixelRatio }: { width: number; height: number; pixelRatio: number }): DeviceInfo {
  const { userAgent, language } = navigator;
  const os = SYSTEMS.find(([pattern]) => pattern.test(userAgent))?.[1] ?? 'other';
  const system = /\(([^)]*)\)/.exec(userAgent)?.[1] ?? '';
  return {
    os,
    brand: '',
    model: /;\s*([^;)]+?)\s+Build\//.exec(userAgent)?.[1] ?? '',
    system,
    language,
    pixelRatio,
    screenWidth: width,
    screenHeight: height,
    safeArea: readSafeArea(width, height),
  };
}
