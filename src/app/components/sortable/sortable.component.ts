import { booleanAttribute, Component, input, output } from '@angular/core';

export function moveItem<T>(list: T[], from: number, to: number): void {
  list.splice(to, 0, ...list.splice(from, 1));
}

/** Rows that can be dragged: around the page's own rows, each with an `<ion-reorder>`. The list itself is changed. */
@Component({
  selector: 'app-sortable',
  standalone: false,
  template: `<ion-reorder-group [disabled]="fixed() || list().length < 2" (ionReorderEnd)="move($event)"
    ><ng-content
  /></ion-reorder-group>`,
})
export class SortableComponent {
  readonly list = input.required<unknown[]>();
  /** For now nothing can be dragged. */
  readonly fixed = input(false, { transform: booleanAttribute });
  readonly moved = output();

  move(event: Event & { detail: { from: number; to: number; complete(data?: boolean): unknown } }): void {
    event.stopPropagation(); // a list may stand in a row of another
    const { detail } = event;
    detail.complete(false); // Angular moves the row, the kit must not
    if (detail.from === detail.to) return;
    moveItem(this.list(), detail.from, detail.to);
    this.moved.emit();
  }
}
