/** A text with "%" signs that encode nothing stays as it is. */
function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/**
 * The parameters that a share card or a scanned code carries: from the launch query's `scene`, and from the address in its `q`.
 * A name that occurs several times has a list of values.
 */
export function onShareEnter(
  options: { query?: Record<string, string> } | null | undefined,
): Record<string, string | string[] | undefined> {
  const { scene = '', q = '' } = options?.query ?? {};
  const address = decode(q);
  const question = address.indexOf('?');
  const sources = [scene, question < 0 ? '' : address.slice(question + 1)];
  const found: Record<string, string | string[] | undefined> = Object.create(null);
  for (const pair of sources.flatMap(source => decode(source).split('&'))) {
    const [name, value] = pair.split('=');
    if (!name) continue;
    const known = found[name];
    if (!(name in found)) found[name] = value;
    else found[name] = [...(Array.isArray(known) ? known : [known ?? '']), value ?? ''];
  }
  return found;
}
