import { environment } from '../../src/environments/environment';
import {
  type AppIndexRecord,
  appIndexPath,
  type DisplayConfig,
  displayConfigPath,
  LESSONS,
  type Release,
  RELEASES,
} from '../../src/records/maker-app';
import { ASSETS } from '../../src/records/maker-asset';
import { PACKAGES } from '../../src/records/maker-package';
import type { Context } from '../context';
import { LESSON_TEXTS } from './lessons';
import { LIBRARY, LIBRARY_PACKAGES } from './library';

const NOTES: Record<string, Omit<Release, 'id'>> = {
  '3-0-19': {
    version: '3.0.19',
    releaseDate: new Date('2026-12-14T02:00:00Z'),
    releaseNotes: 'Customers keep what they have typed when the connection breaks. Reports open faster for businesses with a long history.',
  },
  '3-0-12': {
    version: '3.0.12',
    releaseDate: new Date('2026-10-05T02:00:00Z'),
    releaseNotes: 'Weekly classes keep their time when the clocks change. Forms can be previewed on the size of a phone.',
  },
};

/** What the maker knows of a new business. */
const INDEX: Omit<AppIndexRecord, 'id'> = {
  submitted: false,
  androidDeployed: false,
  iosDeployed: false,
  iosBuildPendingRelease: false,
  version: environment.version,
  email: '',
  uid: environment.zuvoId,
};

/** The store gives an app its id when it is first sent there. */
export const DISPLAY: DisplayConfig = {
  appName: environment.appName.toLowerCase(),
  appstoreId: '',
  appId: environment.appId,
  firebasePid: environment.firebaseConfig.projectId,
};

/** Stands in for the app's maker: lessons, releases and the library, which every business finds there from its first start. */
export async function openMaker({ maker }: Pick<Context, 'maker'>): Promise<void> {
  if (maker.readList(LESSONS).length) return;
  await maker.batch((batch) => {
    for (const lesson of LESSON_TEXTS) batch.replace(`${LESSONS}/${lesson.id}`, lesson);
    for (const [id, release] of Object.entries(NOTES)) batch.replace(`${RELEASES}/${id}`, { ...release, id });
    for (const [id, asset] of Object.entries(LIBRARY)) batch.replace(`${ASSETS}/${id}`, asset);
    for (const [id, offer] of Object.entries(LIBRARY_PACKAGES)) batch.replace(`${PACKAGES}/${id}`, offer);
    const { zuvoId } = environment;
    if (maker.read(appIndexPath(zuvoId))) return; // the demo business is in the stores already
    batch.replace(appIndexPath(zuvoId), INDEX);
    batch.replace(displayConfigPath(zuvoId), { config: DISPLAY });
  });
}
