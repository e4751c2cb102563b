/*
 * Fills the maker's side of the demo: the app's index entry, its display settings, past builds, a
 * welcome message and an app link. It writes through maker, not through own as the other seeds
 * shown here do. zuvoId from the environment runs through the paths and records and ties them to
 * the same app.
 */
import { environment } from '../../src/environments/environment';
import { APP_LINK } from '../../src/records/app-link';
import { makerMessagesPath, type MakerSupportMessage } from '../../src/records/maker-message';
import { type AppIndexRecord, appIndexPath, type BuildRecord, buildsPath, displayConfigPath } from '../../src/records/maker-app';
import { DAY } from '../../src/rules/duration';
import { DISPLAY } from '../maker/maker';
import type { Seed } from './seed';

/** What was built of the app, by the days since. */
const BUILDS: Record<string, [daysAgo: number, Omit<BuildRecord, 'id' | 'time'>]> = {
  third: [18, { backend: true, frontend: { web: true, ios: true, android: true }, release: { version: environment.version } }],
  second: [88, { backend: false, frontend: { web: true, ios: false, android: true }, release: { version: '3.0.12' } }],
  first: [131, { backend: true, frontend: { web: true, ios: false, android: false }, release: { version: '3.0.4' } }],
};

/** What the maker knows of the demo business: its app is in one store and waits for the other. */
export const seedMaker: Seed = async ({ maker, clock }) => {
  const { zuvoId, appId, appName, version } = environment;
  // version comes from the environment, as it does for the build third, so the index and the
  // newest build agree. The two older builds carry fixed numbers.
  const index: Omit<AppIndexRecord, 'id'> = {
    submitted: true,
    androidDeployed: true,
    iosDeployed: false,
    iosBuildPendingRelease: true,
    version,
    email: 'director@quellon.example',
    uid: zuvoId,
  };
  // The plus turns the date into milliseconds, from which the days are taken off.
  const ago = (days: number) => new Date(+clock.now() - days * DAY);
  // Dated 131 days back like the build first, so move the two together.
  const welcome: Omit<MakerSupportMessage, 'id'> = {
    type: 'text',
    content: 'Welcome, and congratulations on your app! Write to us here whenever something is unclear.',
    uid: zuvoId,
    name: 'Noor from Zuvora',
    profileImage: null,
    sentAt: ago(131),
    storeLid: null,
    userUid: 'zuvora',
  };
  await maker.batch((batch) => {
    batch.replace(appIndexPath(zuvoId), index);
    // Spreads DISPLAY into a new object, so the shared constant stays unchanged when appstoreId is
    // set.
    batch.replace(displayConfigPath(zuvoId), { config: { ...DISPLAY, appstoreId: '6479120385' } });
    // The key ends the path and the number of days becomes time: third is dated 18 days back.
    for (const [id, [days, build]] of Object.entries(BUILDS)) batch.replace(`${buildsPath(zuvoId)}/${id}`, { ...build, time: ago(days) });
    batch.replace(`${makerMessagesPath(zuvoId)}/welcome`, welcome);
    // The end of the path and linkId are the same word; keep them equal.
    batch.replace(`${APP_LINK.path}/quellon`, {
      ...APP_LINK.blank(),
      appId,
      appName,
      linkId: 'quellon',
      uid: zuvoId,
      description: 'Book classes, pay for your pass and see who trains with you, in Brunswick and Richmond.',
    });
  });
};
