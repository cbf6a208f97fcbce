import type { LaunchOptions } from '../../host';

/** A text with "%" signs that stand for nothing else stays as it is. */
function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/**
 * What a share card or a scanned code says: in the query's `scene`, and behind the address in its `q`. A name that occurs again has
 * a list of values.
 */
export function onShareEnter({ query: { scene = '', q = '' } }: LaunchOptions): Map<string, string | string[]> {
  const found = new Map<string, string | string[]>();
  const behindAddress = decode(q).replace(/^[^?]*\??/, '');
  for (const pair of [scene, behindAddress].flatMap(source => decode(source).split('&'))) {
    const [name, value = ''] = pair.split('=');
    const known = found.get(name);
    if (name) found.set(name, known === undefined ? value : [known, value].flat());
  }
  return found;
}
