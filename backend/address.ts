import type { Records } from './context';
import { toName } from './firestore/paths';
import type { Documents, Write } from './firestore/types';

const PATH = 'server/address';

/** Records keep the whole address of their pictures, and the card provider that of the functions. When the backend moves to another port, these move with it. */
export async function followAddress(own: Records, others: readonly Records[], address: string): Promise<void> {
  const before = own.read<{ id: string; address: string }>(PATH)?.address;
  if (before === address) return;
  if (before) {
    const old = new RegExp(`http://(127\\.0\\.0\\.1|localhost):${new URL(before).port}/(?=v0/b/|functions/)`, 'g');
    for (const { documents } of [own, ...others]) {
      // After years they are too many for one write. One that was cut short begins anew.
      const writes: Write[] = [];
      for (const write of moved(documents, old, `${address}/`)) if (writes.push(write) === 500) await documents.commit(writes.splice(0));
      await documents.commit(writes);
    }
  }
  await own.replace(PATH, { address });
}

function* moved(documents: Documents, old: RegExp, address: string): Iterable<Write> {
  for (const document of documents.all()) {
    const text = document.text ?? JSON.stringify(document.fields);
    const changed = text.replace(old, address);
    if (changed !== text) yield { update: { name: toName(documents.project, document.path), fields: JSON.parse(changed) } };
  }
}
