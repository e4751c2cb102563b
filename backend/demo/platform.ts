/*
 * Writes three records to the platform's store in one batch, not to the business's own: the app
 * index, the display config and the app link. Names, ids and version come from the environment and
 * change with it, but the link's id is fixed.
 */
import { environment } from '../../src/environments/environment';
import { APP_LINK } from '../../src/records/app-link';
import { type AppIndexRecord, appIndexPath, type DisplayConfig, displayConfigPath } from '../../src/records/platform-app';
import type { Seed } from './seed';

/** What the maker's platform knows of the demo business: its app is in one store and waits for the other. */
export const seedPlatform: Seed = async ({ platform }) => {
  const { zuvoId, appId, appName, version, firebaseConfig } = environment;
  const index: Omit<AppIndexRecord, 'id'> = {
    submitted: true,
    androidDeployed: true,
    iosDeployed: false,
    iosBuildPendingRelease: true,
    version,
    email: 'director@quellon.example',
    uid: zuvoId,
  };
  // The display config gets the name in lower case, while the app link below keeps the
  // environment's spelling.
  const config: DisplayConfig = { appName: appName.toLowerCase(), appstoreId: '6479120385', appId, firebasePid: firebaseConfig.projectId };
  await platform.batch((batch) => {
    batch.replace(appIndexPath(zuvoId), index);
    batch.replace(displayConfigPath(zuvoId), { config });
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
