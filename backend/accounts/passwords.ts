import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { MINUTE } from '../../src/rules/duration';
import { HttpError } from '../http';

const COST = { N: 16384, r: 8, p: 5 };

/** Two at a time: the disk shares the few threads that do this, and writes must not wait for everybody's sign-in. */
const AT_ONCE = 2;
let working = 0;
/** Half a minute's work. Who comes later would wait longer than anybody does. */
const LONGEST_QUEUE = 150;
/** Who has signed in lately, and who chooses a password, has a queue of his own, which goes first: strangers who guess in hundreds keep nobody out. */
const queues = { regular: [] as (() => void)[], newcomer: [] as (() => void)[], stranger: [] as (() => void)[] };
export type Guest = keyof typeof queues;

async function turnOf(guest: Guest): Promise<void> {
  if (working < AT_ONCE) return void working++;
  if (queues[guest].length === LONGEST_QUEUE)
    throw new HttpError(503, 'TOO_MANY_ATTEMPTS_TRY_LATER : Too many people sign in at this moment. Please try again in a minute.');
  await new Promise<void>((begin) => queues[guest].push(begin));
}

function passOn(): void {
  const next = queues.regular.shift() ?? queues.newcomer.shift() ?? queues.stranger.shift();
  if (next) next();
  else working--;
}

async function stretch(password: string, salt: string, cost: typeof COST, guest: Guest): Promise<Buffer> {
  await turnOf(guest);
  return new Promise<Buffer>((resolve, reject) =>
    scrypt(password.normalize('NFKC'), salt, 32, cost, (error, key) => (error ? reject(error) : resolve(key))),
  ).finally(passOn);
}

/** The costs stand with the hash, so that they can be raised without locking anybody out. */
export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16).toString('base64url');
  return [COST.N, COST.r, COST.p, salt, (await stretch(password, salt, COST, 'newcomer')).toString('base64url')].join(':');
}

/** No password has this hash. */
export const NOBODY = [COST.N, COST.r, COST.p, 'nobody', Buffer.alloc(32).toString('base64url')].join(':');

/** Takes as long for an unknown account as for a known one. */
export async function isPassword(password: string, hash = NOBODY, guest: Guest = 'stranger'): Promise<boolean> {
  const [N, r, p, salt, key] = hash.split(':');
  return timingSafeEqual(await stretch(password, salt, { N: +N, r: +r, p: +p }, guest), Buffer.from(key, 'base64url'));
}

const TRIES = 10;
const PERIOD = 5 * MINUTE;
const REMEMBERED = 10_000;

/** Slows down guessing. A try counts when it begins, so many at once gain nothing. */
export class Tries {
  private readonly times = new Map<string, number[]>();

  /** False when there were too many tries lately. */
  begin(key: string): boolean {
    const recent = (this.times.get(key) ?? []).filter((time) => time > Date.now() - PERIOD);
    if (recent.length >= TRIES) return false;
    this.times.delete(key);
    this.times.set(key, [...recent, Date.now()]);
    if (this.times.size > REMEMBERED) this.times.delete(this.times.keys().next().value!);
    return true;
  }

  forget(key: string): void {
    this.times.delete(key);
  }
}
