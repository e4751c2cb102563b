import { TestBed } from '@angular/core/testing';

import { newInterval, type SequenceInterval } from '../../../records/sequence';
import { type Options, showPage } from '../../testing';
import { ThemeService } from '../../services/theme/theme.service';
import { TimerManagerIntervalCrudPageModule } from './timer-manager-interval-crud.module';
import { TimerManagerIntervalCrudPage } from './timer-manager-interval-crud.page';

const open = (inputs = {}, roles: Options['roles'] = []) =>
  showPage(TimerManagerIntervalCrudPageModule, TimerManagerIntervalCrudPage, {}, {}, { inputs, roles });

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

test('Enter takes a typed toggle time first, and ends the interval after that', async () => {
  const { page, element, fixture } = await open({}, ['developer']);
  const close = vi.spyOn(page.result, 'close').mockResolvedValue();
  element.querySelector<HTMLElement>('[aria-label=Menus] .fold')?.click();
  fixture.detectChanges();
  const field = element.querySelector('app-toggle-times ion-input')!;
  const input = field.appendChild(document.createElement('input'));
  const enter = () => input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: '5' } }));
  enter();
  expect([page.subjectInterval.featureToggleTimes, close.mock.calls]).toEqual([[5], []]);
  enter();
  expect(close).toHaveBeenCalledWith('add', page.subjectInterval);
});
