import { afterEach, expect, it, vi } from 'vitest';
import { lookForUpdate } from '.';

afterEach(() => vi.unstubAllGlobals());

it.each([
  ['says so in the page when the site has another program by now', 'newer.js', true, [false, false], true],
  ['leaves a page alone that is up to date', 'own.js', true, [false, false], false],
  ['leaves a page alone when a page of somebody else has answered', 'login.js', false, [false, false], false],
  ['leaves a player alone who has come to a table before the site answers', 'newer.js', true, [false, true], false],
])('%s', async (_what, program, isOurs, isBusy, isTold) => {
  const notice = siteWith(program, isOurs);
  await lookForUpdate(() => isBusy.shift()!);
  expect(notice.hidden).toBe(!isTold);
});

it('says so when code fails again and the site is back: some browsers never ask for it twice', async () => {
  const notice = siteWith('own.js', true);
  const answer = vi.mocked(fetch).getMockImplementation()!;
  vi.mocked(fetch).mockRejectedValueOnce(new TypeError('no line')).mockImplementation(answer);
  const told: boolean[] = [];
  for (const isCode of [true, false, true]) {
    await lookForUpdate(() => false, isCode);
    told.push(!notice.hidden);
  }
  expect(told).toEqual([false, false, true]);
});

/** The page's notice, while the site answers with a page that has this program. */
function siteWith(program: string, isOurs: boolean): { hidden: boolean } {
  const notice = { id: 'incomplete', hidden: true };
  const page = (src: string, found: object | null) => ({
    querySelector: () => ({ getAttribute: () => src }),
    getElementById: () => found,
  });
  vi.stubGlobal('document', page('own.js', notice));
  vi.stubGlobal('DOMParser', class { parseFromString = () => page(program, isOurs ? {} : null) }); // prettier-ignore
  vi.stubGlobal(
    'fetch',
    vi.fn(async () => new Response('<html></html>')),
  );
  return notice;
}
