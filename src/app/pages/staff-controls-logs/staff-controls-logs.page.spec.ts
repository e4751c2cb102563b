import { TestBed } from '@angular/core/testing';

import { type LogEntry, type SessionLog, sessionLogsPath } from '../../../records/session-log';
import { AnalyticsService } from '../../services/analytics/analytics.service';
import { settled, showPage } from '../../testing';
import { StaffControlsLogsPage } from './staff-controls-logs.page';
import { StaffControlsLogsPageModule } from './staff-controls-logs.module';

test('what the run has left is shown as it was at the opening, and sent to staff', async () => {
  const { page, text, database, fixture } = await showPage(
    StaffControlsLogsPageModule,
    StaffControlsLogsPage,
    {},
    {},
    { answers: { 'Send Debug Logs': 'Send' } },
  );
  const analytics = TestBed.inject(AnalyticsService);
  const shown = vi.spyOn(console, 'warn').mockImplementation(() => {});
  analytics.initialize(window);
  console.warn('no', 2);
  analytics.sendEvent('sign_in', 'email');
  expect(shown).toHaveBeenCalledWith('no', 2);
  page.ngOnInit();
  analytics.sendEvent('add_to_cart', 'p1');
  expect(text()).toContain('no,2');
  expect(text()).not.toContain('add_to_cart');
  page.mode = 'event';
  fixture.changeDetectorRef.markForCheck();
  expect(text()).toContain('add_to_cart p1');

  await page.sendMyLogs();
  await settled();
  const [log] = database.readList<SessionLog & { id: string }>(sessionLogsPath('anna'));
  expect(log.logs.filter(({ type }) => type !== 'debug')).toMatchObject([
    { type: 'warn', log: 'no,2' },
    { type: 'event', log: 'sign_in email null null' },
  ]);
});

test('a stored log keeps what it can name', async () => {
  const entry = (type: string): LogEntry => ({ log: `a ${type}`, time: new Date(0), type: type as LogEntry['type'] });
  const logRecord: SessionLog = {
    id: '1',
    logs: ['event', 'odd', 'log'].map(entry),
    platforms: [],
    time: new Date(0),
    type: 'analytics',
    version: '1',
  };
  const inputs = { display: 'displaylogs', logRecord };
  const { page, element } = await showPage(StaffControlsLogsPageModule, StaffControlsLogsPage, {}, {}, { inputs });
  expect(page.all.map(({ log }) => log)).toEqual(['a log', 'a event']);
  expect(element.querySelector('[aria-label="Send"]')).toBeNull();
});
