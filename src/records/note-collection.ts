import { type Audience, blankAudience, type RecordKind } from './kind';
import type { Stored } from './stored';

export const NOTE_ORDERS = ['date', 'addedAt', 'index'] as const;
export type NoteOrder = (typeof NOTE_ORDERS)[number];

/** How the notes of one purpose are listed and written. The notes themselves lie with the customers and name their collection. */
export interface NoteCollection extends Stored, Audience {
  index: number;
  /** Staff write its notes for each customer; otherwise customers write their own. */
  staff: boolean;
  analysisUrls: string[];
  name: string | null;
  description: string | null;
  groupId: string | null;
  /** What one note is called, such as "goal". */
  noteType: string | null;
  /** A picture or an icon, not both. */
  image: string | null;
  icon: string | null;
  orderBy: NoteOrder;
  /** How many notes are listed, and how many a customer may write. */
  limit: number | null;
  showTitle: boolean;
  showNote: boolean;
  showImages: boolean;
  showAddedTime: boolean;
  showReviews: boolean;
  /** Archived notes have a list of their own. */
  showArchived: boolean;
  showComplete: boolean;
  showRecurringLink: boolean;
  /** Notes carry a date that their writer chooses. */
  showDate: boolean;
  /** How that date is entered, in DD, MM and YYYY. */
  dateSelector: string | null;
  /** How dates are written, in the letters of Unicode: "MM yyy". */
  dateDisplay: string | null;
  noneMessage: string | null;
  noneIcon: string | null;
  showAssociatedSequenceCompletionsLink: boolean;
}

export const NOTE_COLLECTION: RecordKind<NoteCollection> = {
  path: 'noteCollections/noteCollections/noteCollections',
  noun: 'note collection',
  title: 'name',
  list: 'note-collection-manager',
  editor: 'note-collection-manager',
  help: 'notes',
  asset: 'note_collection',
  blank: () => ({
    id: null,
    index: 0,
    staff: false,
    analysisUrls: [],
    name: null,
    description: null,
    groupId: null,
    noteType: null,
    image: null,
    icon: null,
    orderBy: 'date',
    limit: 15,
    showTitle: true,
    showNote: true,
    showImages: true,
    showAddedTime: true,
    showReviews: true,
    showArchived: true,
    showComplete: true,
    showRecurringLink: false,
    showDate: false,
    dateSelector: null,
    dateDisplay: null,
    noneMessage: null,
    noneIcon: null,
    ...blankAudience(),
    showAssociatedSequenceCompletionsLink: false,
  }),
};
