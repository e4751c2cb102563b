import type { PageRow } from './page';

export const media: PageRow[][] = [];
