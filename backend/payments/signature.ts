import { createHmac, timingSafeEqual } from 'node:crypto';
import { seconds } from './charges';

/** A copy of an event that somebody sends later is worth nothing after so many seconds. */
const LASTS = 300;

const seal = (body: string, secret: string, time: number) => createHmac('sha256', secret).update(`${time}.${body}`).digest('hex');

/** The header by which the receiver knows that an event is genuine. */
export function signature(body: string, secret: string, at: Date): string {
  const time = seconds(at);
  return `t=${time},v1=${seal(body, secret, time)}`;
}

/** Whether such a header was made of this body with one of the secrets, and lately. */
export function isSigned(header: string, body: string, secrets: readonly string[], now: Date): boolean {
  const parts = header.split(',').map((part) => part.trim().split('='));
  const time = Number(parts.find(([name]) => name === 't')?.[1]);
  if (!(Math.abs(seconds(now) - time) <= LASTS)) return false;
  const given = parts.filter(([name]) => name === 'v1').map(([, value]) => Buffer.from(value ?? ''));
  const due = secrets.map((secret) => Buffer.from(seal(body, secret, time)));
  return due.some((one) => given.some((other) => one.length === other.length && timingSafeEqual(one, other)));
}
