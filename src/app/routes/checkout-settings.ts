import type { PageRow } from './page';

export const checkoutSettings: PageRow[][] = [];
