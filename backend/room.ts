import { statfsSync } from 'node:fs';

/** What is stored together is less. */
const RESERVE = 200_000_000;

/** The store's own code damages the memory of the process, and so ends it, when a write finds the disk full. It is kept from ever finding that. */
export function needRoom(folder: string): void {
  const { bavail, bsize } = statfsSync(folder);
  const free = bavail * bsize;
  if (free < RESERVE)
    throw new Error(
      `The disk of ${folder} is full: ${Math.floor(free / 1e6)} MB are left, and nothing is stored with less than ${RESERVE / 1e6}.`,
    );
}
