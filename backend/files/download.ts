import { open } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { pipeline } from 'node:stream/promises';
import { HEADERS } from './details';
import type { StoredFile } from './store';

/** Everything else may hold script, and files share their address with the app, so it is opened without any rights. */
const HARMLESS = /^(image\/(?!svg)[\w.-]+|(audio|video|font)\/[\w.+-]+|application\/pdf|text\/plain)(;|$)/i;

/** Sends the file or the part of it that was asked for; players need parts to move to another position. */
export async function download(file: StoredFile, place: string, request: IncomingMessage, response: ServerResponse): Promise<void> {
  const { contentType, headers } = file.details;
  const tag = `"${file.id}"`;
  response.setHeader('Content-Type', contentType);
  response.setHeader('Content-Disposition', dispositionOf(file));
  response.setHeader('Cache-Control', 'private, no-cache');
  for (const name of Object.keys(headers) as (keyof typeof HEADERS)[]) response.setHeader(HEADERS[name], headers[name]!);
  response.setHeader('ETag', tag);
  response.setHeader('Accept-Ranges', 'bytes');
  response.setHeader('X-Content-Type-Options', 'nosniff');
  if (!HARMLESS.test(contentType)) response.setHeader('Content-Security-Policy', 'sandbox');
  if (request.headers['if-none-match'] === tag) return void response.writeHead(304).end();

  const wanted = (request.headers['if-range'] ?? tag) === tag ? request.headers.range : undefined;
  const range = rangeOf(wanted, file.size);
  if (range === 'outside') return void response.writeHead(416, { 'Content-Range': `bytes */${file.size}` }).end();
  const { start, end } = range ?? { start: 0, end: file.size - 1 };
  const bytes = await open(place);
  response.setHeader('Content-Length', end - start + 1);
  if (range) response.setHeader('Content-Range', `bytes ${start}-${end}/${file.size}`);
  response.writeHead(range ? 206 : 200);
  if (request.method === 'HEAD' || !file.size) {
    await bytes.close();
    return void response.end();
  }
  // players end connections as they like
  await pipeline(bytes.createReadStream({ start, end }), response).catch(() => response.destroy());
}

export const dispositionOf = ({ path, details }: StoredFile) =>
  details.headers.contentDisposition ?? `inline; filename*=utf-8''${encodeURIComponent(path.split('/').at(-1)!)}`;

/** Null when the whole file is wanted, also when the header is one that we need not understand. */
function rangeOf(header: string | undefined, size: number): { start: number; end: number } | 'outside' | null {
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? [];
  if (!first && !last) return null;
  const start = first ? +first : Math.max(0, size - +last);
  const end = first && last ? Math.min(+last, size - 1) : size - 1;
  if (first && last && +last < +first) return null;
  return start > end ? 'outside' : { start, end };
}
