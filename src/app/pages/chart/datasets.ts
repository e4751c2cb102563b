import { type CustomerNote, customerNotesPath } from '../../../records/customer-note';
import { customerFormsPath, type FormSubmission } from '../../../records/form-submission';
import { NOTE_COLLECTION, type NoteCollection } from '../../../records/note-collection';
import { type SequenceCompletion, sequenceCompletionsPath } from '../../../records/sequence-completion';
import type { Query, Stored } from '../../../records/stored';
import { type DatasetKind, isDatasetKind } from '../../../rules/chart-link';
import { textIn, timeIn } from '../../../rules/untrusted';
import type { Database } from '../../services/database/database.service';

interface Source {
  path: (uid: string) => string;
  /** Names what a record belongs to. */
  of: string;
  time: string;
  /** Customers write these records themselves, so anything may be missing. */
  name: (found: readonly Stored[], id: string, database: Database) => string | null | undefined | Promise<string | null | undefined>;
  nameless: string;
}

const SOURCES: Record<DatasetKind, Source> = {
  form: {
    path: customerFormsPath,
    of: 'formId' satisfies keyof FormSubmission,
    time: 'submissionTime' satisfies keyof FormSubmission,
    name: ([first]) => textIn((first as Partial<FormSubmission> | undefined)?.form?.name),
    nameless: 'Form',
  },
  sequence: {
    path: sequenceCompletionsPath,
    of: 'sequenceId' satisfies keyof SequenceCompletion,
    time: 'end' satisfies keyof SequenceCompletion,
    name: ([first]) => textIn((first as Partial<SequenceCompletion> | undefined)?.sequence?.name),
    nameless: 'Sequence',
  },
  note: {
    path: customerNotesPath,
    of: 'collection' satisfies keyof CustomerNote,
    time: 'completedAt' satisfies keyof CustomerNote,
    name: async (_, id, database) => (isId(id) ? (await database.read<NoteCollection>(`${NOTE_COLLECTION.path}/${id}`))?.name : null),
    nameless: 'Notes',
  },
};

/** Links are typed by hand too: what would lead to other records names nothing. */
const isId = (text: string): boolean => text !== '' && !text.includes('/');

/** When the records of a data set were made, "form:log" for example, and what it is called. Null for one of an unknown kind. */
export async function readDataset(
  database: Database,
  uid: string,
  dataset: string,
  since: Date,
): Promise<{ name: string; times: Date[] } | null> {
  const [kind, id = ''] = dataset.split(':');
  if (!isDatasetKind(kind)) return null;
  const { path, of, time, name, nameless } = SOURCES[kind];
  const where: Query['where'] = [[of, '==', id], [time, '>', since]]; // prettier-ignore
  const records = isId(uid) ? await database.readList(path(uid), { where }) : [];
  const times = records.flatMap((record) => timeIn(Reflect.get(record, time)) ?? []);
  return { name: (await name(records, id, database)) || nameless, times };
}
