import type { PageRow } from './page';

export const navigation: PageRow[][] = [];
