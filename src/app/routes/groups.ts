import { page } from './page';

const segments = ['usergroups/manager/members/:gid', 'contentEngagement/:cid', 'rewardActivity/:rpid'];
const analyses = ['cartItemAnalysis', 'timeInactiveAnalysis', 'lastPurchaseAnalysis'];

export const groups = [
  page('group/:gid', () => import('../pages/user-show-group/user-show-group.module')),
  page(['mygroups', 'mygroups/:cid', 'userShowGroups'], () => import('../pages/user-show-groups/user-show-groups.module')),
  page('mygroupcollections', () => import('../pages/user-show-group-collections/user-show-group-collections.module')),
  page('usergroups/manager', () => import('../pages/user-staff-manage-groups/user-staff-manage-groups.module'), 'staff'),
  page('usergroups/manager/:ugid', () => import('../pages/user-staff-manage-groups-crud/user-staff-manage-groups-crud.module'), 'staff'),
  page(
    [...segments, ...analyses],
    () => import('../pages/user-staff-manage-groups-members/user-staff-manage-groups-members.module'),
    'staff',
  ),
  page(
    'user-group-collection-manager',
    () => import('../pages/user-group-collection-manager/user-group-collection-manager.module'),
    'staff',
  ),
  page(
    'user-group-collection-manager/:ugcid',
    () => import('../pages/user-group-collection-manager-crud/user-group-collection-manager-crud.module'),
    'staff',
  ),
];
