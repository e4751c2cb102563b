import { TestBed } from '@angular/core/testing';

import { FORM } from '../../../records/form';
import { customerFormsPath, FORM_SUBMISSIONS, type FormSubmission, newSubmission } from '../../../records/form-submission';
import { LOCATION } from '../../../records/location';
import { blankUser } from '../../../records/user';
import { OWN_SOURCE } from '../../services/database/database.service';
import { settled, showPage } from '../../testing';
import { FormPosPageModule } from './form-pos.module';
import { FormPosPage } from './form-pos.page';

test('a form that staff enter comes to their own desk and to the customer; a refused one stays in the window', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const submission = { ...newSubmission({ ...FORM.blank(), noReview: true }, 'log'), id: 'draft' };
  const { page, database, went } = await showPage(
    FormPosPageModule,
    FormPosPage,
    {},
    { 'users/anna': { activeLocation: 'north' }, [`${LOCATION.path}/north`]: LOCATION.blank() },
    { roles: ['staff'], inputs: { formSubmission: submission } },
  );
  const close = vi.spyOn(page.result, 'close').mockResolvedValue();
  vi.spyOn(TestBed.inject(OWN_SOURCE), 'commit').mockRejectedValueOnce(new Error('Refused.'));
  page.customer = { ...blankUser('bo', 'bo@quellon.test', new Date(0)), firstName: 'bo', lastName: 'ward' };
  await page.submitForm(page.customer);
  expect([close.mock.calls, went]).toEqual([[], []]);

  await Promise.all([page.submitForm(page.customer), page.submitForm(page.customer)]);
  await settled();
  const filed = { uid: 'bo', name: 'bo ward', email: 'bo@quellon.test', location: 'north', submitted: true };
  const [desk, ...others] = database.readList<FormSubmission>(FORM_SUBMISSIONS);
  expect([desk, others, went]).toMatchObject([filed, [], ['/forms']]);
  expect(database.readList<FormSubmission>(customerFormsPath('bo'))).toMatchObject([{ ...filed, id: desk.id }]);
});
