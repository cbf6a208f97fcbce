/** A record that a store or the server sends as JSON text. */
export type Fields = Record<string, unknown>;

const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value);

/** The text under the first of these names that has one; empty without. */
export function textOf(record: Fields, ...names: string[]): string {
  for (const name of names) {
    const value = record[name];
    if (value !== undefined && value !== null && value !== '') return String(value);
  }
  return '';
}

/** Null for what is no JSON. The parser's own error quotes the text, which may hold a receipt. */
function parse(json: string, what: string): unknown {
  try {
    return JSON.parse(json || '{}');
  } catch {
    console.error(`[PaySystem] ${what}: ${json.length} characters that are no JSON`);
    return null;
  }
}

export function parseRecord(json: string, what: string): Fields | null {
  const value = parse(json, what);
  return isRecord(value) ? value : null;
}

export function parseList(json: string, what: string): Fields[] {
  const value = parse(json, what);
  return Array.isArray(value) ? value.filter(isRecord) : [];
}
