/*
 * Fills the support desk of the demo: conversations between customers and staff, the requests
 * still on the staff's list, customers' feedback, and the counters on the staff display. Times are
 * written as minutes before now, so the conversations look recent whenever the demo starts. Each
 * thread is stored first, and its request is described afterwards from the stored records. The
 * counters come last because one of them counts those requests. Users and media are read from the
 * store and so have to be seeded earlier.
 */
import { ANONYMOUS, customerFeedbackPath, FEEDBACK, FEEDBACK_ARCHIVE, type FeedbackRecord, newFeedback } from '../../src/records/feedback';
import { MEDIA, type MediaItem, myMediaPath } from '../../src/records/media';
import { staffDisplayPath } from '../../src/records/staff-display';
import { customerMessage, staffMessage, type SupportMessage, supportPath } from '../../src/records/support-message';
import { blankSupportRequest, SUPPORT_REQUESTS } from '../../src/records/support-request';
import { badgesPath, userPath, type UserRecord } from '../../src/records/user';
import { MINUTE } from '../../src/rules/duration';
import { personName } from '../../src/rules/person';
import { addDays, atTimeOfDay } from '../../src/rules/time';
import { countAsSeen, describeThread } from '../jobs/support';
import { ZONE } from './bookables';
import type { Seed } from './seed';

/**
 * Minutes, not milliseconds: ago multiplies by MINUTE later. The DAY below is 1440 for the same
 * reason and must not be mixed up with a DAY in milliseconds.
 */
const HOUR = 60;
const DAY = 24 * HOUR;

/** How many minutes ago, who answered if it was not the customer himself, and what. */
type Line = [ago: number, from: 'staff' | 'director' | null, text: string, more?: Pick<SupportMessage, 'messageType' | 'messageContent'>];

/**
 * The lines run from oldest to newest, so their minutes fall: 23 * DAY - 9 is nine minutes after
 * 23 * DAY. Their positions become the message ids.
 */
interface Thread {
  lines: Line[];
  /** How many of his messages staff have not answered; absent when nothing is to be done. */
  unseen?: number;
  /** How many answers the customer has not read. */
  unread?: number;
}

/**
 * Without a url there is nothing to add: the undefined is spread into the message later and leaves
 * it unchanged.
 */
const picture = (url: string | undefined): Line[3] => (url ? { messageType: 'image', messageContent: url } : undefined);

/**
 * A function rather than a constant, because the appointment lies three days after now, at half
 * past five in the studio's time zone, and the picture urls are known only once the store has been
 * read.
 */
const threads = (now: Date, pictures: { bag?: string; kettlebell?: string; room?: string }): Record<string, Thread> => ({
  'demo-customer': {
    lines: [
      [23 * DAY, null, 'Hi! Did anybody find a grey bottle after the Tuesday class?'],
      [23 * DAY - 9, 'staff', 'Three of them, it is bottle season. Has yours a dent?'],
      [23 * DAY - 11, null, 'It has my name on it. And a dent.'],
      [23 * DAY - 12, 'staff', 'Then it is behind the counter and waits for you.'],
      [6 * DAY, null, 'Does this fit into the small lockers, or should I bring less of everything?'],
      [6 * DAY - 1, null, '', picture(pictures.bag)],
      [6 * DAY - 20, 'director', 'It fits if you leave the shoes outside. The big lockers are round the corner, past the weights:'],
      [6 * DAY - 21, 'director', '', picture(pictures.room)],
      [2 * DAY, null, 'I would like to talk about my knee before I sign up for the workshop.'],
      [
        2 * DAY - 2,
        null,
        '',
        {
          messageType: 'appointment',
          messageContent: {
            content: atTimeOfDay(addDays(now, 3, ZONE), '17:30', ZONE).toISOString(),
            length: 30,
            location: '418 Sydney Road Brunswick 3056 VIC Australia',
          },
        },
      ],
      [2 * DAY - 45, 'staff', 'Half past five is good. Bring the shoes that you train in.'],
      [3 * HOUR, 'staff', 'I have kept you a place in the workshop until Friday. You find it here:'],
      [3 * HOUR - 1, 'staff', '/bookables/workshop'],
    ],
    unread: 2,
  },
  'demo-ava': {
    lines: [
      [12, null, 'My tram stands still at Moreland. Can I still get into the reformer class at ten past?'],
      [9, null, 'It moves again!'],
      [8, null, 'No, it does not.'],
    ],
    unseen: 3,
  },
  'demo-oscar': { lines: [[5 * HOUR, null, 'Please consider adding me to "runners\' club"']], unseen: 1 },
  'demo-jack': {
    lines: [
      [2 * DAY, null, 'Your reminder says that my payment did not go through. The card is fine everywhere else.'],
      [2 * DAY - 30, 'director', 'The bank says that there was nothing on it on the first. Shall we try again on Friday?'],
      [26 * HOUR, null, 'Friday is payday. Yes please, and sorry.'],
      [25 * HOUR, 'director', 'It happens to everybody once. You can come in the meantime.'],
    ],
    unseen: 0,
  },
  'demo-zoe': {
    lines: [
      [70, null, 'Is this the one from the Saturday class? I want exactly that one at home, my neighbours know about it.'],
      [69, null, '', picture(pictures.kettlebell)],
    ],
    unseen: 2,
  },
});

interface Opinion {
  uid: string;
  text: string;
  days: number;
  /**
   * 'archived' is extra to the statuses of a feedback record; it selects the archive and is stored
   * as 'reviewed'.
   */
  state: FeedbackRecord['status'] | 'archived';
  anonymous?: boolean;
  displayConsent?: boolean;
}

const OPINIONS: Opinion[] = [
  {
    uid: 'demo-customer',
    text: 'Liam counts to ten as if nine did not exist. I have never been this strong.',
    days: 31,
    state: 'archived',
    displayConsent: true,
  },
  { uid: 'demo-customer', text: 'The new mats smell of tyres. Is there a window that opens?', days: 9, state: 'reviewed' },
  { uid: 'demo-ruby', text: 'Six in the morning is early enough. Please leave the music at half past six.', days: 8, state: 'reviewed' },
  {
    uid: 'demo-isla',
    text: 'I was the only beginner in a room of people who were not, and nobody let me feel it. Thank you.',
    days: 4,
    state: 'new',
    displayConsent: true,
  },
  {
    uid: 'demo-tom',
    text: 'The left shower in the men’s room has two temperatures:\n1. no\n2. ouch',
    days: 2,
    state: 'new',
    anonymous: true,
  },
  { uid: 'demo-customer', text: 'More classes on Sundays, please. I would even bring cake.', days: 1, state: 'new' },
];

/** Conversations with customers, some of which wait for an answer, and what customers think. */
export const seedSupport: Seed = async ({ own, clock }) => {
  // Read once, so that the distances between messages come out exactly as written.
  const now = clock.now();
  const ago = (minutes: number) => new Date(+now - minutes * MINUTE);
  const person = (uid: string) => own.read<UserRecord>(userPath(uid)) as UserRecord;
  // A missing media record and a url of null both end as undefined, which picture accepts.
  const urlAt = (path: string) => own.read<MediaItem>(path)?.url ?? undefined;
  const pictures = {
    bag: urlAt(`${myMediaPath('demo-customer')}/my-bag`),
    kettlebell: urlAt(`${MEDIA.path}/product-kettlebell`),
    room: urlAt(`${MEDIA.path}/studio`),
  };

  const conversations = Object.entries(threads(now, pictures));
  for (const [uid, { lines, unseen, unread }] of conversations) {
    const customer = person(uid);
    await own.batch((batch) =>
      lines.forEach(([minutes, from, text, more], place) => {
        // Two digits keep the ids in order when sorted as text: demo-02 comes before demo-10,
        // where demo-2 would not. The longest thread has 13 lines and ends at demo-12.
        const id = `demo-${String(place).padStart(2, '0')}`;
        // The sender decides the kind of message: 'staff' and 'director' are looked up as the
        // users demo-staff and demo-director, and null means the customer wrote it.
        const message = from
          ? staffMessage(person(`demo-${from}`), blankSupportRequest(customer), text, ago(minutes))
          : customerMessage(customer, text, ago(minutes));
        // more comes after the message so that a picture or an appointment replaces its type and
        // content; id comes last so that it matches the path.
        batch.replace(`${supportPath(uid)}/${id}`, { ...message, ...more, id });
        // Takes the same batch, so whatever it writes is stored together with the message.
        countAsSeen(batch, uid, id);
      }),
    );
    // Compared with undefined because 0 counts: demo-jack has no open message but still gets a
    // request, while demo-customer gets none. It waits for the batch above, so that describeThread
    // finds the messages in the store. The count given in the thread then replaces any that was
    // derived.
    if (unseen !== undefined) await own.replace(`${SUPPORT_REQUESTS}/${uid}`, { ...describeThread(own, customer), unseenNoBadge: unseen });
    // Zero and absent are treated alike here. A merge leaves the other badges of this customer in
    // place.
    if (unread) await own.merge(badgesPath(uid), { newSupportMessages: unread });
  }

  await own.batch((batch) =>
    OPINIONS.forEach(({ uid, text, days, state, anonymous, displayConsent = false }, place) => {
      const sender = person(uid);
      const known = newFeedback(sender, anonymous ? ANONYMOUS : personName(sender), ago(days * DAY));
      // Takes the id of the new feedback out, as the records get ids of their own from their
      // position in OPINIONS. The photo is added for named senders; with anonymous set, the spread
      // of false adds nothing.
      const { id: _, ...sent } = { ...known, feedback: text, displayConsent, ...(!anonymous && { photoUrl: sender.photo }) };
      const id = `demo-${place}`;
      // The customer's own copy keeps the status that newFeedback gave it; the staff's copy below
      // gets the state from OPINIONS.
      batch.replace(`${customerFeedbackPath(uid)}/${id}`, sent);
      // Feedback is stored for staff in one of two places, the archive or the open list, under the
      // same id as the customer's copy.
      if (state === 'archived') batch.replace(`${FEEDBACK_ARCHIVE}/${id}`, { ...sent, status: 'reviewed', id });
      else batch.replace(`${FEEDBACK}/${id}`, { ...sent, status: state });
    }),
  );
  // Counts the table instead of the store: three opinions are new and two reviewed, and the
  // archived one is in neither number.
  const count = (state: Opinion['state']) => OPINIONS.filter((opinion) => opinion.state === state).length;
  // The support counter is the number of stored requests, not of unread messages, so demo-jack
  // counts although his unseen is 0.
  await own.update(staffDisplayPath('brunswick'), {
    newFeedback: count('new'),
    reviewedFeedback: count('reviewed'),
    newCustomerSupportMessages: own.readList(SUPPORT_REQUESTS).length,
  });
};
