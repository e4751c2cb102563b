import { Component, inject, model, signal } from '@angular/core';

import { logged } from '../../services/logged';
import { MediaService } from '../../services/media/media.service';

/** Narrows the library to one folder. */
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
      @if (read()) {
        <ion-item lines="none"><ion-label>No Media Folders</ion-label></ion-item>
      } @else {
        <app-loading />
      }
    }
  `,
})
export class FolderFilterComponent {
  private readonly library = inject(MediaService);
  readonly chosen = model.required<string | null>();
  readonly folders = signal<readonly string[]>([]);
  readonly read = signal(false);

  constructor() {
    this.readFolders();
  }

  /** Once more when an item has come into a folder, or gone. */
  readFolders(): void {
    const folders = this.library.folders();
    void logged(folders.then((found) => this.folders.set(found)).finally(() => this.read.set(true)));
  }
}
