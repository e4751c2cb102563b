import { blankStaffTask, staffTasksPath } from '../../../records/staff-task';
import { HOUR } from '../../../rules/duration';
import { settled, showPage } from '../../testing';
import { CrmIndexPageModule } from './crm-index.module';
import { CrmIndexPage } from './crm-index.page';

const task = (uid: string, name: string, hours: number | null, complete = false) => ({
  [`${staffTasksPath(uid)}/${name}`]: { ...blankStaffTask(), name, complete, dueTime: hours && new Date(Date.now() + hours * HOUR) },
});

test('the open tasks of all customers, the most urgent first, until they are done', async () => {
  const stored = {
    ...task('ben', 'card', -48),
    ...task('cleo', 'course', 30),
    ...task('ben', 'write', null),
    ...task('ben', 'done', 1, true),
  };
  const { page, text, database, fixture } = await showPage(CrmIndexPageModule, CrmIndexPage, {}, stored, { roles: ['staff'] });
  expect(page.tasks.map((one) => `${page.uidOf(one)} ${one.name}`)).toEqual(['ben write', 'ben card', 'cleo course']);
  expect(text()).toMatch(/card.*2 days ago.*course.*in a day/);
  for (const one of page.tasks) await page.complete(one);
  await settled();
  fixture.detectChanges();
  expect([database.read(`${staffTasksPath('ben')}/card`), text()]).toEqual([
    expect.objectContaining({ name: 'card', complete: true }),
    expect.stringContaining('no outstanding "User Tasks"'),
  ]);
});
