import { TestBed } from '@angular/core/testing';

import { SaveItemsService } from '../../services/saveItems/saveItems.service';
import { settled, showPage } from '../../testing';
import { SavedItemsPage } from './saved-items.page';
import { SavedItemsPageModule } from './saved-items.module';

test('a visitor has none', async () => {
  const { text } = await showPage(SavedItemsPageModule, SavedItemsPage, {}, {}, { user: null });
  expect(text()).toContain('None saved');
});

test('bookmarks are listed by kind, and each one is deleted alone', async () => {
  const { page, element, text } = await showPage(SavedItemsPageModule, SavedItemsPage, { type: 'form' });
  expect(text()).toContain('None saved');
  const items = TestBed.inject(SaveItemsService);
  const form = { id: 'f7', name: 'health check' };
  items.saveForm(form);
  items.saveForm(form); // from a second device
  items.saveProduct({ id: 'p1', title: 'steel bottle' });
  await settled();
  expect(page.savedItems).toMatchObject([form, form]);
  expect(text()).toContain('Health Check');

  // The second half of a double tap finds the next bookmark under the finger.
  for (const detail of [1, 2]) {
    element
      .querySelector('app-record-card ion-button')!
      .dispatchEvent(new MouseEvent('click', { detail, bubbles: true, cancelable: true }));
    await settled();
  }
  expect(page.savedItems).toHaveLength(1);
  expect(items.isSaved(items.savedForms!, 'f7')).toBe(true);
});
