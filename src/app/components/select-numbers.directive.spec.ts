import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { SelectNumbersDirective } from './select-numbers.directive';

test.each([
  ['at once for the keyboard', false, [0, 2]],
  ['once the press has ended, which puts the cursor somewhere', true, [0, 0]],
])('a number that stands in its field gives way to what is typed: %s', (_when, pressed, selected) => {
  const app = document.createElement('ion-app');
  const field = Object.assign(document.createElement('input'), { value: '10', inputMode: 'decimal' });
  app.append(field);
  TestBed.configureTestingModule({ providers: [{ provide: ElementRef, useValue: new ElementRef(app) }] });
  TestBed.runInInjectionContext(() => new SelectNumbersDirective());
  vi.spyOn(field, 'matches').mockReturnValue(pressed);
  field.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
  if (pressed) field.setSelectionRange(0, 0);
  const now = () => [field.selectionStart, field.selectionEnd];
  expect(now()).toEqual(selected);
  field.click();
  expect(now()).toEqual([0, 2]);
});
