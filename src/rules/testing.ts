import type { CartItem } from '../records/order';
import { PRODUCT, type Product } from '../records/product';
import { newLine } from './cart';
import { orderedCopy } from './price';

/** A cart line of a product without options. */
export const cartLine = (basePrice: number, quantity = 1, more: Partial<Product> = {}): CartItem =>
  newLine(orderedCopy({ ...PRODUCT.blank(), id: 'shirt', basePrice, ...more }, []), quantity);

/** For tests that play random stories: always the same few, or as many new ones as `STORIES` says. */
export const stories = (usual: number) =>
  process.env['STORIES'] ? { numRuns: Number(process.env['STORIES']) } : { numRuns: usual, seed: 1 };
