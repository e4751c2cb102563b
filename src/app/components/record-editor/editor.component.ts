import { Component, input } from '@angular/core';

import type { HelpTopic } from '../../../records/maker-app';
import type { Stored } from '../../../records/stored';
import type { RecordEditor } from './record-editor';

/** The frame of an editor: add, or delete and save, and buttons of the page's own marked `start` or `end`. */
@Component({
  selector: 'app-editor',
  standalone: false,
  host: { class: 'ion-page' },
  template: `
    @let it = editor();
    <app-staff-page [title]="it.title" [back]="it.back" [help]="it.kind.help" [loading]="!it.ready" [missing]="it.missing">
      <ng-container start>
        @if (it.copies) {
          <ion-button icon="copy" aria-label="Duplicate" [disabled]="!it.ready" (click)="it.duplicate()" />
        }
        <ng-content select="[start]" />
      </ng-container>
      <ng-container end>
        <ng-content select="[end]" />
        <app-entry-buttons
          [mode]="it.mode"
          [allowed]="it.allowed"
          [ready]="it.ready"
          (add)="it.add()"
          (save)="it.save()"
          (delete)="it.delete()"
        />
      </ng-container>
      <div [class]="layout()"><ng-content /></div>
    </app-staff-page>
  `,
})
export class EditorComponent {
  readonly editor = input.required<
    Pick<
      RecordEditor<Stored>,
      'title' | 'back' | 'mode' | 'ready' | 'missing' | 'allowed' | 'add' | 'save' | 'delete' | 'copies' | 'duplicate'
    > & {
      kind: { help?: HelpTopic };
    }
  >();
  readonly layout = input<'column' | 'halves'>('column');
}
