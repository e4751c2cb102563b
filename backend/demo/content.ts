/*
 * Turns two tables of text, topics and their articles, into stored containers and content, and
 * adds what one customer has read of the course. Picture names become addresses by way of the
 * media records, so those must be stored before seedContent runs. Containers are written first,
 * then the articles that name them by id, then the reading records, whose titles and routes come
 * from the same article table. Two articles also belong to a newsletter, which is stored as one
 * more container beside the topics.
 */
import { CONTENT, type ContentCta, type ContentEngagement, type ContentItem, engagementPath, newCta } from '../../src/records/content';
import { CONTENT_CONTAINER, type ContentContainer } from '../../src/records/content-container';
import { newMarkdownItem } from '../../src/records/markdown-item';
import { MEDIA, type MediaItem } from '../../src/records/media';
import { DAY } from '../../src/rules/duration';
import type { LESSON_PICTURES } from './lesson-pictures';
import { add, type Seed } from './seed';

/**
 * Only the type of the picture table is imported, so the compiler checks each picture name while
 * nothing of that module is loaded for it at run time.
 */
type Picture = keyof typeof LESSON_PICTURES;

/**
 * Each key of ARTICLES needs a topic of the same key here, because the title is looked up for
 * every article and a missing topic would throw. The picture is no field of the stored container;
 * seedContent takes it out and puts a cover image in its place.
 */
const TOPICS: Record<string, Partial<ContentContainer> & { picture: Picture }> = {
  start: { title: 'Strong from the start', description: 'Five short lessons for your first two weeks.', picture: 'squat' },
  between: { title: 'Between the classes', description: 'What you eat, and how you sleep.', picture: 'carry' },
};

/**
 * The keys of slides become the titles and their order becomes the order of the slides. That holds
 * for keys that are words; a key that is a whole number, such as '1', would move to the front, as
 * in any JavaScript object.
 */
interface Article {
  heading: string;
  /**
   * Without its prefix: 'squat' is looked up as the media record lesson-squat.
   */
  picture: Picture;
  /**
   * The id of a media record as it stands, without the prefix that pictures get. An article that
   * has none is stored with a null videoUrl.
   */
  film?: string;
  /** It stands in the newsletter too. */
  letter?: true;
  /** By title. */
  slides: Record<string, string>;
  /** What the button says once it is pressed; the next lesson follows. */
  done?: string;
  /**
   * The key of another article, which goes into the route of the button as it is. In the course
   * the chain runs warmup, squat, hinge, push, carry, and ends there because carry names none.
   */
  next?: string;
}

/** By topic, in the order of its list. "#picture" stands for the picture of the article. */
const ARTICLES: Record<string, Record<string, Article>> = {
  start: {
    warmup: {
      heading: 'Lesson 1: Five minutes that count',
      picture: 'warmup',
      slides: {
        Why: `#picture

Cold muscles are stiff, and stiff muscles cheat: the back does what the hips should do. Five minutes are enough to change that. You should breathe faster at the end, but still be able to talk.

You need nothing but a bit of floor.`,
        'The five minutes': `1. **Walk on the spot** and swing your arms, one minute.
2. **Jumping jacks**, one minute. Is somebody asleep downstairs? Step from side to side instead.
3. **Cat and cow** on hands and knees, ten slow rounds. Breathe out when your back goes up.
4. **Hip circles**, ten to each side, as big as you can without falling over.
5. **Five easy squats.** Do not count how deep you get. That is for lesson two.`,
        'Good to know': `Stretching and holding is for *after* the training. Before it, keep moving.

Does something hurt, not just pull? Leave that part out today and tell your coach before the next class.`,
      },
      done: 'Five minutes well spent. Do them before every lesson.',
      next: 'squat',
    },
    squat: {
      heading: 'Lesson 2: The squat',
      picture: 'squat',
      film: 'squat',
      slides: {
        'How it works': `#picture

You have done this all your life, every time you got up from a chair. Now do it well.

1. Stand with your feet as wide as your hips, toes a little outwards.
2. Sit **back**, as if there were a chair. Your chest stays up, your heels stay down.
3. Hold for a breath.
4. Push the floor away until you stand tall.

The film below shows three of them.`,
        'Three common mistakes': `**Your knees fall inwards.** Think of tearing a sheet of paper apart with your feet.

**Your heels come up.** Stop a little higher. Depth comes with the weeks.

**You look at the floor.** Pick a point on the wall, at the height of your eyes.`,
        Today: `Three rounds of **eight squats**, with a minute of rest after each.

Too easy? Take four seconds on the way down. That changes everything.`,
      },
      done: 'Twenty-four squats. Your legs will remind you tomorrow.',
      next: 'hinge',
    },
    hinge: {
      heading: 'Lesson 3: Pick things up',
      picture: 'hinge',
      slides: {
        'How it works': `#picture

Backs rarely complain about heavy things. They complain about lifting them with a round back. The hinge is the cure: the hips move, the back does not.

1. Stand with the weight between your feet. A kettlebell is best, a full bag will do.
2. Push your **hips back** until your hands reach it. Your knees bend only a little.
3. Make yourself long from head to tail.
4. Stand up by pushing your hips forward. Your arms are only ropes.`,
        'Try it at the wall': `Stand a hand's width in front of a wall, with your back to it. Touch it with your bottom, without bending your knees much. Take half a step forward and do it again.

When you can hardly reach the wall any more, you have found your hinge.`,
        Today: `Three rounds of **ten**. Start with a weight that you could lift twenty times.

In the studio, ask for 8 or 12 kg. Nobody starts with the big ones, whatever they tell you.`,
      },
      done: 'The next box you move will feel lighter.',
      next: 'push',
    },
    push: {
      heading: 'Lesson 4: Push-ups for everybody',
      picture: 'push',
      slides: {
        'How it works': `#picture

A push-up is a plank that moves. If your hips sag, it is your middle that gives in, not your arms.

1. Hands under your shoulders, fingers wide.
2. Squeeze your bottom and pull your ribs down.
3. Go down in one piece, elbows close to your sides.
4. Push up, and keep looking at the floor in front of you.`,
        'Find your height': `How many can you do on the floor?

- **None yet:** take the kitchen bench.
- **Five:** take a chair that cannot slide.
- **Ten:** stay on the floor.

Your knees can stay in the air. A higher place for your hands teaches you more than a push-up on your knees.`,
        Today: `Three rounds, and stop **two before you cannot do another one**. Write the number into your training log: in four weeks you will want to know.`,
      },
      done: 'That counts, at any height.',
      next: 'carry',
    },
    carry: {
      heading: 'Lesson 5: Carry, and your second week',
      picture: 'carry',
      slides: {
        'How it works': `#picture

The simplest exercise of all: take something heavy in each hand and go for a walk. It trains your grip, your shoulders and everything that keeps you upright.

Stand tall, take short steps, breathe. When your shoulders creep up to your ears, put the weights down and start again.`,
        'Your second week': `- **Monday:** warm-up, squat, push-ups
- **Wednesday:** warm-up, hinge, carry
- **Friday:** a class of your choice
- **Sunday:** an hour outside, slowly

Leave the days between free. You do not get stronger while you train, but while you recover from it.`,
        'And then?': `Come to a strength class and say that you have done the course. Your coach will know where to begin.

Missed a day? Go on with the next one. Nobody has ever caught up on a Monday.`,
      },
      done: 'That was the course. We are looking forward to seeing you in class.',
    },
  },
  between: {
    breakfast: {
      heading: 'Breakfast at five in the morning',
      picture: 'push',
      letter: true,
      slides: {
        'Before class': `#picture

The early class begins at six, and nobody is hungry at five. Good: you don't have to be.

**Up to an hour of training** works without breakfast. Drink a big glass of water when you get up, and have dinner the evening before.

**If you get dizzy**, half a banana on the way is enough. Sugar that you drink works too, but it will not keep you company for long.`,
        'After class': `Within two hours, eat something that has both protein and carbohydrates:

- porridge with milk and a spoon of peanut butter
- two eggs on toast
- yoghurt, oats and whatever fruit is ripe
- a shake from our bar, if you have to run for the tram

Coffee is allowed. It always was.`,
      },
    },
    sleep: {
      heading: 'Sleep is the other half of training',
      picture: 'carry',
      letter: true,
      slides: {
        'Why it matters': `#picture

Muscles grow at night. After a week of five-hour nights, people lift about as much as before, but it feels much harder, and they skip more classes. The second part is the expensive one.`,
        'What helps': `**Get up at the same time**, also on Sundays. When you go to bed will then follow by itself.

**Train before eight in the evening** if you lie awake after late classes. Yoga is the exception.

**Make the room cold and dark.** Eighteen degrees feel wrong for five minutes and right for eight hours.

**Put the phone in the kitchen.** Yes, this article too.`,
        'When to ask for help': `If you have slept badly three nights a week for three months, that is no lack of discipline. Your doctor can do more about it than we can.`,
      },
    },
  },
};

/**
 * Gives an article none, one or two buttons, depending on which of done and next it has. The
 * warm-up has both and gets warmup-done followed by warmup-next, carry has only done and gets one
 * button, and breakfast has neither and gets an empty list.
 */
const ctas = ({ done, next }: Article, id: string): ContentCta[] => {
  const complete: Partial<ContentCta> = { cta: 'I have done it', icon: 'checkmark-circle', showCompleteOnCtaClicked: true };
  // Built even when next is missing, in which case the route ends in "undefined". That does no
  // harm as long as this object is used only behind the check for next below.
  const onward: Partial<ContentCta> = { cta: 'Next lesson', route: `/contentdetail/${next}`, icon: 'arrow-forward', iconPosition: 'end' };
  // The spread of an empty array adds nothing, so a missing button leaves no gap or null in the
  // list.
  return [
    ...(done ? [{ ...newCta(`${id}-done`), ...complete, alertMessage: done }] : []),
    ...(next ? [{ ...newCta(`${id}-next`), ...onward, fill: 'outline' as const }] : []),
  ];
};

/** A course for beginners, and the articles of a newsletter. */
export const seedContent: Seed = async ({ own, clock }) => {
  // The clock is read once, so equal day counts give equal times: the newsletter's publicationDate
  // and the uploadTime of the articles, both 12 days back, match to the millisecond.
  const now = clock.now().getTime();
  const daysAgo = (days: number) => new Date(now - days * DAY);
  // Finds the address of a stored medium, or null when there is no such record or it has no url.
  // The null passes straight into cover images, article images and films.
  const media = (id: string) => own.read<MediaItem>(`${MEDIA.path}/${id}`)?.url ?? null;
  // The const assertion keeps type as the literal 'publication' instead of a plain string, which
  // the container's type would not have to accept.
  const letter = { type: 'publication', title: 'Quellon Letter No. 7', publicationDate: daysAgo(12), coverImage: media('studio') } as const;
  // The publicationId has to equal the key under which the newsletter is added to the containers
  // below, 'letter'. Title and date are copied into each article that spreads this, so they are
  // taken from the container's own values and cannot differ from them.
  const published = { publicationId: 'letter', publicationTitle: letter.title, publicationReleaseDate: letter.publicationDate };
  // Taking picture out of the rest keeps it from being stored. The start topic thus becomes its
  // title and description plus the cover image found under lesson-squat.
  const topics = Object.entries(TOPICS).map(([id, { picture, ...known }]) => [id, { ...known, coverImage: media(`lesson-${picture}`) }]);
  await add(own, CONTENT_CONTAINER, { ...Object.fromEntries(topics), letter });

  // All topics are flattened into one list of pairs and then into one object. Article keys
  // therefore have to be unique across topics, not just within one: of two equal keys, the later
  // article would replace the earlier.
  const items = Object.entries(ARTICLES).flatMap(([topicId, articles]) =>
    Object.entries(articles).map(([id, article]): [string, Partial<ContentItem>] => {
      const image = media(`lesson-${article.picture}`);
      // A replace with a string changes only the first match, so a slide can hold the placeholder
      // once. Slides without it keep their text unchanged.
      const slides = Object.entries(article.slides).map(([title, text]) =>
        newMarkdownItem({ title, markdown: text.replace('#picture', `![](${image})`) }),
      );
      const item: Partial<ContentItem> = {
        heading: article.heading,
        topicId,
        topicTitle: TOPICS[topicId].title,
        uploadTime: daysAgo(12),
        image,
        videoUrl: article.film ? media(article.film) : null,
        content: slides,
        ctas: ctas(article, id),
      };
      // A newsletter article keeps its topic and gets the publication fields on top, so breakfast
      // belongs to the 'between' topic and to the letter at once.
      return [id, article.letter ? { ...item, ...published } : item];
    }),
  );
  await add(own, CONTENT, Object.fromEntries(items));

  // The ids must be articles of the start topic, and a completed one must also have a next lesson,
  // because its clicked route is built from that.
  const read: [id: string, minutes: number, days: number, complete: boolean][] = [
    ['warmup', 6, 9, true],
    ['squat', 11, 6, true],
    ['hinge', 2, 5, false],
  ];
  for (const [id, minutes, days, complete] of read) {
    // For the warm-up, 6 minutes become a time of 360, and the clicked route is
    // /contentdetail/squat, the same one that its "Next lesson" button carries. The hinge was left
    // unfinished, so it has no clicked route but null.
    const record: ContentEngagement = {
      id,
      title: ARTICLES['start'][id].heading,
      time: minutes * 60,
      complete,
      ctaClicked: complete ? `/contentdetail/${ARTICLES['start'][id].next}` : null,
      date: daysAgo(days),
    };
    // Stored under the article's id, so there is one record for each article the customer has
    // opened, and seeding again overwrites it.
    await own.replace(`${engagementPath('demo-customer')}/${id}`, record);
  }
};
