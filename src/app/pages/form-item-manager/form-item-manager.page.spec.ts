/*
 * Opens the question modal once as staff who add a question and once as a developer who edits a
 * stored one. The tests read the rendered text as well as the item, because the modal works on the
 * very object it is given.
 */
import { FORM_ITEM_TYPES, type FormItem, ITEM_KEYS, newFormItem } from '../../../records/form-item';
import { showPage } from '../../testing';
import { FormItemManagerPageModule } from './form-item-manager.module';
import { FormItemManagerPage } from './form-item-manager.page';

const open = (inputs: Record<string, unknown>, roles: ('staff' | 'developer')[] = ['staff']) =>
  showPage(FormItemManagerPageModule, FormItemManagerPage, {}, {}, { inputs, roles });

test('a new question asks how it is answered, and each kind shows only settings that it has', async () => {
  const { page, text, element } = await open({ mode: 'add' });
  expect(text()).toContain('How is it answered?');
  expect(page.subjectFormItem().id).toHaveLength(20);
  // Collects rows such as "range max" from one page while it goes through the types. Each of them
  // must be listed in ITEM_KEYS for its type; the last expectation keeps an empty collection from
  // passing.
  const shown = FORM_ITEM_TYPES.flatMap((type) => {
    page.choose(type);
    expect(text()).not.toContain('How is it answered?');
    return [...element.querySelectorAll('app-item-setting')].map((row) => `${type} ${row.getAttribute('key')}`);
  });
  expect(ITEM_KEYS.map(({ on, keyName }) => `${on} ${keyName}`)).toEqual(expect.arrayContaining(shown));
  expect(shown).toEqual(expect.arrayContaining(['radio_select radio_options', 'checkbox_select checkbox_options', 'range max']));
});

test('a developer finds everything that is stored, and a renamed property is warned of', async () => {
  const stored: FormItem = {
    ...newFormItem(null),
    name: 'Pages',
    type: 'radio_select',
    configurations: [{ key: 'radio_options', value: ['a, b'] }],
  };
  const { page, text, world } = await open({ mode: 'edit', form: stored, recorded: 'replace_name' }, ['developer']);
  expect(stored.id).toHaveLength(20);
  expect(text()).toContain('Advanced');
  expect(text()).not.toContain('Records that exist');
  // The recorded key was computed while the name was "Pages" and does not follow a plain property,
  // so it stays "pages" and now differs from the key of the new name.
  stored.name = 'Leaves';
  expect(text()).toContain('Records that exist keep this answer as "pages".');

  world.answers['FormItemConfigurationsPage'] = { role: 'edit', data: { key: 'placeholder', value: 'x' } };
  await page.configurations.edit(0);
  expect(world.opened[0].inputs).toMatchObject({ mode: 'edit', type: 'radio_select', configuration: { value: ['a, b'] } });
  expect(stored.configurations).toEqual([{ key: 'placeholder', value: 'x' }]);
});
