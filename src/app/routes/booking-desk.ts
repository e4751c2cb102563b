import type { PageRow } from './page';

export const bookingDesk: PageRow[][] = [];
