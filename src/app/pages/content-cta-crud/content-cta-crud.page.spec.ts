import { By } from '@angular/platform-browser';

import { type ContentCta, newCta } from '../../../records/content';
import { JoinedGroupRowComponent } from '../../components/rows/container-rows';
import { showPage } from '../../testing';
import { ContentCtaCrudPageModule } from './content-cta-crud.module';
import { ContentCtaCrudPage } from './content-cta-crud.page';

async function open(inputs: { mode: 'add' | 'edit'; cta?: ContentCta }) {
  const { page, fixture } = await showPage(ContentCtaCrudPageModule, ContentCtaCrudPage, {}, {}, { inputs });
  const closed = vi.spyOn(page.result, 'close').mockResolvedValue();
  const row = fixture.debugElement.query(By.directive(JoinedGroupRowComponent)).componentInstance as JoinedGroupRowComponent;
  return { page, closed, choose: (group: string | null) => row.value.set(group) };
}

test('whoever presses a button joins the group that staff saw last', async () => {
  const { page, closed, choose } = await open({ mode: 'add' });
  choose('gold');
  page.clickers.newName = 'Finishers';
  page.add();
  expect(closed).toHaveBeenCalledWith('add', expect.objectContaining({ addToGroup: null, newUserGroupName: 'Finishers' }));
});

test('a button that no longer leads into its group gets no new one', async () => {
  const cta = { ...newCta('a'), addToGroup: 'finishers', newUserGroupName: 'Finishers' };
  const { choose } = await open({ mode: 'edit', cta });
  choose(null);
  expect(cta).toMatchObject({ addToGroup: null, newUserGroupName: null });
});
