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
