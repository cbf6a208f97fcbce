import { type Browser, chromium } from 'playwright-core';
import { findChromium } from '../scripts/setup.mjs';

/** Chromium with WebGL drawn in software, so that every machine shows the same. */
export function launchChromium(): Promise<Browser> {
  return chromium.launch({
    executablePath: findChromium(),
    args: ['--no-sandbox', '--use-angle=swiftshader', '--enable-unsafe-swiftshader', '--autoplay-policy=no-user-gesture-required'],
  });
}
