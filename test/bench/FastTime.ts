import type { Page } from 'playwright-core';
import type { Clock } from '../../server/clock';
import type { director as Director } from '../../src/engine';
import type { sdkconst as Sdkconst } from '../../src/framework/sdkconst';

declare const director: typeof Director;
declare const sdkconst: typeof Sdkconst;

/** Gets at a page's own clocks. Text, because the page doesn't know the helpers that a compiled function calls. */
const RULE_TIME = `{
  const { now } = Date, later = performance.now.bind(performance), draw = requestAnimationFrame, wait = setTimeout;
  let speed = 1, since = now(), gained = 0;
  const ahead = () => gained + (now() - since) * (speed - 1);
  Date.now = () => now() + ahead();
  performance.now = () => later() + ahead();
  // the screen's own pace would be too slow
  requestAnimationFrame = task => (speed > 1 ? wait : draw)(() => task(performance.now()));
  setTimeout = (task, ms = 0, ...args) => wait(task, ms / speed, ...args);
  globalThis.setSpeed = next => {
    gained = ahead();
    since = now();
    speed = next;
  };
}`;

/** Time for a game server and a page, which both can run faster than it does. */
export class FastTime implements Clock {
  private speed = 1;
  private since = Date.now();
  private passed = Date.now();

  now(): number {
    return this.passed + (Date.now() - this.since) * this.speed;
  }

  after(ms: number, task: () => void): () => void {
    const handle = setTimeout(task, ms / this.speed);
    return () => clearTimeout(handle);
  }

  /** Call it before the page opens. */
  async rule(page: Page): Promise<void> {
    await page.addInitScript(RULE_TIME);
  }

  async run(page: Page, speed: number): Promise<void> {
    this.passed = this.now();
    this.since = Date.now();
    this.speed = speed;
    await page.evaluate(`setSpeed(${speed})`);
  }
}

/** The server's heartbeats come as slowly as ever. */
export const waitForHeartbeats = (page: Page) =>
  page.evaluate(() => {
    const { timer } = sdkconst;
    const once = timer.once.bind(timer);
    timer.once = (ms, caller, ...rest) => once((caller as object).constructor.name === 'ProxyHeartbeat' ? ms * 100 : ms, caller, ...rest);
  });

/** Thousands of frames are drawn in software, and most of them change nothing here. */
export const paintSeldom = (page: Page) =>
  page.evaluate(() => {
    const renderer = director.renderer!;
    const render = renderer.render.bind(renderer);
    let frame = 0;
    renderer.render = () => void (frame++ % 20 === 0 && render());
  });
