import type { Stored } from './stored';

/** One customer or member of staff. The server writes the record once the account exists; the app fills in the rest. */
export interface UserRecord extends Stored {
  uid: string;
  email: string;
  /** Names are stored trimmed and in lower case, so that staff find them. */
  firstName: string | null;
  lastName: string | null;
  phone: string | null;
  photo: string | null;
  activeLocation: string | null;
  stripeCustomerId: string | null;
  lastPurchase: Date | null;
  signedUp: Date;
  /** The version of the app that the user ran last. */
  version: string | null;
  validatedEmail: boolean;
  /** True while somebody who was imported has not chosen a password yet. */
  passwordUnknown: boolean;
  import: boolean;
  source: string | null;
}

/** The id of the document alone decides what its holder belongs to; the other fields are for display. */
export interface GroupMembership extends Stored {
  name: string;
  index: number;
  type?: 'group' | 'subscription' | 'notifications';
}

export const ROLES = ['staff', 'manager', 'director', 'developer'] as const;
export type Role = (typeof ROLES)[number];
/** Whoever holds one of these works here; "developer" alone does not. */
export const TEAM: readonly Role[] = ['staff', 'manager', 'director'];

/** Roles, and the notices of a location's staff. */
export const givesPower = (groupId: string): boolean => ROLES.some((role) => role === groupId) || groupId.startsWith('staff-');

export interface UserBadges {
  newSupportMessages?: number;
  newVersion?: boolean;
}

/** The picture of whoever has chosen none. */
export const DEFAULT_PHOTO = '/assets/person.svg';

export const USERS = 'users';
export const userPath = (uid: string) => `${USERS}/${uid}`;
export const membershipsPath = (uid: string) => `users/${uid}/groups`;
export const badgesPath = (uid: string) => `users/${uid}/badges/badges`;

export const blankUser = (uid: string, email: string, signedUp: Date): UserRecord => ({
  id: uid,
  uid,
  email,
  firstName: null,
  lastName: null,
  phone: null,
  photo: null,
  activeLocation: null,
  stripeCustomerId: null,
  lastPurchase: null,
  signedUp,
  version: null,
  validatedEmail: false,
  passwordUnknown: false,
  import: false,
  source: null,
});

export const roleMembership = (role: Role): GroupMembership => ({ id: role, name: role, index: 1001, type: 'group' });
