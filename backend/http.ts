import type { IncomingMessage, ServerResponse } from 'node:http';
import { pipeline } from 'node:stream/promises';
import { understand } from './turns';

/** Answers the requests whose path begins with the area's prefix. Errors it throws are answered by the server. */
export type Handler = (request: IncomingMessage, response: ServerResponse, url: URL) => void | Promise<void>;

/** One line of the server's table, longest prefix first. `stop` is awaited before the server ends the connections that are still open. */
export type Area = [prefix: string, handle: Handler, stop?: () => void | Promise<void>];

/** A refusal with its status; the message is meant for the caller. */
export class HttpError extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message);
  }
}

/** What all requests together may hold while they arrive. */
const ARRIVING = 300_000_000;
let arriving = 0;

/** Whoever sends less is let in all the same: others may fill that on purpose, and never end. */
const SMALL = 100_000;

export async function readBody(request: IncomingMessage, limit = 1_000_000): Promise<Buffer> {
  if (Number(request.headers['content-length']) > limit) throw new HttpError(413, 'The request is too large.');
  const parts: Buffer[] = [];
  let size = 0;
  // Ending the loop must not end the connection: the refusal still has to reach the caller.
  try {
    for await (const part of request.iterator({ destroyOnReturn: false }) as AsyncIterable<Buffer>) {
      size += part.length;
      arriving += part.length;
      if (size > limit) throw new HttpError(413, 'The request is too large.');
      if (arriving > ARRIVING && size > SMALL) throw new HttpError(503, 'Too much arrives at once. Please try again.');
      parts.push(part);
    }
    return Buffer.concat(parts);
  } finally {
    arriving -= size;
  }
}

export async function readJson(request: IncomingMessage, limit?: number): Promise<Record<string, unknown>> {
  const text = (await readBody(request, limit)).toString('utf8');
  try {
    const value: unknown = text ? await understand(text, JSON.parse) : {};
    if (value && typeof value === 'object' && !Array.isArray(value)) return value as Record<string, unknown>;
  } catch {
    // answered below, like every other text that is no object
  }
  throw new HttpError(400, 'The request is not valid JSON.');
}

/** What all large answers together may hold until their clients have taken them. */
const LEAVING = 300_000_000;
let leaving = 0;
/** So long a client may read nothing of one. */
const PATIENCE = 60_000;

function holdAnswer(response: ServerResponse, size: number): void {
  if (size <= SMALL || response.destroyed) return;
  if (leaving > LEAVING) throw new HttpError(503, 'Too much is asked at once. Please try again.');
  leaving += size;
  response.on('close', () => (leaving -= size)).setTimeout(PATIENCE, () => response.destroy());
}

/** Answers are about one person, and browsers would keep them after he has signed out. */
const JSON_ANSWER = { 'Content-Type': 'application/json; charset=utf-8', 'Cache-Control': 'no-store' };

export function sendJson(response: ServerResponse, body: unknown, status = 200): void {
  const text = JSON.stringify(body);
  holdAnswer(response, text.length);
  response.writeHead(status, { ...JSON_ANSWER, 'Content-Length': Buffer.byteLength(text) });
  response.end(text);
}

/** A long answer is made as its client takes it, and never stands in memory as a whole. */
export async function sendParts(response: ServerResponse, parts: AsyncGenerator<string>): Promise<void> {
  const first: string = (await parts.next()).value; // a refusal comes before the first word
  holdAnswer(response, first.length); // the others are as long, and come one by one
  response.writeHead(200, JSON_ANSWER).write(first);
  await pipeline(parts, response);
}
