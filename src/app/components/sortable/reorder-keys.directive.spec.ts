import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { FormModule } from '../form.module';

@Component({
  imports: [FormModule],
  template: `<app-sortable [list]="days">
    @for (day of days; track day) {
      <p>{{ day }}<ion-reorder /></p>
    }
  </app-sortable>`,
})
class WeekComponent {
  days = ['Monday', 'Tuesday', 'Wednesday'];
}

test('the arrow keys move a row as far as the list goes, and stay with it', async () => {
  const fixture = TestBed.createComponent(WeekComponent);
  fixture.autoDetectChanges();
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  const press = async (key: string) => {
    document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
    await fixture.whenStable();
    return page.textContent?.replace(/\s/g, '');
  };
  page.querySelector('ion-reorder')?.focus();
  expect(await press('ArrowUp')).toBe('MondayTuesdayWednesday');
  expect(await press('ArrowDown')).toBe('TuesdayMondayWednesday');
  expect(await press('ArrowDown')).toBe('TuesdayWednesdayMonday');
  expect(await press('ArrowDown')).toBe('TuesdayWednesdayMonday');
});
