import { FORM } from '../../../records/form';
import { showPage } from '../../testing';
import { FormManagerPageModule } from './form-manager.module';
import { FormManagerPage } from './form-manager.page';

const forms = {
  questionnaire: { noReview: false, object: false },
  diary: { noReview: true, object: false },
  notices: { noReview: false, object: true, object_type: 'staff_display' },
  goals: { noReview: false, object: true, object_type: 'user' },
};
const stored = Object.fromEntries(
  Object.entries(forms).map(([name, kind], index) => [`${FORM.path}/${name}`, { ...FORM.blank(), ...kind, name, index }]),
);

test('forms are listed by their type, which an address without one leaves as it was', async () => {
  const { page, query, went } = await showPage(FormManagerPageModule, FormManagerPage, {}, stored, { query: { type: 'tool' } });
  const listed = () => [page.title, page.list.shown.map(({ name }) => name).join()];
  expect(listed()).toEqual(['Tool Forms', 'diary']);
  page.list.add();
  await query({ type: 'object' });
  expect(listed()).toEqual(['Object Forms', 'notices,goals']);
  expect(page.list.shown.map(page.isKeptByStaff)).toEqual([true, false]);
  await query({});
  expect(listed()[0]).toBe('Object Forms');
  await query({ type: 'submittable' });
  expect(listed()).toEqual(['Submittable Forms', 'questionnaire']);
  await query({ type: 'other' });
  expect(listed()).toEqual(['Other Forms', Object.keys(forms).join()]);
  expect(went).toEqual(['/form-manager/add?type=tool']);
});
