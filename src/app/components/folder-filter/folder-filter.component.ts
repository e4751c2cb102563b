import { Component, input, model } from '@angular/core';

/** Narrows a list to one folder. */
@Component({
  selector: 'app-folder-filter',
  standalone: false,
  host: { class: 'panel', role: 'group', 'aria-label': 'Folders' },
  template: `
    @for (folder of chosen() === null ? folders() : [chosen()]; track folder) {
      <ion-item>
        <ion-icon slot="start" name="folder" />
        <ion-label>{{ folder }}</ion-label>
        @if (chosen() === null) {
          <ion-button slot="end" icon="search" aria-label="Show folder" (click)="chosen.set(folder)" />
        } @else {
          <ion-button slot="end" icon="close" aria-label="Show all" (click)="chosen.set(null)" />
        }
      </ion-item>
    } @empty {
      <ion-item lines="none"><ion-label>No Media Folders</ion-label></ion-item>
    }
  `,
})
export class FolderFilterComponent {
  readonly folders = input.required<readonly string[]>();
  readonly chosen = model.required<string | null>();
}
