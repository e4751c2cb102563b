import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';

import { AuthService } from '../../services/auth/auth.service';
import { CONTROL_GROUPS, type ControlTile, type StaffControlGroup } from '../staff-controls/control-tiles';

/** The screens of one area. */
@Component({
  standalone: false,
  template: `
    @if (group(); as it) {
      <app-staff-page [title]="it.title ?? (it.id | capitals)" [help]="it.help">
        <ion-button end icon="settings" aria-label="Staff helper" (click)="auth.showStaffHelper($event)" />
        <app-control-tiles [rows]="returnStaffRows(it)">
          @if (it.id === 'datamanagement') {
            <app-data-management />
          }
        </app-control-tiles>
      </app-staff-page>
    } @else {
      <app-not-found />
    }
  `,
})
export class StaffControlsSubcontrolsPage {
  readonly auth = inject(AuthService);
  private readonly control = toSignal(inject(ActivatedRoute).paramMap.pipe(map((params) => params.get('control'))), { initialValue: null });
  readonly group = computed(() => CONTROL_GROUPS.find(({ id }) => id === this.control()));

  /** Worked out anew with each drawing: the developer role may arrive later. */
  returnStaffRows({ rows }: StaffControlGroup): ControlTile[][] {
    const shown = (tile: ControlTile) => !tile.developerOnly || this.auth.developer;
    return rows.map((row) => row.filter(shown));
  }
}
