/*
 * Builds the demo's training sessions and one customer's history of them. The small step builders
 * are combined in SESSIONS into one flat list of steps for a session, in the order in which they
 * run. seedSequences turns these steps into intervals and stores the settings, the groups and then
 * the sequences. The history comes last, because each completion is made from a sequence read back
 * from the store. Users' notes that the history mentions have to be stored before this seed runs.
 */
import { type CustomerNote, customerNotesPath } from '../../src/records/customer-note';
import { newInterval, SEQUENCE, SEQUENCE_SETTINGS, type Sequence, type SequenceInterval } from '../../src/records/sequence';
import { SEQUENCE_GROUP } from '../../src/records/sequence-group';
import { sequenceCompletionsPath } from '../../src/records/sequence-completion';
import { loggedRun, newCompletion } from '../../src/rules/completions';
import { DAY } from '../../src/rules/duration';
import { add, type Seed } from './seed';

/**
 * A step names just what differs from a new interval; it has no id until seedSequences hands it to
 * newInterval.
 */
type Step = Partial<SequenceInterval>;

/**
 * Spread last in work and rest, so its values win there. A session that wants something else has
 * to spread the finished step first and then override it, as the cool-down does with its sound.
 */
const COUNTDOWN: Step = { countdownToEnd: 3, countdownSound: 'wood_note' };
const work = (name: string, length: number, onStartMessage: string | null = null): Step => ({
  name,
  length,
  onStartMessage,
  sound: 'wood_done',
  vibration: true,
  showTimerbarOnStart: true,
  ...COUNTDOWN,
});
/**
 * Unlike work, a rest does not ask for vibration. The name is fixed, so a caller renames it after
 * spreading, as in { ...rest(60), name: 'Walk' }.
 */
const rest = (length: number, onStartMessage: string | null = null): Step => ({
  name: 'Rest',
  length,
  onStartMessage,
  sound: 'glass_note',
  showTimerbarOnStart: true,
  ...COUNTDOWN,
});
/**
 * The rounds repeat the same step objects rather than copies, so a step must not be changed in
 * place: a change would show in each round. For example, times(3, five moves) gives 15 steps, and
 * between then puts 14 rests among them, 29 in all.
 */
const times = (rounds: number, ...steps: Step[]): Step[] => Array.from({ length: rounds }, () => steps).flat();
/** After the last round nobody needs a rest. */
const between = (steps: Step[], pause: Step): Step[] => steps.flatMap((step) => [pause, step]).slice(1);

/**
 * Keys become the sequence ids, which DONE refers to. Lengths are in seconds and have to add up to
 * what the texts promise: tabata is 10 to get ready, 8 times 20 of work and 7 times 10 of rest,
 * which makes 240, or four minutes. The kettlebell sets are of type 'triggered' and carry no
 * length; just the 75 seconds of rest between them are timed.
 */
const SESSIONS: Record<string, Omit<Partial<Sequence>, 'intervals'> & { steps: Step[] }> = {
  twenty: {
    name: 'Twenty minutes, no equipment',
    description: 'Five moves, three rounds, a floor. Do as many clean ones as you can and write down nothing.',
    groupId: 'strength',
    icon: 'flame',
    completionMessage: 'Three rounds done. Drink something and walk until your breath is back.',
    steps: [
      work('Warm up', 120, 'March, circle your arms, bend and stretch. Easy.'),
      ...between(
        times(
          3,
          work('Squats', 45, 'Heels down, chest up. Sit back as if a chair were there.'),
          work('Push-ups', 45, 'On your knees is fine, with a hollow back is not.'),
          work('Lunges', 45, 'One leg after the other. The knee behind almost kisses the floor.'),
          work('Plank', 45, 'From heel to head one line. Keep breathing.'),
          work('Mountain climbers', 45, 'As fast as you can stay tidy.'),
        ),
        rest(20),
      ),
      { ...work('Cool down', 90, 'Shake your arms and legs, then fold forward and hang.'), sound: 'glass_done' },
    ],
  },
  tabata: {
    name: 'Four minutes that count',
    description: 'Twenty seconds of everything, ten of nothing, eight times. Choose one move and stay with it.',
    groupId: 'strength',
    icon: 'flash',
    completionMessage: 'Four minutes, and you know what you did.',
    steps: [
      { ...rest(10, 'Choose your move: squats, burpees, the rowing machine.'), name: 'Get ready' },
      ...between(times(8, work('Go', 20)), rest(10)),
    ],
  },
  kettlebell: {
    name: 'Kettlebell ladder',
    description: 'You set the pace: each set ends when you say so. Only the rest is timed.',
    groupId: 'strength',
    icon: 'fitness',
    displayManualAdd: true,
    associateCompletionWithNote: true,
    noteCollection: 'diary',
    completionMessage: 'Put it down softly. How did it feel?',
    steps: between(
      [
        [5, 'one slow squat'],
        [10, 'two slow squats'],
        [15, 'three slow squats'],
        [10, 'two slow squats'],
        [5, 'one slow squat'],
      ].map(([swings, squats]): Step => ({
        type: 'triggered',
        name: `${swings} swings`,
        onStartMessage: `${swings} swings, then ${squats} with the bell in front of your chest.`,
        triggerMessage: 'Set done',
        sound: 'wood_done',
        vibration: true,
        displayMessage: 'toast',
        toastMessage: `${swings} swings and ${squats}. Take your time.`,
      })),
      rest(75, 'Shake out your hands.'),
    ),
  },
  mobility: {
    name: 'Ten minutes for stiff mornings',
    description:
      '## Before the coffee\n\nEight positions, a good minute each. **Nothing may hurt**: go to where it pulls, and breathe there.',
    groupId: 'calm',
    icon: 'sunny',
    displaySlides: true,
    slideFullHeight: true,
    displayPlayCta: 'Begin',
    startColor: 'primary',
    completionSound: 'space_musical',
    completionVibration: false,
    steps: [
      ['Neck', 'Let your head hang to the right, then to the left. Thirty seconds each.'],
      ['Cat and cow', 'On hands and knees: round your back like a cat, then let it sink. As slowly as you breathe.'],
      ['Thread the needle', 'Slide one arm under the other until your shoulder touches the floor. Change after half the time.'],
      ['Hip circles', 'Still on hands and knees: draw big circles with one knee, then with the other.'],
      ['Pigeon', 'One leg bent in front of you, the other long behind. Change when the pull gets soft.'],
      ['Hamstrings', 'Sit, legs long. Fold forward from the hips, not from the back.'],
      ['Deep squat', 'Feet wide, heels down, elbows between the knees. Hold on to a door if you like.'],
      ['Stand tall', 'Roll up, bone by bone. Reach for the ceiling and let go.'],
    ].map(([name, text]): Step => ({
      name,
      length: 75,
      onStartMessage: `### ${name}\n\n${text}`,
      sound: 'space_note',
      showTimerbarOnStart: true,
    })),
  },
  firstrun: {
    name: 'Your first half hour outside',
    description: 'Two minutes of running, one of walking. If you can still talk, the pace is right.',
    groupId: 'outside',
    icon: 'walk',
    displayManualAdd: true,
    addToGroup: 'runners',
    completionMessage: "You are a runner now. We have added you to the runners' club: Tuesdays at six.",
    steps: [
      work('Walk briskly', 180),
      ...between(times(8, work('Run', 120, 'Slower than you think.')), { ...rest(60), name: 'Walk' }),
      { ...work('Walk home', 180), sound: 'glass_done', rewardPrograms: ['miles'], rewardStamps: 2 },
    ],
  },
};

/** What the customer has trained, by the days since then, with the minutes it took and the note that he wrote about it. */
const DONE: [session: string, daysAgo: number, minutes: number, note?: string][] = [
  ['mobility', 0.3, 10],
  ['kettlebell', 1.2, 18, 'diary-2'],
  ['twenty', 2.1, 20],
  ['mobility', 3.3, 10],
  ['kettlebell', 4.2, 22, 'diary-1'],
  ['firstrun', 5.5, 31],
  ['twenty', 7.1, 21],
  ['kettlebell', 9.1, 25, 'diary-0'],
  ['tabata', 9.4, 4],
  ['firstrun', 12.5, 30],
  ['twenty', 16.1, 24],
];

/** Sessions for the floor at home, the studio and the creek. */
export const seedSequences: Seed = async ({ own, clock }) => {
  // Starts from the blank settings, so a repeated run ends with the same record whatever was
  // stored there before.
  await own.replace(SEQUENCE_SETTINGS.path, { ...SEQUENCE_SETTINGS.blank(), allowSave: true });
  // The keys here are the values that the sessions use as groupId; renaming one means changing the
  // sessions too.
  await add(own, SEQUENCE_GROUP, {
    strength: { name: 'strength', icon: 'barbell', description: 'With a weight, or with your own.' },
    outside: { name: 'outside', icon: 'partly-sunny', description: 'Shoes on.' },
    calm: { name: 'calm and long', icon: 'leaf', description: 'For the days between.' },
  });
  // Takes steps off the session, since a stored sequence has intervals instead. The two defaults
  // stand before the spread so that a session can replace them: mobility keeps its own
  // 'space_musical', while tabata gets 'glass_musical'.
  const sessions = Object.entries(SESSIONS).map(([id, { steps, ...session }]): [string, Partial<Sequence>] => {
    // The id comes from the session and the position, so a repeated start produces the same ids.
    // The 31 steps of twenty become twenty-0 to twenty-30, and repeated rounds still get different
    // ids.
    const intervals = steps.map((step, index) => newInterval(`${id}-${index}`, step));
    return [id, { progressColor: 'primary', completionSound: 'glass_musical', ...session, intervals }];
  });
  // Has to be finished before the history below, which reads these sequences from the store.
  await add(own, SEQUENCE, Object.fromEntries(sessions));

  await own.batch((batch) =>
    DONE.forEach(([session, daysAgo, minutes, written = 'none'], index) => {
      // The cast hides a missing sequence from the type checker, so each session named in DONE
      // must be a key of SESSIONS.
      const sequence = own.read<Sequence>(`${SEQUENCE.path}/${session}`) as Sequence;
      // An entry without a note looks up the id 'none', so no note of this customer may be stored
      // under that id. There is no cast here, because a note may well be absent.
      const note = own.read<CustomerNote>(`${customerNotesPath('demo-customer')}/${written}`);
      // Days may be fractions: 0.3 is a little over seven hours before now. This spreads the
      // entries over different times of the day.
      const start = new Date(clock.now().getTime() - daysAgo * DAY);
      // Numbered by position in DONE, so a new entry belongs at the end; one put in the middle
      // would move the later completions to other ids.
      const id = `demo-${index}`;
      batch.replace(`${sequenceCompletionsPath('demo-customer')}/${id}`, {
        ...loggedRun(newCompletion(sequence, start, start, note), start, minutes),
        id,
      });
    }),
  );
};
