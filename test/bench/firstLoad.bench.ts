import type { Bench } from './Bench';
import { withBuiltPage } from './builtPage';

const KINDS = ['js', 'png', 'webp', 'json', 'ttf', 'mp3'];

const bench: Bench = {
  name: 'What comes over the line until the login screen shows',
  async run({ browser }) {
    const bytes = new Map<string, number>();
    await withBuiltPage(async address => {
      const page = await browser.newPage({ viewport: { width: 1280, height: 720 } });
      const session = await page.context().newCDPSession(page);
      const kinds = new Map<string, string>();
      // Behind the login screen the hall is fetched ahead; what comes from then on doesn't count.
      let isShown = false;
      session.on('Network.requestWillBeSent', ({ request }) => (isShown ||= request.url.includes('/hallScene')));
      await session.send('Network.enable');
      session.on('Network.responseReceived', ({ requestId, response }) => {
        kinds.set(requestId, new URL(response.url).pathname.split('.').at(-1)!);
      });
      session.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
        if (isShown) return;
        const kind = kinds.get(requestId) ?? '';
        const name = KINDS.includes(kind) ? kind : 'other';
        bytes.set(name, (bytes.get(name) ?? 0) + encodedDataLength);
      });
      await page.goto(address);
      await page.waitForLoadState('networkidle');
      await page.close();
    });
    const kilobytes = (value: number) => `${(value / 1024).toFixed(0)} KB`;
    const whole = [...bytes.values()].reduce((sum, value) => sum + value, 0);
    const parts = [...bytes].sort((a, b) => b[1] - a[1]).map(([kind, value]) => [kind, kilobytes(value)]);
    return { 'all, compressed (aim: under 1536 KB)': kilobytes(whole), ...Object.fromEntries(parts) };
  },
};
export default bench;
