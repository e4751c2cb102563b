/*
 * Fills the media library with uploads and product pictures, hands some of the uploads out, and
 * gives one customer two pictures of their own. UPLOADS describes the files; seedMedia fetches
 * their content, stores it and adds the returned url to the record. The products have to be in the
 * database by then, as their pictures are read from there. Handouts come after the uploads because
 * they carry whole records, url included.
 */
import { readFileSync } from 'node:fs';

import { MEDIA, type MediaItem, myMediaPath } from '../../src/records/media';
import { MEDIA_DISTRIBUTOR, type DistributedMedia } from '../../src/records/media-distributor';
import { PRODUCT, type Product } from '../../src/records/product';
import { DAY } from '../../src/rules/duration';
import { mediaFilePath, myMediaFilePath } from '../../src/rules/media';
import { leaflet } from './leaflet';
import { LESSON_PICTURES } from './lesson-pictures';
import { PRODUCT_PICTURES } from './product-pictures';
import { add, type Seed } from './seed';
import { STUDIO } from './studio';

/** From here and from the bundle the file is two folders up and down again. */
const file = (path: string) => () => readFileSync(new URL(`../../${path}`, import.meta.url));
/**
 * Gives back a function, as sound does, so the disk is read when seedMedia calls content() and not
 * when the module loads.
 */
const film = (name: string) => file(`backend/demo/files/${name}.mp4`);
const sound = (name: string) => file(`src/assets/audio/${name}.wav`);

/**
 * content and contentType serve the upload alone; seedMedia splits them off before the rest goes
 * into the record.
 */
type Upload = Pick<MediaItem, 'type' | 'title' | 'group'> & { fileExtension?: string; content: () => Buffer; contentType: string };

/**
 * The key becomes the id and the position the age in days: studio is dated now, squat two days
 * back, the first lesson six. Moving an entry changes its date.
 */
const UPLOADS: Record<string, Upload> = {
  studio: { type: 'image', title: 'Studio', group: 'Rooms', content: () => STUDIO.room, contentType: 'image/svg+xml' },
  jumpingJacks: { type: 'video', title: 'Jumping jacks', group: 'Exercises', content: film('jumping-jacks'), contentType: 'video/mp4' },
  squat: { type: 'video', title: 'Squat', group: 'Exercises', content: film('squat'), contentType: 'video/mp4' },
  round: {
    type: 'audio',
    title: 'Round bell',
    group: 'Timer',
    fileExtension: 'wav',
    content: sound('Glass_Done'),
    contentType: 'audio/wav',
  },
  rest: { type: 'audio', title: 'Rest bell', group: 'Timer', fileExtension: 'wav', content: sound('Glass_Note'), contentType: 'audio/wav' },
  firstVisit: {
    type: 'file',
    title: 'Your first visit',
    group: 'Leaflets',
    fileExtension: 'pdf',
    content: () =>
      leaflet('Your first visit', [
        'Come ten minutes early: we show you around and find you a locker.',
        'Bring a towel, a bottle of water and shoes that have not been outside.',
        'Tell your coach about injuries before the class begins.',
        'Mats, bands and kettlebells are here. Wipe them down when you are done.',
      ]),
    contentType: 'application/pdf',
  },
  ...Object.fromEntries(
    Object.entries(LESSON_PICTURES).map(([name, drawing]): [string, Upload] => [
      `lesson-${name}`,
      { type: 'image', title: `Lesson ${name}`, group: 'Course', content: () => drawing, contentType: 'image/svg+xml' },
    ]),
  ),
};

/** The library, what staff hand out of it, and a customer's own pictures. */
export const seedMedia: Seed = async ({ own, clock }, files) => {
  const now = clock.now().getTime();
  const uploaded = await Promise.all(
    Object.entries(UPLOADS).map(async ([id, { content, contentType, ...known }], age): Promise<[string, MediaItem]> => {
      // The storage path is worked out from this item, so it is built first and gets its url
      // afterwards.
      const item: MediaItem = { ...MEDIA.blank(), ...known, id, uploadDate: new Date(now - age * DAY) };
      return [id, { ...item, url: await files.put(mediaFilePath(item, 'browser'), content(), contentType) }];
    }),
  );
  // Lists the first picture of each product under the url it already has, without another upload.
  // A product without pictures yields an empty list, which flatMap drops. The first letter is
  // raised: water bottle becomes Water bottle. At 30 days these are older than the uploads, which
  // go back 10 at most.
  const ofStore = own.readList<Product>(PRODUCT.path).flatMap(({ id, title, imageUrls }): [string, Partial<MediaItem>][] => {
    const [url] = imageUrls;
    const name = title.replace(/^./, (letter) => letter.toUpperCase());
    return url ? [[`product-${id}`, { title: name, url, group: 'Store', uploadDate: new Date(now - 30 * DAY) }]] : [];
  });
  // Holds the uploads alone, so hand can give out round or studio but no product picture.
  const library = Object.fromEntries(uploaded);
  await add(own, MEDIA, { ...library, ...Object.fromEntries(ofStore) });

  // Embeds the record itself and not its id. more comes last and replaces defaults, as the comment
  // for the round bell does.
  const hand = (id: string, more: Partial<DistributedMedia> = {}): DistributedMedia => ({
    media: library[id],
    comments: [],
    openable: true,
    downloadable: true,
    ...more,
  });
  // coaches is meant for the group staff and mia for one account; welcome names no recipient.
  await add(own, MEDIA_DISTRIBUTOR, {
    welcome: { name: 'new here?', description: 'what to bring and where to go', media: [hand('firstVisit'), hand('studio')] },
    coaches: {
      type: 'group',
      userGroup: 'staff',
      name: 'for coaches',
      description: 'bells for interval classes',
      media: [hand('round', { comments: ['Plays at the start of each round.'] }), hand('rest')],
    },
    mia: { type: 'uid', uid: 'demo-customer', name: 'your warm-up', description: 'before every class', media: [hand('jumpingJacks')] },
  });

  // One moment serves both the file path and the record, so the two agree.
  const time = new Date(now - DAY);
  const mine = { 'After class': PRODUCT_PICTURES.shake, 'My bag': PRODUCT_PICTURES.bag };
  for (const [name, drawing] of Object.entries(mine)) {
    const url = await files.put(myMediaFilePath('demo-customer', name, time), drawing, 'image/svg+xml');
    // After class becomes after-class. Given a string, replace changes the first space alone,
    // which is enough for names of two words.
    const id = name.toLowerCase().replace(' ', '-');
    await own.replace(`${myMediaPath('demo-customer')}/${id}`, { name, url, type: 'image', time, id });
  }
};
