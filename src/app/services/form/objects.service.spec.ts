import { TestBed } from '@angular/core/testing';

import type { CustomObject, ObjectStorageKind } from '../../../records/custom-object';
import { FORM } from '../../../records/form';
import { newFormItem } from '../../../records/form-item';
import { optionsOf } from '../../../rules/answers';
import { filterQuery } from '../../../rules/objects';
import { setScene, settled } from '../../testing';
import { SignInService } from '../firebase/sign-in.service';
import { FormOptionsService } from './form-options.service';
import { ObjectsService } from './objects.service';

const books = (object_type: ObjectStorageKind | null) => ({
  ...FORM.blank(),
  id: 'books',
  object_type,
  object_property: 'replace_name' as const,
  items: [{ ...newFormItem('a'), name: 'No. pages', type: 'input_number' as const, value: 90 }],
});

test('records follow who is signed in, are filtered by any property and offered as options', async () => {
  const { database } = await setScene();
  const objects = TestBed.inject(ObjectsService);
  const form = books('user');
  await objects.save(form, null);
  form.items[0].value = 900;
  await objects.save(form, 'long');
  const path = 'users/anna/custom/user/books';
  expect(database.readList<CustomObject>(path).map((each) => each['no._pages'])).toEqual(expect.arrayContaining([90, 900]));

  const seen: (CustomObject[] | null)[] = [];
  const filter = { object_filter_id: '', object_filter_name: '', object_filter_byproperty: 'no._pages' };
  const long = filterQuery(form, { ...filter, object_filter_operator: '>=', object_filter_value: '100' });
  const reading = objects.list(form, long ?? {}).subscribe((found) => seen.push(found));
  await settled();
  expect(seen.at(-1)).toEqual([{ id: 'long', 'no._pages': 900 }]);

  const choice = { ...newFormItem('b'), type: 'radio_select' as const };
  const settings = { dynamic_radio_options_path: 'users/{uid}/custom/user/books', dynamic_radio_options_id_property: 'no._pages' };
  choice.configurations = Object.entries(settings).map(([key, value]) => ({ key, value }));
  const shown = structuredClone(choice);
  await TestBed.inject(FormOptionsService).fill([shown], [choice]);
  expect(optionsOf(shown)).toEqual(expect.arrayContaining([90, 900]));

  await TestBed.inject(SignInService).signOut();
  await settled();
  expect(seen.at(-1)).toBeNull();
  reading.unsubscribe();
  await expect(objects.save(form, null)).rejects.toThrow('You must create an account');
  await expect(objects.save(books(null), null)).rejects.toThrow('not set up');
});
