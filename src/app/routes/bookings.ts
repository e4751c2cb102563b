import { page } from './page';

export const bookings = [
  page('bookableGroupsManager', () => import('../pages/bookable-groups-manager/bookable-groups-manager.module'), 'staff'),
  page('bookableGroupsManager/:bgid', () => import('../pages/bookable-groups-manager-crud/bookable-groups-manager-crud.module'), 'staff'),
];
