import { TestBed } from '@angular/core/testing';

import { blankTracker } from '../../../records/inventory';
import { PRODUCT } from '../../../records/product';
import { PRODUCT_OPTION } from '../../../records/product-option';
import { userPath } from '../../../records/user';
import { setScene, settled } from '../../testing';
import { MenuItemDetailsPageModule } from '../menu-item-details/menu-item-details.module';
import { MenuItemOptionsSelectPage } from './menu-item-options-select.page';

test('answers every option with the choice, and offers no combination that has run out', async () => {
  const option = (id: string, category: string) => ({
    [`${PRODUCT_OPTION.path}/${id}`]: { ...PRODUCT_OPTION.blank(), name: id, category },
  });
  const stored = { [userPath('anna')]: { activeLocation: 'north' }, ...option('small', 'size'), ...option('red', 'colour') };
  await setScene(stored, {}, [MenuItemDetailsPageModule]);
  const fixture = TestBed.createComponent(MenuItemOptionsSelectPage);
  const tracker = { ...blankTracker('t', 'north'), type: 'option' as const, options: ['small', 'red'] };
  fixture.componentRef.setInput('item', { ...PRODUCT.blank(), options: ['small', 'red'], inventoryTrackers: [tracker] });
  fixture.autoDetectChanges();
  await settled();
  const page = fixture.componentInstance;
  const close = vi.spyOn(page.result, 'close').mockResolvedValue();
  page.choice.set(['small']);
  fixture.detectChanges();
  expect(fixture.nativeElement.textContent.match(/Out of Stock/g)).toHaveLength(1);
  await page.save();
  expect(close).toHaveBeenCalledWith('save', [
    expect.objectContaining({ id: 'small', active: true }),
    expect.objectContaining({ id: 'red', active: false }),
  ]);
});
