import { TestBed } from '@angular/core/testing';

import { savedItemsPath } from '../../../records/saved-item';
import { SaveItemsService } from '../../services/saveItems/saveItems.service';
import { settled, showPage } from '../../testing';
import { SavedItemsPage } from './saved-items.page';
import { SavedItemsPageModule } from './saved-items.module';

test('a visitor has none', async () => {
  const { text } = await showPage(SavedItemsPageModule, SavedItemsPage, {}, {}, { user: null });
  expect(text()).toContain('None saved');
});

test('bookmarks are listed by kind, and each one is deleted alone', async () => {
  const { page, element, text, world, database } = await showPage(SavedItemsPageModule, SavedItemsPage, { type: 'form' });
  expect(text()).toContain('None saved');
  const items = TestBed.inject(SaveItemsService);
  const form = { id: 'f7', name: 'health check' };
  items.saveForm(form);
  items.saveForm(form); // a double tap
  items.saveProduct({ id: 'p1', title: 'steel bottle' });
  await settled();
  expect(page.savedItems).toMatchObject([form]);
  await database.replace(`${savedItemsPath('anna')}/b`, { ...form, type: 'form' }); // from a second device
  await settled();
  expect(text()).toContain('Health Check');

  const press = async (sure: boolean) => {
    world.answers = { Delete: sure };
    element.querySelector('app-record-card ion-button')!.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }));
    await settled();
    return page.savedItems?.length;
  };
  expect([await press(false), await press(true)]).toEqual([2, 1]);
  expect(items.isSaved(items.savedForms!, 'f7')).toBe(true);
});
