export function StringToUint8Array(text: string): Uint8Array<ArrayBuffer> {
  return new TextEncoder().encode(text);
}

export function Uint8ArrayToString(bytes: Uint8Array): string {
  return new TextDecoder().decode(bytes);
}

/** The value's JSON text in UTF-8. */
export const encodeMsg = (value: unknown): Uint8Array<ArrayBuffer> => StringToUint8Array(JSON.stringify(value));

/** The JSON value of such bytes, or null when there is none. */
export function decodeMsg<T = unknown>(bytes: Uint8Array): T | null {
  try {
    return JSON.parse(Uint8ArrayToString(bytes)) as T;
  } catch {
    // the parser's own error quotes the text, which may hold a secret
    console.error('msg 解码失败：', `${bytes.length} bytes are no JSON`);
    return null;
  }
}

/** Base64 of the value's JSON text in UTF-8. */
export function Json2Base64(value: unknown): string {
  return btoa(Array.from(encodeMsg(value), byte => String.fromCharCode(byte)).join(''));
}

/** Throws when the text is no Base64. */
export function Base64Decode(base64: string): string {
  const text = atob(base64);
  const bytes = new Uint8Array(text.length);
  // every message at a table comes this way, and a loop is many times faster than Uint8Array.from
  for (let i = 0; i < text.length; i++) bytes[i] = text.charCodeAt(i);
  return Uint8ArrayToString(bytes);
}

/** The JSON value inside, or null when there is none. */
export function Base642Json<T = unknown>(base64: string): T | null {
  try {
    return JSON.parse(Base64Decode(base64)) as T;
  } catch {
    return null;
  }
}
