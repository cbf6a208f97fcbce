import { readFile, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import type { Log } from '../log';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.atlas': 'text/plain; charset=utf-8',
  '.fnt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.webp': 'image/webp',
  '.jpg': 'image/jpeg',
  '.ico': 'image/x-icon',
  '.mp3': 'audio/mpeg',
  '.ttf': 'font/ttf',
  '.woff2': 'font/woff2',
};
const PACKED = new Set(['.html', '.js', '.css', '.json', '.atlas', '.fnt', '.svg', '.ttf']);
const compress = promisify(gzip);

/**
 * Serves the built client. Files with a hash in their name may be kept for ever, the page not at all: a browser that opens a closed tab
 * again, as phones do all day, takes what it has kept without asking whether it is still the newest.
 *
 * What was asked for once stays in memory, for all together: whoever asks on and on, reads slowly or hangs up holds no file open, and
 * keeps no thread from saves and passwords.
 */
export function staticFiles(root: string, log: Log): (request: IncomingMessage, response: ServerResponse) => Promise<void> {
  const kept = new Map<string, { changed: number; body: Promise<Buffer> }>();
  const bodyOf = (file: string, changed: number, isPacked: boolean): Promise<Buffer> => {
    const key = `${isPacked ? 'packed' : 'plain'} ${file}`;
    const known = kept.get(key);
    if (known?.changed === changed) return known.body;
    const body = readFile(file).then(plain => (isPacked ? compress(plain) : plain));
    kept.set(key, { changed, body });
    body.catch(() => kept.delete(key));
    return body;
  };
  const serve = async (request: IncomingMessage, response: ServerResponse) => {
    if (request.method !== 'GET' && request.method !== 'HEAD') return void response.writeHead(405).end();
    let path: string;
    try {
      path = normalize(decodeURIComponent(new URL(request.url ?? '/', 'http://local').pathname));
    } catch {
      return void response.writeHead(400).end();
    }
    const file = join(root, path.endsWith(sep) ? `${path}index.html` : path);
    const info = file.startsWith(root + sep) ? await stat(file).catch(() => null) : null;
    if (!info?.isFile()) return void response.writeHead(404, { 'content-type': 'text/plain' }).end('Not found\n');

    const extension = extname(file);
    const tag = `"${info.size.toString(36)}-${info.mtimeMs.toString(36)}"`;
    const headers: Record<string, string | number> = {
      'content-type': TYPES[extension] ?? 'application/octet-stream',
      'cache-control': /-[\w-]{8}\.\w+$/.test(file) ? 'public, max-age=31536000, immutable' : 'no-store',
      etag: tag,
    };
    if (request.headers['if-none-match'] === tag) return void response.writeHead(304, headers).end();
    const isPacked = PACKED.has(extension) && /\bgzip\b/.test(String(request.headers['accept-encoding']));
    const body = await bodyOf(file, info.mtimeMs, isPacked);
    const part = isPacked ? null : readRange(request.headers.range, body.length);
    if (isPacked) Object.assign(headers, { 'content-encoding': 'gzip', vary: 'accept-encoding' });
    else headers['accept-ranges'] = 'bytes';
    if (part) headers['content-range'] = `bytes ${part.start}-${part.end}/${body.length}`;
    const sent = part ? body.subarray(part.start, part.end + 1) : body;
    response.writeHead(part ? 206 : 200, { ...headers, 'content-length': sent.length });
    response.end(request.method === 'HEAD' ? undefined : sent);
  };
  return async (request, response) => {
    try {
      await serve(request, response);
    } catch (error) {
      if (response.headersSent) return void response.destroy();
      log('page', `${request.url}: ${(error as Error).message}`);
      response.writeHead(500, { 'content-type': 'text/plain' }).end('The server has a problem, try again later\n');
    }
  };
}

/** Players of long sounds ask for them in parts. Null for the whole file, which may answer any request. */
function readRange(header: string | undefined, size: number): { start: number; end: number } | null {
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(header ?? '') ?? [];
  const start = Number(first);
  const end = last ? Math.min(Number(last), size - 1) : size - 1;
  return first !== undefined && start <= end ? { start, end } : null;
}
