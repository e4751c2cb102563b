import type { PageRow } from './page';

export const subscriptionDesk: PageRow[][] = [];
