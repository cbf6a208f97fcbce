import { type Unzipped, unzipSync } from 'fflate';
import type { HttpAnswer, HttpOptions } from './Host';

export const HTTP_TIMEOUT = 5000;

/** How long a pack stays at hand, in ms, since its parts are asked for one after another. */
const PACK_KEPT = 10_000;
const packs = new Map<string, Promise<Unzipped>>();

/** A line may die without a word, and browsers wait minutes for it: after so long a silence, in ms, files are asked for again. */
const SILENCE = 10_000;
const ATTEMPTS = 3;
/** A phone that changes from one net to another breaks all lines at once: the pause until files are asked for again, in ms. The next is twice as long. */
const NET_PAUSE = 2000;
/** For the files on their way. A browser fetches a few at a time, and on a slow line the others wait long for their turn. */
const lines = new Set<AbortController>();
let silence: ReturnType<typeof setTimeout> | undefined;

async function fetchWhole(url: string): Promise<Response> {
  for (let attempt = 1; ; attempt++) {
    const line = new AbortController();
    // the last one is left to the browser's patience
    if (attempt < ATTEMPTS) lines.add(line);
    try {
      return await receive(url, line.signal);
    } catch (error) {
      if (line.signal.aborted) continue;
      // this kind alone tells of a broken line, but also of a foreign site that hands out nothing
      if (attempt === ATTEMPTS || !(error instanceof TypeError) || isWebAddress(url)) throw error;
      await new Promise(go => setTimeout(go, attempt * NET_PAUSE));
    } finally {
      lines.delete(line);
    }
  }
}

async function receive(url: string, signal: AbortSignal): Promise<Response> {
  waitForMore();
  const answer = await fetch(url, { signal });
  if (!answer.ok) throw new Error(`the server answered ${answer.status}`);
  const parts: BlobPart[] = [];
  const body = answer.body!.getReader();
  for (let part = await body.read(); !part.done; part = await body.read()) {
    parts.push(part.value);
    waitForMore();
  }
  return new Response(new Blob(parts));
}

/** Gives all lines up when nothing more comes over any of them. */
function waitForMore(): void {
  clearTimeout(silence);
  silence = setTimeout(() => lines.forEach(line => line.abort(new Error('the server fell silent'))), SILENCE);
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
  const line = new AbortController();
  const patience = setTimeout(() => line.abort(), options.timeout ?? HTTP_TIMEOUT);
  try {
    const headers = { 'Content-Type': 'application/json', ...options.headers };
    const answer = await fetch(url, { method: 'POST', headers, body, signal: line.signal });
    return { status: answer.status, text: await answer.text() };
  } finally {
    clearTimeout(patience);
  }
}

/** Only plain web pages are opened outside the game, never a script or a file. */
export function isWebAddress(url: string): boolean {
  return /^https?:\/\//i.test(url);
}

export function parseQuery(search: string): Record<string, string> {
  return Object.fromEntries(new URLSearchParams(search));
}
