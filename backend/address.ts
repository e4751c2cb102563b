import type { Records } from './context';
import type { OpenDisk } from './firestore/disk';

interface Address {
  address: string;
  /** Where the backend was reached before. */
  former?: string[];
}
const PATH = 'server/address';

/**
 * Records keep the whole address of their pictures, and the card provider that of the functions. When the backend moves to another port, they are
 * read with the new one: after some years they are too many to be written anew.
 */
export async function followAddress(own: Records, disk: OpenDisk, address: string): Promise<void> {
  const stored = own.read<Address>(PATH);
  const known = stored ? [...(stored.former ?? []), stored.address] : [];
  const former = [...new Set(known)].filter((one) => one !== address);
  if (former.length) {
    const ports = former.map((one) => new URL(one).port).join('|');
    const old = new RegExp(`http://(127\\.0\\.0\\.1|localhost):(${ports})/(?=v0/b/|functions/)`, 'g');
    disk.readAs((text) => text.replace(old, `${address}/`));
  }
  if (stored?.address !== address) await own.replace(PATH, { address, former });
}
