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
    <app-staff-page [title]="control() | capitals" [help]="returnStaffHelp()">
      <ion-button end icon="settings" aria-label="Staff helper" (click)="auth.showStaffHelper($event)" />
      <app-control-tiles [rows]="returnStaffRows()">
        @if (control() === 'datamanagement') {
          <app-data-management />
        }
      </app-control-tiles>
    </app-staff-page>
  `,
})
export class StaffControlsSubcontrolsPage {
  readonly auth = inject(AuthService);
  readonly control = toSignal(inject(ActivatedRoute).paramMap.pipe(map((params) => params.get('control'))), { initialValue: null });
  private readonly group = computed(() => CONTROL_GROUPS.find(({ id }) => id === this.control()));

  /** Worked out anew with each drawing: the developer role may arrive later. */
  returnStaffRows(): ControlTile[][] {
    const shown = (tile: ControlTile) => !tile.developerOnly || this.auth.developer;
    return this.group()?.rows.map((row) => row.filter(shown)) ?? [];
  }

  returnStaffHelp(): StaffControlGroup['help'] {
    return this.group()?.help ?? '';
  }
}
