import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subscription } from 'rxjs';

import { whileShown } from './while-shown';

test.each([
  [false, [0, 1, 0, 1, 0]],
  [true, [1, 1, 0, 1, 0]],
])('one reading is open while the page is shown; begun at once: %s', (atOnce, expected) => {
  let [open, begun] = [0, 0];
  @Component({ template: '' })
  class ReadingPage {
    constructor() {
      const reading = () => {
        open++;
        begun++;
        return new Subscription(() => open--);
      };
      whileShown(reading, { atOnce });
    }
  }
  const fixture = TestBed.createComponent(ReadingPage);
  const after = (event: string) => {
    (fixture.nativeElement as HTMLElement).dispatchEvent(new CustomEvent(event));
    return open;
  };
  const seen = [open, ...['ionViewWillEnter', 'ionViewWillLeave', 'ionViewWillEnter'].map(after)];
  fixture.destroy();
  expect([...seen, open]).toEqual(expected);
  expect(begun).toBe(2);
});
