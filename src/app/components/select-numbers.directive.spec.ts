import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { SelectNumbersDirective } from './select-numbers.directive';

function arrange(differs: Record<string, string>): HTMLInputElement {
  const app = document.createElement('ion-app');
  const field = Object.assign(document.createElement('input'), differs);
  app.append(field);
  document.body.replaceChildren(app);
  TestBed.configureTestingModule({ providers: [{ provide: ElementRef, useValue: new ElementRef(app) }] });
  TestBed.runInInjectionContext(() => new SelectNumbersDirective());
  return field;
}

const selected = ({ selectionStart, selectionEnd }: HTMLInputElement) => [selectionStart, selectionEnd];

test.each([
  ['at once for the keyboard', false, [0, 2]],
  ['once the press has ended, which puts the cursor somewhere', true, [0, 0]],
])('a number that stands in its field gives way to what is typed: %s', async (_when, pressed, atOnce) => {
  const field = arrange({ value: '10', inputMode: 'decimal' });
  vi.spyOn(field, 'matches').mockReturnValue(pressed);
  field.focus();
  if (pressed) field.setSelectionRange(0, 0);
  expect(selected(field)).toEqual(atOnce);
  field.setSelectionRange(2, 2); // a press also puts the cursor into a field that had the focus, as in a dialog
  field.click();
  await vi.waitFor(() => expect(selected(field)).toEqual([0, 2]));
});

test('who drags over some of the digits replaces those alone', () => {
  const field = arrange({ value: '1250', inputMode: 'decimal' });
  vi.spyOn(field, 'matches').mockReturnValue(true);
  field.focus();
  field.setSelectionRange(1, 2);
  field.click();
  expect(selected(field)).toEqual([1, 2]);
});

test('who has looked something up in another window goes on where he was', () => {
  const field = arrange({ value: '12', inputMode: 'decimal' });
  field.focus();
  field.setSelectionRange(2, 2);
  window.dispatchEvent(new Event('blur'));
  field.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
  expect(selected(field)).toEqual([2, 2]);
});

test('the wheel moves the page, not the number that was typed last, and who goes on typing can', async () => {
  const field = arrange({ type: 'number', value: '2' });
  field.focus();
  field.dispatchEvent(new WheelEvent('wheel', { bubbles: true }));
  expect(field.readOnly).toBe(true); // browsers count in a field that has the focus, but for one that can only be read
  await vi.waitFor(() => expect([field.readOnly, document.activeElement]).toEqual([false, field]));
});
