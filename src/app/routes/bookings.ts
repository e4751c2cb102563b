import { page } from './page';

export const bookings = [
  // Before the pages of single bookables, whose ids these would be.
  page('bookables/manager', () => import('../pages/bookables-manager/bookables-manager.module'), 'staff'),
  page('bookables/manager/:bid', () => import('../pages/bookables-manager-crud/bookables-manager-crud.module'), 'staff'),
  page('bookableGroupsManager', () => import('../pages/bookable-groups-manager/bookable-groups-manager.module'), 'staff'),
  page('bookableGroupsManager/:bgid', () => import('../pages/bookable-groups-manager-crud/bookable-groups-manager-crud.module'), 'staff'),
];
