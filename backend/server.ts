import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join, resolve, sep } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { type Area, type Handler, HttpError, sendJson } from './http';

export interface Server {
  port: number;
  /** Sends every client away in order, then ends. Clients come back by themselves. */
  stop(): Promise<void>;
}

/** One address for everything: the areas by their prefix, and the built app for the rest. Only this machine reaches it. */
export async function serve(areas: Area[], { port, app }: { port: number; app: string | null }): Promise<Server> {
  const table = [...areas].sort(([a], [b]) => b.length - a.length);
  const files = app === null ? null : appFiles(app);
  let stopping = false;

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const origin = request.headers.origin;
    // Pages of other sites, also under a name that was bent to this machine, must not speak with the backend.
    if (!isLocal(`http://${request.headers.host}`)) throw new HttpError(403, 'This backend answers on its own machine only.');
    if (origin !== undefined) {
      if (!isLocal(origin)) throw new HttpError(403, 'Pages of other sites are not answered.');
      response.setHeader('Access-Control-Allow-Origin', origin);
      response.setHeader('Access-Control-Allow-Credentials', 'true');
      response.setHeader('Access-Control-Expose-Headers', 'X-Goog-Upload-Status, X-Goog-Upload-URL, X-Goog-Upload-Size-Received');
      response.setHeader('Vary', 'Origin');
    }
    if (request.method === 'OPTIONS') {
      response.writeHead(204, {
        'Access-Control-Allow-Methods': 'GET, HEAD, POST, PUT, PATCH, DELETE, OPTIONS',
        'Access-Control-Allow-Headers': request.headers['access-control-request-headers'] ?? '',
        'Access-Control-Max-Age': '86400',
      });
      return void response.end();
    }
    if (!request.url?.startsWith('/')) throw new HttpError(400, 'The address cannot be read.');
    const url = new URL(`http://${request.headers.host}${request.url}`);
    const area = table.find(([prefix]) => url.pathname.startsWith(prefix));
    if (area) return area[1](request, response, url);
    if (!files) throw new HttpError(404, 'There is nothing here.');
    return files(request, response, url);
  }

  const server = createServer({ keepAliveTimeout: 65_000 }, (request, response) => {
    // A client that still got an answer would open its next channel here and then wait long for an end that nobody tells it.
    if (stopping) return void request.socket.destroy();
    request.on('error', () => {});
    response.on('error', () => {});
    answer(request, response)
      .catch((error: unknown) => refuse(response, error))
      // What was not read of a refused request stands before the next one on the same connection.
      .finally(() => request.resume());
  });
  server.on('clientError', (_error, socket) => {
    if (socket.writable) socket.end('HTTP/1.1 400 Bad Request\r\nConnection: close\r\n\r\n');
    else socket.destroy();
  });
  await new Promise<void>((ready, failed) => {
    server.once('error', failed);
    server.listen(port, '127.0.0.1', ready);
  });

  return {
    port: (server.address() as AddressInfo).port,
    async stop() {
      stopping = true;
      const closed = new Promise((done) => server.close(done));
      server.closeIdleConnections();
      await Promise.all(areas.map(([, , stop]) => stop?.()));
      // What was just said goes out before the connections end.
      await new Promise((done) => setTimeout(done, 20));
      server.closeAllConnections();
      await closed;
    },
  };
}

function refuse(response: ServerResponse, error: unknown): void {
  // A browser that went away in the middle is no fault, and nobody is there to be told.
  if (response.destroyed) return;
  if (!(error instanceof HttpError)) console.error(error);
  if (response.headersSent) return void response.destroy();
  const known = error instanceof HttpError ? error : new HttpError(500, 'The backend could not do this. Its log says why.');
  sendJson(response, { error: { code: known.status, message: known.message } }, known.status);
}

function isLocal(address: string): boolean {
  return URL.canParse(address) && /^(127\.0\.0\.1|\[::1\]|([\w-]+\.)*localhost)$/i.test(new URL(address).hostname);
}

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.webmanifest': 'application/manifest+json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.mp3': 'audio/mpeg',
  '.wav': 'audio/wav',
  '.mp4': 'video/mp4',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
};
/** The build puts a hash of the content into these names, so they may be kept for ever. */
const HASHED = /-[A-Z0-9]{8}\.\w+$|\/chunk-[\w-]{8}\.js$/;

/** The built app. The build lays a compressed copy beside every file that gains by it. */
function appFiles(folder: string): Handler {
  const root = resolve(folder);
  return async (request, response, url) => {
    if (request.method !== 'GET' && request.method !== 'HEAD') throw new HttpError(405, 'Files can only be read.');
    const path = pathOf(root, url.pathname === '/' ? '/index.html' : url.pathname);
    const accepted = /\bbr\b/.test(String(request.headers['accept-encoding']));
    const small = accepted ? await find(`${path}.br`) : null;
    const file = small ?? (await find(path));
    if (!file) throw new HttpError(404, 'There is nothing here.');
    const tag = `"${Math.floor(file.mtimeMs).toString(36)}-${file.size.toString(36)}"`;
    response.setHeader('Cache-Control', HASHED.test(path) ? 'public, max-age=31536000, immutable' : 'no-cache');
    response.setHeader('ETag', tag);
    response.appendHeader('Vary', 'Accept-Encoding');
    response.setHeader('X-Content-Type-Options', 'nosniff');
    if (request.headers['if-none-match'] === tag) return void response.writeHead(304).end();
    if (small) response.setHeader('Content-Encoding', 'br');
    response.writeHead(200, { 'Content-Type': TYPES[extname(path)] ?? 'application/octet-stream', 'Content-Length': file.size });
    if (request.method === 'HEAD') return void response.end();
    await pipeline(createReadStream(file.path), response);
  };
}

async function find(path: string) {
  const found = await stat(path).catch(() => null);
  return found?.isFile() ? { path, size: found.size, mtimeMs: found.mtimeMs } : null;
}

function pathOf(root: string, address: string): string {
  try {
    const path = join(root, decodeURIComponent(address));
    if (path.startsWith(root + sep) && !path.includes('\0')) return path;
  } catch {
    // refused below
  }
  throw new HttpError(400, 'The address cannot be read.');
}
