import { page } from './page';

export const bookings = [
  // Before the pages of single bookables, whose ids these would be.
  page('bookables/manager', () => import('../pages/bookables-manager/bookables-manager.module'), 'staff'),
  page('bookables/manager/:bid', () => import('../pages/bookables-manager-crud/bookables-manager-crud.module'), 'staff'),

  page('bookables', () => import('../pages/bookables/bookables.module')),
  page('groups', () => import('../pages/bookable-groups/bookable-groups.module')),
  page('groups/:gid', () => import('../pages/bookable-group/bookable-group.module')),
  page(['bookables/:bid', 'groups/:gid/:bid'], () => import('../pages/bookables-select/bookables-select.module')),
  page('bookables/:bid/:biid/newbooking', () => import('../pages/bookings-crud/bookings-crud.module'), 'signed in'),
  page('bookings', () => import('../pages/bookings/bookings.module'), 'signed in'),
  page('staffDetailBooking', () => import('../pages/staff-detail-booking/staff-detail-booking.module')),

  page('bookings/manager', () => import('../pages/bookings-staff/bookings-staff.module'), 'staff'),
  page('bookings/report', () => import('../pages/report-bookings/report-bookings.module'), 'manager'),

  page('bookableGroupsManager', () => import('../pages/bookable-groups-manager/bookable-groups-manager.module'), 'staff'),
  page('bookableGroupsManager/:bgid', () => import('../pages/bookable-groups-manager-crud/bookable-groups-manager-crud.module'), 'staff'),
];
