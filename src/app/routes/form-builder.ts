import type { PageRow } from './page';

export const formBuilder: PageRow[][] = [];
