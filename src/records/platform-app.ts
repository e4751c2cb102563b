import type { Stored } from './stored';

/** What the maker's platform knows of this app: `users/{its id}` in the platform's database. */
export interface AppIndexRecord extends Stored {
  /** The owner has asked for the apps in the stores. */
  submitted: boolean;
  androidDeployed: boolean;
  iosDeployed: boolean;
  iosBuildPendingRelease: boolean;
  version: string;
  /** The owner's account on the platform. */
  email: string;
  uid: string;
}

/** The app as the stores know it. */
export interface DisplayConfig {
  appName: string;
  appstoreId: string;
  /** The bundle id. */
  appId: string;
  firebasePid: string;
}

export const appIndexPath = (app: string): string => `users/${app}`;
export const displayConfigPath = (app: string): string => `users/${app}/config/display`;
