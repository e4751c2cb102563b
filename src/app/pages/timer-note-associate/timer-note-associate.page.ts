import { Component, inject, input, OnInit } from '@angular/core';

import { type CustomerNote, customerNotesPath } from '../../../records/customer-note';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { modalResult } from '../../services/overlays/modal-result';

/** Customers choose one of their notes for a run of a sequence. */
@Component({
  standalone: false,
  template: `
    <div class="panel">
      <ion-item>
        <ion-label><h2>Select</h2></ion-label>
        @if (selectedNote; as note) {
          <ion-button slot="end" icon="checkmark-circle" aria-label="Select" (click)="result.close('select', note)" />
        } @else {
          <ion-button slot="end" icon="close-circle-outline" aria-label="Close" (click)="result.close()" />
        }
      </ion-item>
      <ion-radio-group [(ngModel)]="selectedNote">
        @for (note of notes; track note.id) {
          <ion-item>
            <ion-radio [value]="note">{{ (note.title | capitals) || (note.note | plain) }}</ion-radio>
          </ion-item>
        } @empty {
          <ion-item lines="none"><ion-label>None</ion-label></ion-item>
        }
      </ion-radio-group>
    </div>
  `,
})
export class TimerNoteAssociatePage implements OnInit {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);

  /** Only notes of this collection; null offers all. */
  readonly collection = input<string | null>(null);
  readonly result = modalResult<CustomerNote, 'select'>();
  notes: CustomerNote[] = [];
  selectedNote: CustomerNote | null = null;

  async ngOnInit(): Promise<void> {
    const { uid } = this.auth;
    if (!uid) return;
    const collection = this.collection();
    const notes = await this.database.readList<CustomerNote>(customerNotesPath(uid), { where: [['archived', '==', false]] });
    this.notes = notes.filter((note) => collection === null || note.collection === collection);
  }
}
