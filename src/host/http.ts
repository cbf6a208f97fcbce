import type { HttpAnswer, HttpOptions } from './Host';

export const HTTP_TIMEOUT = 5000;

/** A file of the site or from the network; rejects unless the server sends it. */
export async function fetchFile(url: string): Promise<Response> {
  const answer = await fetch(url);
  if (!answer.ok) throw new Error(`the server answered ${answer.status}`);
  return answer;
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
