import { blankStatus } from '../../../records/checkout-settings';
import { FORM, FORM_SETTINGS } from '../../../records/form';
import {
  customerFormsPath,
  FORM_SUBMISSION_ARCHIVE,
  FORM_SUBMISSIONS,
  type FormSubmission,
  newSubmission,
} from '../../../records/form-submission';
import { blankStaffDisplay } from '../../../records/staff-display';
import { settled, showPage } from '../../testing';
import { FormReviewPageModule } from './form-review.module';
import { FormReviewPage } from './form-review.page';

const sent = (id: string, status: string, more: object = {}) => {
  const submission = newSubmission({ ...FORM.blank(), name: `${id} form` }, 'health');
  const known = { status, uid: 'bo', name: 'bo ward', location: 'north', submissionTime: new Date(0), ...more };
  return { [`${FORM_SUBMISSIONS}/${id}`]: { ...submission, ...known }, [`${customerFormsPath('bo')}/${id}`]: { ...submission, ...known } };
};

test('submissions are counted, worked off and archived; nonsense of a customer hides none of them', async () => {
  const nonsense = { name: { a: 1 }, profileImage: [], status: { b: 2 }, form: { items: [], name: [null] } };
  const { page, text, database } = await showPage(
    FormReviewPageModule,
    FormReviewPage,
    {},
    {
      'users/anna': { activeLocation: 'north' },
      'staffDisplay/north': blankStaffDisplay(),
      [FORM_SETTINGS.path]: { formStatus: ['new', 'read', 'answered'].map((name) => ({ ...blankStatus(), name })) },
      ...sent('old', 'new'),
      ...sent('young', 'answered', { submissionTime: new Date(5) }),
      ...sent('forged', 'new', { ...nonsense, submissionTime: new Date(9) }),
      ...sent('formless', 'new', { form: null }),
      ...sent('elsewhere', 'new', { location: 'south' }),
    },
    { roles: ['staff'] },
  );
  const listed = () => page.desk.records?.map(({ id, status }) => [id, status]);
  expect(listed()).toEqual([['forged', nonsense.status], ['young', 'answered'], ['old', 'new']]); // prettier-ignore
  expect(text()).toMatch(/Answered - Bo Ward ?young form.*New - Bo Ward ?old form/);
  expect(database.read('staffDisplay/north')).toMatchObject({ formStatus: [2, 0, 1] }); // as stored, with what can't be listed

  const [, young, old] = page.desk.records as FormSubmission[];
  await Promise.all([page.desk.advance(young), page.desk.advance(young), page.desk.advance(old)]);
  await settled();
  expect([listed()?.slice(1), database.read(`${customerFormsPath('bo')}/old`)]).toMatchObject([[['old', 'read']], { status: 'read' }]);
  await page.archiveAll();
  await settled();
  expect(listed()).toEqual([]);
  const archived = database.readList<FormSubmission>(FORM_SUBMISSION_ARCHIVE).map(({ status }) => status);
  expect(archived).toHaveLength(3);
  expect(archived).toEqual(expect.arrayContaining(['answered', 'read', nonsense.status]));
});
