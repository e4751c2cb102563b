/*
 * Stores the demo's group collections and groups, then enters the demo accounts as members. A
 * membership is the group's own record copied under the member, so the groups have to be stored
 * before they are read back.
 */
import { GROUP_COLLECTION } from '../../src/records/group-collection';
import { membershipsPath, type GroupMembership } from '../../src/records/user';
import { USER_GROUP, type UserGroup } from '../../src/records/user-group';
import { add, type Seed } from './seed';

/**
 * The keys are the group ids that MEMBERS refers to. gold and students set showRequestJoin,
 * runners and prenatal set allowSelfAdd, and founders sets neither of them nor publiclyVisible.
 */
const GROUPS: Record<string, Partial<UserGroup>> = {
  gold: {
    name: 'gold members',
    description: 'Book two weeks ahead, bring a friend once a month and pay less for what you carry home.',
    collection: 'memberships',
    publiclyVisible: true,
    showRequestJoin: true,
  },
  students: {
    name: 'students',
    description: 'Show your student card at the desk and train for less before four in the afternoon.',
    collection: 'memberships',
    publiclyVisible: true,
    showRequestJoin: true,
  },
  runners: {
    name: "runners' club",
    description: 'Easy laps along Merri Creek. We meet on Tuesdays at six in front of the Brunswick studio.',
    collection: 'clubs',
    publiclyVisible: true,
    allowSelfAdd: true,
  },
  prenatal: {
    name: 'pre-natal',
    description: 'Gentle strength and breathing for the months before the birth, with a midwife in the room.',
    collection: 'clubs',
    publiclyVisible: true,
    allowSelfAdd: true,
  },
  founders: { name: 'founding members', description: 'With us since the first studio opened.', collection: 'memberships' },
};

/** Who belongs to what. */
const MEMBERS: Record<string, string[]> = {
  'demo-customer': ['runners'],
  'demo-staff': ['runners', 'founders'],
  'demo-manager': ['gold'],
  'demo-director': ['gold', 'founders'],
};

export const seedGroups: Seed = async ({ own }) => {
  await add(own, GROUP_COLLECTION, { memberships: { name: 'memberships' }, clubs: { name: 'clubs and courses' } });
  // Has to be finished before the batch, which reads these records from the database and not from
  // GROUPS.
  await add(own, USER_GROUP, GROUPS);
  await own.batch((batch) => {
    // Writes one record for each pair of account and group, so demo-staff gets runners and
    // founders. The cast would hide an id that is not in GROUPS from the compiler; keep the two
    // lists in step.
    for (const [uid, groups] of Object.entries(MEMBERS))
      for (const id of groups)
        batch.replace(`${membershipsPath(uid)}/${id}`, {
          ...own.read<UserGroup>(`${USER_GROUP.path}/${id}`),
          type: 'group',
        } as GroupMembership);
  });
};
