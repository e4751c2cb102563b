import { TestBed } from '@angular/core/testing';

import { newInterval, type SequenceInterval } from '../../../records/sequence';
import { showPage } from '../../testing';
import { ThemeService } from '../../services/theme/theme.service';
import { TimerManagerIntervalCrudPageModule } from './timer-manager-interval-crud.module';
import { TimerManagerIntervalCrudPage } from './timer-manager-interval-crud.page';

const open = (inputs = {}) => showPage(TimerManagerIntervalCrudPageModule, TimerManagerIntervalCrudPage, {}, {}, { inputs });

test('changes the very interval of the list, and fills what an old one lacks', async () => {
  const interval = { id: '1', type: 'triggered', name: 'Swings' } as SequenceInterval;
  const { page, text } = await open({ mode: 'edit', interval });
  page.subjectInterval.name = 'Snatches';
  expect(interval).toEqual(newInterval('1', { type: 'triggered', name: 'Snatches' }));
  expect([text().includes('Time (s)'), text().includes('Instructions')]).toEqual([false, false]); // developers alone see more
});

test('takes the copied route of a page, once', async () => {
  const { page, fixture } = await open();
  const theme = TestBed.inject(ThemeService);
  expect(page.subjectInterval).toEqual(newInterval(page.subjectInterval.id));
  theme.routeClipboard = '/notes/diary';
  page.ngOnInit();
  fixture.detectChanges();
  expect([page.subjectInterval.onStartRoute, theme.routeClipboard, page.showInstructions]).toEqual(['/notes/diary', null, true]);
});
