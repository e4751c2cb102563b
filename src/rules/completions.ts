import type { CustomerNote } from '../records/customer-note';
import { completed, isBlock } from '../records/kind';
import { newInterval, SEQUENCE, type Sequence, type SequenceInterval } from '../records/sequence';
import type { SequenceCompletion } from '../records/sequence-completion';
import { MINUTE } from './duration';
import { timeIn } from './untrusted';

/** The three fields that tell of a completion's note belong together. */
export const noteFields = (note: CustomerNote | null): Pick<SequenceCompletion, 'associatedNote' | 'noteId' | 'noteCollectionId'> => ({
  associatedNote: note,
  noteId: note?.id ?? null,
  noteCollectionId: note?.collection ?? null,
});

export const newCompletion = (sequence: Sequence, start: Date, end: Date, note: CustomerNote | null = null): SequenceCompletion => ({
  sequence,
  start,
  end,
  project: null,
  note: null,
  id: null,
  sequenceGroupId: sequence.groupId ?? null,
  sequenceId: sequence.id,
  ...noteFields(note),
});

/** A stored run as screens can draw it: customers write theirs themselves, and may have put anything in it. */
export function readRun(stored: Partial<SequenceCompletion>): SequenceCompletion {
  const start = timeIn(stored.start) ?? timeIn(stored.end) ?? new Date(0);
  const run = completed(newCompletion(SEQUENCE.blank(), start, start), stored);
  const intervals = run.sequence.intervals.map((interval) => {
    const { completeTime, ...found } = completed(newInterval(''), isBlock(interval) ? interval : null);
    return { ...found, completeTime: timeIn(completeTime) };
  });
  const note = isBlock(run.associatedNote) ? run.associatedNote : null;
  return { ...run, start, end: timeIn(run.end) ?? start, sequence: { ...run.sequence, intervals }, associatedNote: note };
}

/** A run that was logged by hand: so many minutes from its start, with its intervals spread evenly over them. */
export function loggedRun(completion: SequenceCompletion, start: Date, minutes: number): SequenceCompletion {
  const at = (share: number) => new Date(start.getTime() + minutes * share * MINUTE);
  const { intervals } = completion.sequence;
  const spread = intervals.map((interval, index) => ({ ...interval, complete: true, completeTime: at((index + 1) / intervals.length) }));
  return { ...completion, sequence: { ...completion.sequence, intervals: spread }, start, end: at(1) };
}

/** What a device's calendar calls a completion. */
export const completionTitle = ({ sequence, associatedNote }: SequenceCompletion): string =>
  `${sequence.name ?? ''}${associatedNote ? ` (${associatedNote.title ?? ''})` : ''}`;

/** Whole minutes, halves up. */
export const minutesBetween = (start: Date, end: Date): number => Math.round((end.getTime() - start.getTime()) / MINUTE);

/** The units that the completed intervals earn, by programme in the order of the intervals. */
export function intervalRewards(intervals: readonly SequenceInterval[]): Map<string, number> {
  const earned = new Map<string, number>();
  for (const { complete, rewardPrograms, rewardStamps } of intervals)
    for (const program of (complete && rewardPrograms) || []) earned.set(program, (earned.get(program) ?? 0) + (rewardStamps ?? 0));
  return earned;
}

interface Share {
  number: number;
  length: number;
  /** In whole per cent of all. */
  numberShare: number;
  lengthShare: number;
}

/** What several completions come to, altogether and by their notes. */
export interface CompletionSums {
  start: Date | null;
  end: Date | null;
  number: number;
  /** In minutes. */
  length: number;
  notes: (Share & { note: CustomerNote; id: string | null })[];
  noNote: Share;
}

export function sumCompletions(completions: readonly SequenceCompletion[]): CompletionSums {
  const minutes = ({ start, end }: SequenceCompletion) => minutesBetween(start, end);
  const total = (some: readonly SequenceCompletion[]) => some.reduce((sum, completion) => sum + minutes(completion), 0);
  const [number, length] = [completions.length, total(completions)];
  const percent = (part: number, whole: number) => (whole ? Math.round((100 * part) / whole) : 0);
  const share = (some: readonly SequenceCompletion[]): Share => ({
    number: some.length,
    length: total(some),
    numberShare: percent(some.length, number),
    lengthShare: percent(total(some), length),
  });
  const noted = completions.filter(({ associatedNote }) => associatedNote);
  const ids = [...new Set(noted.map(({ noteId }) => noteId))];
  const at = (moment: 'start' | 'end') => completions.map((completion) => completion[moment].getTime());
  return {
    start: number ? new Date(Math.min(...at('start'))) : null,
    end: number ? new Date(Math.max(...at('end'))) : null,
    number,
    length,
    notes: ids.map((id) => {
      const same = noted.filter(({ noteId }) => noteId === id);
      return { ...share(same), id, note: same[0].associatedNote as CustomerNote };
    }),
    noNote: share(completions.filter(({ associatedNote }) => !associatedNote)),
  };
}
