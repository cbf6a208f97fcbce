import type { Browser, Page } from 'playwright-core';

export interface BenchContext {
  browser: Browser;
  /** Of the page as it is while developing: its modules can be imported one by one. */
  address: string;
  /** Prints figures at once: a run of many minutes may be cut short. */
  tell(figures: Figures): void;
}

export type Figures = Record<string, string | number>;

/** Something measured. Figures are printed; none of them passes or fails. */
export interface Bench {
  name: string;
  /** Gives the figures that it hasn't told yet. */
  run(context: BenchContext): Promise<Figures>;
}

/** The started program without its network, and a module of this folder whose `run` works inside it. */
export async function runInPage<T>(
  { browser, address }: BenchContext,
  module: string,
  viewport = { width: 1280, height: 720 },
): Promise<T> {
  const page: Page = await browser.newPage({ viewport });
  page.on('pageerror', error => console.error(error.message));
  await page.goto(`${address}?view=toastView`);
  await page.waitForEvent('console', message => message.text().includes('[preview] shown'));
  const result = await page.evaluate(`import('/test/bench/${module}').then(module => module.run())`);
  await page.close();
  return result as T;
}
