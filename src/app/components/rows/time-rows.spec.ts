import { TestBed } from '@angular/core/testing';

import { DateRowComponent, TimeRowsModule } from './time-rows';

const stored = new Date('2027-03-01T13:02:09Z'); // past midnight in Melbourne

test.each([
  ['date' as const, 'Australia/Melbourne', '2 Mar 2027', '2027-03-02T00:02', '2027-07-01T00:02:00', '2027-06-30T14:00:00.000Z'],
  [
    'date-time' as const,
    'Australia/Melbourne',
    '2 Mar 2027, 12:02 AM',
    '2027-03-02T00:05',
    '2027-07-01T08:30:00',
    '2027-06-30T22:30:00.000Z',
  ],
  ['date-time' as const, 'Asia/Tokyo', '1 Mar 2027, 10:02 PM', '2027-03-01T22:05', '2027-07-01T08:30:00', '2027-06-30T23:30:00.000Z'],
])('a %s is shown and picked by the clocks of %s, and can be cleared', (kind, zone, shown, first, picked, value) => {
  TestBed.configureTestingModule({ imports: [TimeRowsModule] });
  const fixture = TestBed.createComponent<DateRowComponent<Date | null>>(DateRowComponent);
  for (const [name, given] of Object.entries({ label: 'Start', kind, zone, value: stored, empty: null })) {
    fixture.componentRef.setInput(name, given);
  }
  fixture.detectChanges();
  const row = fixture.componentInstance;
  expect([row.shown(), row.text(row.first())]).toEqual([shown, first]);
  row.pick(picked);
  expect(row.value()?.toISOString()).toBe(value);
  row.clear();
  expect(row.value()).toBeNull();
});
