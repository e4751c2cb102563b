/** The kinds of record that a customer can keep a bookmark of. */
export type SavedKind = 'content' | 'order' | 'product' | 'form' | 'sequence';

/** A bookmark, as its record was when it was kept. Several may lead to the same record. */
export interface SavedItem {
  type: SavedKind;
  /** Of the record, not of the bookmark. */
  id: string;
  name: string | null;
  requiredGroups: string[] | null;
  availableAt: string[] | null;
  orderDetail: null;
  index: null;
  /** The bookmark's own id, put in by whoever reads it. */
  savedItemId: string | null;
}

export const savedItemsPath = (uid: string) => `users/${uid}/savedItems`;
