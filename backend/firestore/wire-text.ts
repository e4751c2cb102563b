import { toTime } from './paths';
import type { StoredDocument } from './types';

/** A document as clients get it. Its fields go out as they lie on the disk: reading them for this would take most of the time of a long list. */
export function wireText(document: StoredDocument, name: string): string {
  const fields = document.text ?? JSON.stringify(document.fields);
  const times = `"createTime":"${toTime(document.created)}","updateTime":"${toTime(document.updated)}"`;
  return `{"name":${JSON.stringify(name)},"fields":${fields},${times}}`;
}
