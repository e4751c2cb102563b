import type { PageRow } from './page';

export const places: PageRow[][] = [];
