import type { Stored } from './stored';

/** What the maker knows of this app: `users/{its id}` in the maker's database. */
export interface AppIndexRecord extends Stored {
  /** The owner has asked for the apps in the stores. */
  submitted: boolean;
  androidDeployed: boolean;
  iosDeployed: boolean;
  iosBuildPendingRelease: boolean;
  version: string;
  /** The owner's account with the maker. */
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

/** One time that the app was built and delivered. */
export interface BuildRecord extends Stored {
  time: Date;
  backend: boolean;
  frontend: { web: boolean; ios: boolean; android: boolean };
  release: { version: string };
}

/** The owner's wish for the apps in the stores, in the app's own database; the maker acts on it. */
export interface BuildSubmission {
  time: Date;
  message: 'its ready, build my app for ios & android';
  email: string;
  uid: string;
}

/** What help buttons ask for. */
export type HelpTopic =
  | 'bookables'
  | 'bookings'
  | 'checkout'
  | 'content'
  | 'crm'
  | 'discount'
  | 'features'
  | 'feedback'
  | 'forms'
  | 'hours'
  | 'integrations'
  | 'locations'
  | 'media'
  | 'navigation'
  | 'notes'
  | 'notifications'
  | 'pages'
  | 'products'
  | 'rewards'
  | 'sequences'
  | 'shipping'
  | 'store'
  | 'subscribables'
  | 'support'
  | 'theme'
  | 'user'
  | 'usergroups'
  | 'users'
  | 'webhooks';

/** Shows staff how to run the app. */
export interface Lesson extends Stored {
  title: string;
  /** "fundamentals" holds the lessons to begin with. */
  folder?: string;
  /** Help buttons open the lessons that carry their word. */
  tags?: string[];
  index: number;
  videoUrl?: string;
  markdown?: string;
}

/** What a version of the app has brought. */
export interface Release extends Stored {
  version: string;
  releaseNotes: string;
  releaseDate: Date;
  staffVideo?: string;
}

export const LESSONS = 'lessons';
export const RELEASES = 'releases';

export const appIndexPath = (app: string): string => `users/${app}`;
export const displayConfigPath = (app: string): string => `users/${app}/config/display`;
export const buildsPath = (app: string): string => `users/${app}/builds`;
export const submissionsPath = (app: string): string => `users/${app}/submissions`;
