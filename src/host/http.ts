import { type Unzipped, unzipSync } from 'fflate';
import type { HttpAnswer, HttpOptions } from './Host';

export const HTTP_TIMEOUT = 5000;

/** How long a pack stays at hand, in ms, since its parts are asked for one after another. */
const PACK_KEPT = 10_000;
const packs = new Map<string, Promise<Unzipped>>();

async function fetchWhole(url: string): Promise<Response> {
  const answer = await fetch(url);
  if (!answer.ok) throw new Error(`the server answered ${answer.status}`);
  return answer;
}

function fetchPack(url: string): Promise<Unzipped> {
  let pack = packs.get(url);
  if (!pack) {
    pack = fetchWhole(url).then(async answer => unzipSync(new Uint8Array(await answer.arrayBuffer())));
    packs.set(url, pack);
    const forget = () => packs.delete(url);
    pack.then(() => setTimeout(forget, PACK_KEPT), forget);
  }
  return pack;
}

/** A file of the site or from the network; rejects unless the server sends it. `ui.zip#ui.png` is a file in a pack. */
export async function fetchFile(url: string): Promise<Response> {
  const [whole, part] = url.split('.zip#');
  if (!part) return fetchWhole(url);
  const found = (await fetchPack(`${whole}.zip`))[part];
  if (!found) throw new Error(`the pack holds no ${part}`);
  return new Response(found as BodyInit);
}

/** POST with the standard `fetch`. */
export async function fetchPost(url: string, body: string, options: HttpOptions = {}): Promise<HttpAnswer> {
  const answer = await fetch(url, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...options.headers },
    body,
    signal: AbortSignal.timeout(options.timeout ?? HTTP_TIMEOUT),
  });
  return { status: answer.status, text: await answer.text() };
}

/** Only plain web pages are opened outside the game, never a script or a file. */
export function isWebAddress(url: string): boolean {
  return /^https?:\/\//i.test(url);
}

export function parseQuery(search: string): Record<string, string> {
  return Object.fromEntries(new URLSearchParams(search));
}
