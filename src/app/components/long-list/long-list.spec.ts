import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';

import { ComponentModule } from '../component.module';

@Component({
  imports: [ComponentModule],
  template: `
    <app-long-list>
      @for (row of rows | inSteps; track row) {
        <b>{{ row }}</b>
      } @empty {
        None
      }
    </app-long-list>
    <app-card-list>
      @for (row of rows | inSteps; track row) {
        <b>{{ row }}</b>
      }
    </app-card-list>
  `,
})
class ListsComponent {
  rows: number[] | null = null;
}

test('a list draws more rows whenever its end comes near', () => {
  const nearer: (() => void)[] = [];
  class Observer {
    constructor(tell: IntersectionObserverCallback) {
      nearer.push(() => tell([{ isIntersecting: true } as IntersectionObserverEntry], this as unknown as IntersectionObserver));
    }
    observe() {}
    unobserve() {}
    disconnect() {}
  }
  vi.stubGlobal('IntersectionObserver', Observer);
  const fixture = TestBed.createComponent(ListsComponent);
  const element = fixture.nativeElement as HTMLElement;
  const drawn = () => {
    fixture.changeDetectorRef.markForCheck();
    fixture.detectChanges();
    return ['app-long-list b', 'app-card-list b'].map((rows) => element.querySelectorAll(rows).length);
  };
  expect([drawn(), element.textContent?.trim()]).toEqual([[0, 0], 'None']);
  fixture.componentInstance.rows = Array.from({ length: 45 }, (_, index) => index);
  expect(drawn()).toEqual([40, 40]);
  nearer[0]();
  expect(drawn()).toEqual([45, 40]);
  vi.unstubAllGlobals();
});
