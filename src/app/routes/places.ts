import { page } from './page';

export const places = [
  page('location', () => import('../pages/details-location/details-location.module')),
  page('hours', () => import('../pages/details-hours/details-hours.module')),
  page('location/manager', () => import('../pages/details-location-set/details-location-set.module'), 'staff'),
  page('location/manager/:lid', () => import('../pages/details-location-set-crud/details-location-set-crud.module'), 'staff'),
  page('openinghours/manager', () => import('../pages/details-hours-set/details-hours-set.module'), 'staff'),
];
