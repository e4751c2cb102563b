import { PRODUCT } from '../records/product';
import { PRODUCT_OPTION } from '../records/product-option';
import { orderedCopy, percentageOff, priceOf } from './price';

describe('price of a product', () => {
  it('includes the chosen options, times the quantity', () => {
    expect(priceOf({ basePrice: 10 }, [{ price: 2.5 }], 3)).toBe(37.5);
    expect(priceOf({ basePrice: 0.1 }, [{ price: 0.2 }], 1)).toBe(0.3);
    expect(priceOf({ basePrice: 1.005 }, [], 1)).toBe(1.01);
  });

  it.each([
    [12, 15, 20],
    [7, 10, 30],
    [15, 20, 25],
    [9.1, 10, 9],
    [9.7, 10, 3],
    [2, 3, 34],
    [5, null, 0],
  ])('shows %d instead of %s as %d%% off', (basePrice, preMarkdownPrice, off) =>
    expect(percentageOff({ basePrice, preMarkdownPrice })).toBe(off),
  );

  it('is fixed in the copy that goes into the cart', () => {
    const product = { ...PRODUCT.blank(), id: 'shirt', basePrice: 10, price: 10, options: ['s', 'l'], imageUrls: ['front'] };
    const large = { ...PRODUCT_OPTION.blank(), id: 'l', price: 2.5, active: true };
    const copy = orderedCopy(product, [large]);
    product.imageUrls.push('back');
    expect(copy).toMatchObject({ id: 'shirt', price: 12.5, basePrice: 10, options: [large], imageUrls: ['front'] });
  });
});
