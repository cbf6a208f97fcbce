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

it.each([
  ['says so when the browser has given code up that the site sends', 'throw 0', 200, false, true],
  ['leaves a player alone in a hand, but fetches the code for him', 'throw 0', 200, true, false],
  ['leaves the page alone when the browser gets the code after all', '', 200, false, false],
  ['leaves the page alone while the site does not send the code', 'throw 0', 500, false, false],
])('%s', async (_what, code, status, isBusy, isTold) => {
  const notice = siteWith('own.js', true);
  const file = `data:text/javascript,${code}`;
  Object.assign(document, { querySelectorAll: () => [{ href: file }] });
  vi.mocked(fetch).mockImplementation(async url => new Response('', { status: url === file ? status : 200 }));
  await lookForUpdate(() => isBusy, new TypeError('no module'));
  expect(notice.hidden).toBe(!isTold);
  expect(fetch).toHaveBeenCalledWith(file, expect.anything());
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
