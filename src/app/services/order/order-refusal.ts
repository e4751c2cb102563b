import type { CheckedLine } from '../../../rules/stock';

/** Why no order was written: 99 when lines have sold out, 101 when the stock could not be checked. */
export class OrderRefusal extends Error {
  constructor(
    readonly code: 99 | 101,
    /** For 99 the whole cart; what is sold out is not `verified`. */
    readonly verifiedCart: CheckedLine[] = [],
  ) {
    super(code === 99 ? 'Items of the cart have sold out.' : 'The stock could not be checked.');
  }
}
