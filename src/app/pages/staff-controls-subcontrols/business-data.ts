import { ASSET_KINDS } from '../../../records/asset-kinds';
import { NOTIFICATION } from '../../../records/notification';
import { NOTIFICATION_PROGRAM } from '../../../records/notification-program';

/** Programmes stay: phones are signed up for them. */
const published = ASSET_KINDS.filter(({ method, path }) => method === 'add' && path !== NOTIFICATION_PROGRAM.path);

/** The collections of what staff have set up. What customers have done (orders, bookings, submissions) is not among them. */
export const BUSINESS_DATA: readonly string[] = [...new Set([...published.map(({ path }) => path), NOTIFICATION.path, 'groups'])];
