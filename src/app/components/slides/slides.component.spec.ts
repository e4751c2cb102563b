import { Component, ElementRef, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { ComponentModule } from '../component.module';
import { SlidesComponent } from './slides.component';

@Component({ selector: 'app-waiting', template: '@if (false) {<ng-content />}' })
class WaitingComponent {}

@Component({
  imports: [ComponentModule, WaitingComponent],
  template: '<app-waiting><app-slides><swiper-slide>One</swiper-slide></app-slides></app-waiting>',
})
class SlidesPage {
  readonly slides = viewChild.required(SlidesComponent, { read: ElementRef });
}

test('slides begin although their page still loads when the library comes', async () => {
  const page = TestBed.createComponent(SlidesPage);
  page.detectChanges();
  const container = page.componentInstance.slides().nativeElement.querySelector('swiper-container');
  await vi.waitFor(() => expect(container).toHaveProperty('initialize'));
});

test('a finger at the edge of the screen turns a slide or draws a side menu in, not both', () => {
  TestBed.configureTestingModule({ imports: [ComponentModule] });
  const slides = TestBed.createComponent(SlidesComponent).nativeElement as HTMLElement;
  slides.append(document.createElement('swiper-slide'), document.createElement('swiper-slide'));
  const forMenu = vi.fn();
  slides.parentElement?.addEventListener('touchstart', forMenu);
  const drawn = [5, innerWidth - 5].map((clientX) => {
    forMenu.mockClear();
    slides.lastElementChild?.dispatchEvent(Object.assign(new Event('touchstart', { bubbles: true }), { touches: [{ clientX }] }));
    return forMenu.mock.calls.length;
  });
  expect(drawn).toEqual([1, 0]); // no slide lies before the first
});
