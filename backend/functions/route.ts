import type { IncomingMessage, ServerResponse } from 'node:http';
import type { CLOUD_ROUTES, CloudOperation, CloudRoute } from '../../src/records/cloud-routes';
import type { Context } from '../context';
import type { Caller } from '../firestore/types';
import { HttpError, readJson, sendJson, type Area } from '../http';
import { isMember, isTeam } from '../segments';

export const PREFIX = '/functions/stripeExpressApp';

export interface Call {
  /** The caller's own id; empty on routes for anybody. */
  uid: string;
  body: Record<string, unknown>;
}

type AnswerOf<R> = R extends CloudRoute<infer _Body, infer Answer> ? Answer : never;

/** The work behind some operations of the table, each with the answer that the app expects. */
export type Answers<Operation extends CloudOperation> = {
  [O in Operation]: (call: Call, context: Context) => AnswerOf<(typeof CLOUD_ROUTES)[O]> | Promise<AnswerOf<(typeof CLOUD_ROUTES)[O]>>;
};

/** One line of the table: who may call it is decided here, before the work begins. */
export interface Route extends Pick<CloudRoute, 'method' | 'path' | 'caller'> {
  answer(call: Call, context: Context): unknown;
}

/** The cloud functions' routes. Every refusal and failure is answered as JSON with a `message`. */
export function functionAreas(routes: readonly Route[], context: Context, verify: (token: string) => Caller | Promise<Caller>): Area[] {
  const bare = (path: string) => path.replace(/\/+$/, '');
  const table = new Map(routes.map((route) => [`${route.method} ${bare(route.path)}`, route]));

  async function answer(request: IncomingMessage, url: URL): Promise<unknown> {
    const route = table.get(`${request.method} ${bare(url.pathname.slice(PREFIX.length))}`);
    if (!route) throw new HttpError(404, 'There is no such function.');
    let uid = '';
    if (route.caller !== 'anybody') {
      const token = /^Bearer (.+)$/i.exec(request.headers.authorization ?? '')?.[1];
      uid = (token && (await verify(token))?.uid) || '';
      if (!uid) throw new HttpError(401, 'Please sign in first.');
      if (route.caller !== 'user' && !isTeam(context.own, uid)) throw new HttpError(403, 'This is for staff only.');
      if (route.caller === 'developer' && !isMember(context.own, uid, 'developer'))
        throw new HttpError(403, 'This is for developers only.');
    }
    return route.answer({ uid, body: await readJson(request, uid ? undefined : 100_000) }, context);
  }

  async function handle(request: IncomingMessage, response: ServerResponse, url: URL): Promise<void> {
    try {
      sendJson(response, (await answer(request, url)) ?? {});
    } catch (error) {
      if (!(error instanceof HttpError)) console.error(`${request.method} ${url.pathname} failed:`, error);
      const refusal = error instanceof HttpError ? error : new HttpError(500, 'Something went wrong on the server.');
      sendJson(response, { message: refusal.message }, refusal.status);
    }
  }
  return [[`${PREFIX}/`, handle]];
}

/** A text that the caller must send. */
export function text(body: Record<string, unknown>, field: string): string {
  const value = body[field];
  if (typeof value !== 'string' || !value.trim()) throw new HttpError(400, `"${field}" is missing.`);
  return value.trim();
}

/** An id that the caller must send, safe to stand in a path. */
export function id(body: Record<string, unknown>, field: string): string {
  const value = text(body, field);
  if (value.includes('/') || /^\.{1,2}$|^__.*__$/.test(value)) throw new HttpError(400, `"${field}" is no id.`);
  return value;
}

/** A number that the caller must send. */
export function number(body: Record<string, unknown>, field: string): number {
  const value = body[field];
  if (typeof value !== 'number' || !Number.isFinite(value)) throw new HttpError(400, `"${field}" is no number.`);
  return value;
}
