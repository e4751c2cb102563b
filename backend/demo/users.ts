import { membershipsPath, roleMembership, userPath, type Role } from '../../src/records/user';
import { DEMO_ACCOUNTS } from './accounts';
import { portrait } from './pictures';
import type { Seed } from './seed';

const PEOPLE: Record<
  (typeof DEMO_ACCOUNTS)[number]['role'],
  { name: string; phone: string; location: string; roles: Role[]; look: Parameters<typeof portrait> }
> = {
  customer: {
    name: 'Mia Torres',
    phone: '491570006',
    location: 'brunswick',
    roles: [],
    look: ['#dfe9e6', '#5b3a29', '#e0ac8b', '#c9573c', 'long'],
  },
  staff: {
    name: 'Liam Walsh',
    phone: '491570156',
    location: 'brunswick',
    roles: ['staff'],
    look: ['#dbe6f1', '#c98a3b', '#f0c9a8', '#2f6f62', 'short'],
  },
  manager: {
    name: 'Priya Nair',
    phone: '491570157',
    location: 'richmond',
    roles: ['staff', 'manager'],
    look: ['#f1e4d8', '#20191a', '#b57a52', '#2f6f62', 'long'],
  },
  director: {
    name: 'Hannah Cole',
    phone: '491570158',
    location: 'brunswick',
    roles: ['staff', 'manager', 'director'],
    look: ['#eadff0', '#8a8f98', '#f0c9a8', '#34495e', 'long'],
  },
  developer: {
    name: 'Noah Kim',
    phone: '491570159',
    location: 'brunswick',
    roles: ['staff', 'developer'],
    look: ['#e6ecd8', '#1d1a1a', '#eac19c', '#4a4f59', 'short'],
  },
};

export const seedUsers: Seed = async ({ own, accounts }, files) => {
  await Promise.all(
    DEMO_ACCOUNTS.map(async ({ role, email, password }) => {
      const { name, phone, location, roles, look } = PEOPLE[role];
      const uid = `demo-${role}`;
      const photo = files.put(`users/${uid}/portrait`, portrait(...look), 'image/svg+xml');
      if (!accounts.find(email)) await accounts.create({ uid, email, password, displayName: name });
      await own.update(userPath(uid), { phone, photo: await photo, activeLocation: location, validatedEmail: true });
      for (const held of roles) await own.replace(`${membershipsPath(uid)}/${held}`, roleMembership(held));
    }),
  );
};
