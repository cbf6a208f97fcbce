import { afterEach, expect, it, vi } from 'vitest';
import { lookForUpdate } from '.';

afterEach(() => vi.unstubAllGlobals());

it.each([
  ['says so in the page when the site has another program by now', 'newer.js', true, [false, false], true],
  ['leaves a page alone that is up to date', 'own.js', true, [false, false], false],
  ['leaves a page alone when a page of somebody else has answered', 'login.js', false, [false, false], false],
  ['leaves a player alone who has come to a table before the site answers', 'newer.js', true, [false, true], false],
])('%s', async (_what, program, isOurs, isBusy, isTold) => {
  const notice = { id: 'incomplete', hidden: true };
  const page = (src: string, found: object | null) => ({
    querySelector: () => ({ getAttribute: () => src }),
    getElementById: () => found,
  });
  vi.stubGlobal('document', page('own.js', notice));
  vi.stubGlobal('DOMParser', class { parseFromString = () => page(program, isOurs ? {} : null) }); // prettier-ignore
  vi.stubGlobal('fetch', async () => new Response('<html></html>'));
  await lookForUpdate(() => isBusy.shift()!);
  expect(notice.hidden).toBe(!isTold);
});
