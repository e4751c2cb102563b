import { type CustomerNote, customerNotesPath, newNote, type NoteWriter } from '../../src/records/customer-note';
import { MEDIA, type MediaItem } from '../../src/records/media';
import { NOTE_COLLECTION } from '../../src/records/note-collection';
import { NOTE_COLLECTION_GROUP } from '../../src/records/note-collection-group';
import { DAY } from '../../src/rules/duration';
import { add, type Seed } from './seed';

interface DemoNote extends Partial<CustomerNote> {
  title: string;
  note: string;
  daysAgo: number;
  /** From the media library. */
  pictures?: string[];
}

/** The customer's notes by collection. */
const NOTES: Record<string, { by: NoteWriter; notes: DemoNote[] }> = {
  goals: {
    by: 'customer',
    notes: [
      { title: 'Ten push-ups on the floor', note: 'No chair, no knees, no excuses.', daysAgo: 60, complete: true },
      { title: 'Deadlift my own weight', note: 'That is 64 kg. Liam says: before Easter.', daysAgo: 20 },
      { title: 'Run to the bridge and back', note: 'Without stopping to look at dogs.', daysAgo: 19 },
      { title: 'Touch my toes', note: 'With straight legs. They are further away than they look.', daysAgo: 100, complete: true },
      { title: 'Up the stairs at work', note: 'All six floors, every morning for a week.', daysAgo: 105, complete: true },
      { title: 'Find a class that I like', note: 'Tried four. It is Tuesdays.', daysAgo: 160, complete: true },
    ],
  },
  diary: {
    by: 'customer',
    notes: [
      {
        title: 'First class after the holidays',
        note: 'Everything was heavier than I remembered. The warm-up from the course helped, the **hip circles** most of all.\n\nNext time: eat before, not after.',
        daysAgo: 9,
        pictures: ['lesson-warmup'],
      },
      {
        title: 'My ankle and I',
        note: 'No jumping for another week. Swapped the jumping jacks for side steps and nobody noticed.',
        daysAgo: 4,
      },
      { title: 'Slept nine hours', note: 'Phone in the kitchen. Who would have thought.', daysAgo: 1 },
    ],
  },
  coach: {
    by: 'staff',
    notes: [
      {
        title: 'Your next four weeks',
        note: `Mia, this is what we agreed on:

1. **Mondays:** goblet squat, 3 x 10 with 12 kg. Two kilos more every other week.
2. **Wednesdays:** hinge and carry, as heavy as your back stays long.
3. **Once a week:** something outside that makes you smile.

No jumps before your ankle lets you walk down the stairs without thinking about it. *Liam*`,
        daysAgo: 7,
        pictures: ['lesson-squat', 'lesson-carry'],
      },
      {
        title: 'Look at your heels',
        note: 'They came up in the last two squats. Stop a hand higher for now, the depth will come.',
        daysAgo: 2,
        reviews: 1,
      },
    ],
  },
};

/** Goals and a diary that customers keep, and what their coaches write for them. */
export const seedNotes: Seed = async ({ own, clock }) => {
  await add(own, NOTE_COLLECTION_GROUP, {
    training: { name: 'My training', description: 'Goals, notes, and what your coach says.', icon: 'journal' },
  });
  await add(own, NOTE_COLLECTION, {
    goals: {
      name: 'Goals',
      description: 'What you want to be able to do, and by when.',
      noteType: 'goal',
      groupId: 'training',
      icon: 'flag',
      orderBy: 'index',
      showImages: false,
      showReviews: false,
      showRecurringLink: true,
      noneMessage: 'What would you like to be able to do in three months?',
    },
    diary: {
      name: 'Training notes',
      description: 'How it went, and what you want to do differently.',
      noteType: 'note',
      groupId: 'training',
      icon: 'create',
      orderBy: 'date',
      limit: 50,
      showDate: true,
      showComplete: false,
      showRecurringLink: true,
      dateDisplay: 'd MMMM',
      noneMessage: 'Two sentences after each class are enough.',
    },
    coach: {
      name: 'From your coach',
      description: 'Plans and corrections, written for you.',
      staff: true,
      noteType: 'note',
      groupId: 'training',
      icon: 'person',
      orderBy: 'addedAt',
      noneMessage: 'Your coach has not written anything yet. Ask after the next class.',
    },
  });
  await own.batch((batch) => {
    for (const [collection, { by, notes }] of Object.entries(NOTES))
      notes.forEach(({ daysAgo, pictures = [], ...known }, index) => {
        const time = new Date(clock.now().getTime() - daysAgo * DAY);
        const id = `${collection}-${index}`;
        batch.replace(`${customerNotesPath('demo-customer')}/${id}`, {
          ...newNote(by, collection, time),
          ...known,
          id,
          index,
          date: collection === 'diary' ? time : null,
          completedAt: known.complete ? new Date(time.getTime() + 30 * DAY) : null,
          imageUrls: pictures.flatMap((picture) => own.read<MediaItem>(`${MEDIA.path}/${picture}`)?.url ?? []),
        });
      });
  });
};
