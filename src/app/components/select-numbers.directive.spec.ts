import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { settled } from '../testing';
import { SelectNumbersDirective } from './select-numbers.directive';

test.each([
  ['gives way to what is typed', '0', [0, 1]],
  ['is left alone once somebody has begun to type', '06', [2, 2]],
])('a number that stands in its field %s', async (_what, typed, selected) => {
  const app = document.createElement('ion-app');
  const field = Object.assign(document.createElement('input'), { value: '0', inputMode: 'decimal' });
  app.append(field);
  TestBed.configureTestingModule({ providers: [{ provide: ElementRef, useValue: new ElementRef(app) }] });
  TestBed.runInInjectionContext(() => new SelectNumbersDirective());
  field.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
  field.value = typed;
  await settled();
  expect([field.selectionStart, field.selectionEnd]).toEqual(selected);
});
