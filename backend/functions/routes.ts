import { FRIEND_ROUTES } from './friends';
import type { Route } from './route';
import { USER_ROUTES } from './users';

export const ROUTES: readonly Route[] = [...USER_ROUTES, ...FRIEND_ROUTES];
