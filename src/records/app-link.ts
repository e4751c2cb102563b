import type { RecordKind } from './kind';
import type { Stored } from './stored';

export const APP_LINK_MODES = ['indexredirect', 'platformauto'] as const;

/** A short address of the app, kept in the maker's database for all its apps. The maker's link service reads the rest. */
export interface AppLinkRecord extends Stored {
  mode: (typeof APP_LINK_MODES)[number];
  appIcon: null;
  appId: string | null;
  appName: string | null;
  appstoreId: null;
  date: null;
  description: string | null;
  firebaseProject: string | null;
  /** The last part of the address, unique over all apps. */
  linkId: string | null;
  links: never[];
  /** The app's own id at the maker. */
  uid: string | null;
}

export const APP_LINK: RecordKind<AppLinkRecord> = {
  path: 'links',
  noun: 'app link',
  title: 'linkId',
  list: 'controls/applink-manager',
  editor: 'controls/applink-manager',
  blank: () => ({
    id: null,
    mode: 'indexredirect',
    appIcon: null,
    appId: null,
    appName: null,
    appstoreId: null,
    date: null,
    description: null,
    firebaseProject: null,
    linkId: null,
    links: [],
    uid: null,
  }),
};
