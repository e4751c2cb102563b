import { environment } from '../../../environments/environment';
import type { UserRecord } from '../../../records/user';

/** Whether somebody looks after the library for its maker. All others only take from it. */
export const isMaker = (user: Pick<UserRecord, 'email'> | null): boolean =>
  !!environment.makerAccountEmail && user?.email === environment.makerAccountEmail;
