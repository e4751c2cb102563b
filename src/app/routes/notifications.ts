import type { PageRow } from './page';

export const notifications: PageRow[][] = [];
