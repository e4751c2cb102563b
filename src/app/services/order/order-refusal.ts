import type { CheckedLine } from '../../../records/order';

const REASONS = {
  99: 'Items of the cart have sold out.',
  101: 'The stock could not be checked.',
  changed: 'The cart has been ordered or emptied in another window.',
};

/** Why no order was written. */
export class OrderRefusal extends Error {
  constructor(
    readonly code: keyof typeof REASONS,
    /** For 99 the whole cart; what is sold out is not `verified`. */
    readonly verifiedCart: CheckedLine[] = [],
  ) {
    super(REASONS[code]);
  }
}
