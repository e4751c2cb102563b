import { TestBed } from '@angular/core/testing';

import { type CustomerNote, customerNotesPath, newNote } from '../../../records/customer-note';
import { FORM } from '../../../records/form';
import type { Inputs } from '../../services/overlays/overlays.service';
import { setScene } from '../../testing';
import { NotesIndexReorderPageModule } from './notes-index-reorder.module';
import { NotesIndexReorderPage } from './notes-index-reorder.page';

const PATH = customerNotesPath('anna');
const note = (id: string) => ({ ...newNote('customer', null, new Date()), id, title: `${id} goal` });

async function open(inputs: Inputs<NotesIndexReorderPage>) {
  const { database } = await setScene({ [`${PATH}/a`]: note('a'), [`${PATH}/b`]: note('b') }, {}, [NotesIndexReorderPageModule]);
  const fixture = TestBed.createComponent(NotesIndexReorderPage);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.autoDetectChanges();
  const page = fixture.componentInstance;
  const closed = vi.spyOn(page.result, 'close').mockResolvedValue();
  const rows = [...(fixture.nativeElement as HTMLElement).querySelectorAll('.panel ion-item')].map((row) => row.textContent?.trim());
  return { page, closed, rows, database };
}

test('notes are stored in their new order; one that is gone holds nothing up', async () => {
  const notes = [note('gone'), note('b'), note('a')];
  const { page, rows, closed, database } = await open({ notes });
  expect(rows).toEqual(['Gone Goal', 'B Goal', 'A Goal']);
  await page.save();
  expect(database.readList<CustomerNote>(PATH).map(({ id, index }) => [id, index])).toEqual([['a', 2], ['b', 1]]); // prettier-ignore
  expect(closed).toHaveBeenCalledOnce();
});

test('records of a form go back to the opener, shown by the properties that the form names', async () => {
  const objects = [{ id: 'x', name: 'mat', state: 'new' }, { id: 'y', name: { not: 'text' } }]; // prettier-ignore
  const form = { ...FORM.blank(), object_heading_property: 'name', object_subheading_property: 'state' };
  const { page, rows, closed } = await open({ objects, form });
  expect(rows).toEqual(['Matnew', 'none']);
  page.order().reverse();
  await page.save();
  expect(closed).toHaveBeenCalledWith('reorder', [objects[1], objects[0]]);
});
