import type { DeviceInfo, Rect } from '../Host';

const SYSTEMS: [pattern: RegExp, os: DeviceInfo['os']][] = [
  [/OpenHarmony|HarmonyOS/, 'harmony'],
  [/Android/, 'android'],
  [/iPhone|iPad|iPod/, 'ios'],
  [/Windows/, 'windows'],
  [/Mac OS/, 'mac'],
  [/Linux/, 'linux'],
];

/** What notches leave free; only the style sheet engine knows it. */
function readSafeArea(width: number, height: number): Rect {
  const probe = document.createElement('div');
  const inset = (side: string) => `env(safe-area-inset-${side}, 0px)`;
  probe.style.cssText = `position:fixed;visibility:hidden;padding:${['top', 'right', 'bottom', 'left'].map(inset).join(' ')}`;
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
