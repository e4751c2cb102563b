import { TestBed } from '@angular/core/testing';

import { FORM } from '../../../records/form';
import { newFormItem } from '../../../records/form-item';
import { customerFormsPath, type FormSubmission, newSubmission } from '../../../records/form-submission';
import { UserDetailService } from '../../services/userDetail/userDetail.service';
import { type Options, settled, showPage } from '../../testing';
import { FormSubmissionDetailPageModule } from '../form-submission-detail/form-submission-detail.module';
import { FormSubmissionDetailPage } from '../form-submission-detail/form-submission-detail.page';
import { FormsMyPageModule } from './forms-my.module';
import { FormsMyPage } from './forms-my.page';

const form = (name: string, more = {}) => ({ ...FORM.blank(), name, ...more });
const sent = (formId: string, day: number, more: Partial<FormSubmission> = {}) => ({
  ...newSubmission(form(formId, { collection: 'training' }), formId),
  uid: 'anna',
  submissionTime: new Date(2026, 4, day),
  ...more,
});
const MINE = customerFormsPath('anna');
const RECORDS = {
  [`${FORM.path}/log`]: form('Log', { analysisUrls: ['/chart?message=weights'] }),
  [`${FORM.path}/bests`]: form('Bests', { object: true }),
  ...Object.fromEntries(Array.from({ length: 11 }, (_, day) => [`${MINE}/log-${day}`, sent('log', day + 1)])),
  [`${MINE}/health`]: sent('health', 20, { formGroupId: null }),
  [`${MINE}/broken`]: { ...sent('health', 21), form: 'nonsense' },
};
const show = (params = {}, options: Options = {}) => showPage(FormsMyPageModule, FormsMyPage, params, RECORDS, options);
const listed = ({ myForms }: FormsMyPage) => myForms?.map(({ id }) => id);

test('customers see their latest forms: all, of one form with its charts, or of a collection', async () => {
  const all = await show({}, { answers: { Silter: 'Log' } });
  expect([listed(all.page)?.slice(0, 2), all.page.optionIcon, all.page.forms?.map(({ id }) => id)]).toEqual([
    ['health', 'log-10'],
    'search',
    ['log'],
  ]);
  await all.page.handleOption();
  await settled();
  expect(all.went).toEqual(['/myforms/form/log']);

  TestBed.resetTestingModule();
  const one = await show({ fsfid: 'log' });
  expect([listed(one.page)?.length, one.page.optionIcon, one.page.returnUtilityRoute()]).toEqual([10, 'flag', '/forms/log']);

  TestBed.resetTestingModule();
  const group = await show({ fsgid: 'training' });
  expect([listed(group.page)?.[0], group.page.optionIcon, group.page.returnUtilityRoute()]).toEqual(['log-10', null, null]);
});

test('a submission shows its answers, and is deleted only by whoever sent it', async () => {
  const items = [
    { ...newFormItem('a'), name: 'Place', type: 'location' as const, value: '-37.7,144.9' },
    { ...newFormItem('b'), name: 'Done', type: 'toggle' as const, value: false },
  ];
  const open = async (uid: string) => {
    const scene = await showPage(
      FormSubmissionDetailPageModule,
      FormSubmissionDetailPage,
      {},
      { [`${MINE}/x`]: sent('log', 1) },
      {
        providers: [
          {
            provide: UserDetailService,
            useValue: { selectedFormSubmission: { ...sent('log', 1), uid, id: 'x', form: form('Log', { items }) } },
          },
        ],
      },
    );
    return scene;
  };
  const { page, text, world, database } = await open('anna');
  expect([text(), page.mine]).toEqual([expect.stringContaining('WorkingPlace-37.7,144.9Donenot provided'), true]);
  await page.viewLocation({ lat: -37.7, lng: 144.9 });
  expect(world.opened).toEqual([{ page: 'FormItemLocationPickerPage', inputs: { lat: -37.7, lng: 144.9, zoom: 10, mode: 'view' } }]);
  await page.deleteFormSubmission();
  expect(database.readList(MINE)).toEqual([]);

  TestBed.resetTestingModule();
  expect((await open('ben')).page.mine).toBe(false);
});
