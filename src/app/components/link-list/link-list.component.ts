import { booleanAttribute, Component, inject, input, output } from '@angular/core';

import type { MenuEntry } from '../../../records/theme';
import { Pickers } from '../../services/overlays/pickers.service';

/** Links that staff arrange: dragged, edited and deleted in the list itself, which the page stores. */
@Component({
  selector: 'app-link-list',
  standalone: false,
  template: `
    <app-sortable [list]="links()" (moved)="changed.emit()">
      @for (link of links(); track $index) {
        <ion-item>
          <ion-icon slot="start" [name]="link.icon" />
          <ion-label>{{ link.title }}</ion-label>
          <ion-button slot="end" icon="brush" aria-label="Edit" (click)="edit($index)" />
          <ion-reorder slot="end" />
        </ion-item>
      } @empty {
        <ion-item><ion-icon slot="start" name="remove-circle" /><ion-label>None</ion-label></ion-item>
      }
    </app-sortable>
  `,
})
export class LinkListComponent {
  private readonly pickers = inject(Pickers);
  readonly links = input.required<MenuEntry[]>();
  /** The links may hold others, and one of them can become the home page. */
  readonly top = input(false, { transform: booleanAttribute });
  readonly changed = output();
  /** Staff want this link's page as the home page. */
  readonly home = output<MenuEntry>();

  async edit(index: number): Promise<void> {
    const answer = await this.pickers.editLink(this.links()[index], this.top());
    if (answer?.role === 'home') this.home.emit(answer.data);
    if (answer?.role === 'edit') this.links()[index] = answer.data;
    if (answer?.role === 'delete') this.links().splice(index, 1);
    if (answer) this.changed.emit();
  }
}
