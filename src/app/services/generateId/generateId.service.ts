import { Injectable } from '@angular/core';

/** In the order of their codes, so that ids compare like numbers. */
const DIGITS = '-0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_abcdefghijklmnopqrstuvwxyz';
const TIME_LENGTH = 8;
const RANDOM_LENGTH = 12;

/** Ids for entries inside a record: 20 characters that sort by the time when they were made. */
@Injectable({ providedIn: 'root' })
export class GenerateIdService {
  private lastTime = -1;
  private random: number[] = [];

  generatePushID(): string {
    const now = Date.now();
    this.random =
      now === this.lastTime ? successor(this.random) : Array.from({ length: RANDOM_LENGTH }, () => Math.floor(Math.random() * 64));
    this.lastTime = now;
    return [...timeDigits(now), ...this.random].map((digit) => DIGITS[digit]).join('');
  }
}

function timeDigits(time: number): number[] {
  if (time >= 64 ** TIME_LENGTH) throw new Error('We should have converted the entire timestamp.');
  return Array.from({ length: TIME_LENGTH }, (_, place) => Math.floor(time / 64 ** (TIME_LENGTH - 1 - place)) % 64);
}

/** The next number, so that ids of one millisecond keep their order. */
function successor(digits: number[]): number[] {
  const raised = digits.map((digit) => digit < 63).lastIndexOf(true);
  return digits.map((digit, place) => (place > raised ? 0 : place === raised ? digit + 1 : digit));
}
