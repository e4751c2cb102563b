import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import type { PlatformPackage } from '../../../records/maker-package';
import { whileShown } from '../../components/while-shown';
import { ZuvoService } from '../../services/zuvo/zuvo.service';

/** Packages that set up a business of one kind. Their order is that of every app. */
@Component({
  standalone: false,
  template: `
    <app-staff-page title="Packages" back="controls/datamanagement">
      @if (showSaveReorder) {
        <ion-button start icon="save" aria-label="Save order" (click)="saveReorder()" />
      }
      <app-segment-filter label="Industry" [values]="zuvo.allPackageIndustries" [(chosen)]="packageIndustryFilter" />
      <div class="column">
        <div class="panel">
          @let shown = returnRelevantPackages();
          <app-sortable [list]="shown" (moved)="reorderPackages(shown)">
            @for (it of shown; track it.id) {
              <ion-item detail (click)="runPackageInstall(it)">
                <ion-badge slot="start" color="medium">{{ it.ids.length }}</ion-badge>
                <ion-label role="button">{{ it.name }}</ion-label>
                @if (it.industry) {
                  <ion-chip slot="end">{{ it.industry }}</ion-chip>
                }
                <ion-reorder slot="end" />
              </ion-item>
            }
          </app-sortable>
        </div>
      </div>
    </app-staff-page>
  `,
})
export class StaffControlsImportPackagesPage {
  readonly zuvo = inject(ZuvoService);
  private readonly nav = inject(NavController);
  packageIndustryFilter: string | null = null;
  showSaveReorder = false;

  constructor() {
    whileShown(() => void this.zuvo.getPackages());
  }

  returnRelevantPackages(): PlatformPackage[] {
    return this.zuvo.packages.filter(({ industry }) => this.packageIndustryFilter === null || industry === this.packageIndustryFilter);
  }

  runPackageInstall({ id }: PlatformPackage): void {
    void this.nav.navigateForward(`/controls/import-packages/${id}`);
  }

  /** Packages that a filter hides stay where they are. */
  reorderPackages(shown: readonly PlatformPackage[]): void {
    const moved = [...shown];
    this.zuvo.packages = this.zuvo.packages.map((it) => (shown.includes(it) ? (moved.shift() as PlatformPackage) : it));
    this.showSaveReorder = true;
  }

  async saveReorder(): Promise<void> {
    this.showSaveReorder = !(await this.zuvo.reorderPackages());
  }
}
