import type { LinkedRecord } from '../../../rules/record-links';
import { showPage } from '../../testing';
import { StaffControlsAutoAddMenuPageModule } from './staff-controls-auto-add-menu.module';
import { StaffControlsAutoAddMenuPage } from './staff-controls-auto-add-menu.page';

test.each([
  ['Forms', ['all', 'container', 'specific']],
  ['Objects', ['all', 'specific']],
] as const)('a link to the collection of %s is offered where it leads to a page', async (kind, offered) => {
  const record: LinkedRecord = { kind, id: 'a', name: 'A', containerId: 'b', containerName: 'B' };
  const { page } = await showPage(StaffControlsAutoAddMenuPageModule, StaffControlsAutoAddMenuPage, {}, {}, { inputs: { record } });
  expect(page.questions[0].options.map(({ value }) => value)).toEqual(offered);
});
