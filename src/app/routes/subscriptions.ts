import type { PageRow } from './page';

export const subscriptions: PageRow[][] = [];
