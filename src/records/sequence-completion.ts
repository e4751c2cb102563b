import type { CustomerNote } from './customer-note';
import type { Sequence } from './sequence';
import type { Stored } from './stored';

/** One finished run of a sequence. It holds the sequence as it was run, with the time at which each interval ended. */
export interface SequenceCompletion extends Stored {
  sequence: Sequence;
  start: Date;
  end: Date;
  /** Always null, like the next. */
  project: null;
  note: null;
  sequenceGroupId: string | null;
  sequenceId: string | null;
  /** These three are set together. */
  associatedNote: CustomerNote | null;
  noteId: string | null;
  noteCollectionId: string | null;
}

export const sequenceCompletionsPath = (uid: string) => `users/${uid}/sequenceCompletions`;
