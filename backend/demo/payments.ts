import { LOCAL_KEY, PUBLISHABLE_KEY } from '../../src/records/payment';
import type { Seed } from './seed';

/** Card payments work from the start, through the provider's stand-in. */
export const seedPayments: Seed = ({ own }) => own.replace(PUBLISHABLE_KEY, { publishableKey: LOCAL_KEY });
