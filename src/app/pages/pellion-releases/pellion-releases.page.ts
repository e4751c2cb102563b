import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import type { Release } from '../../../records/maker-app';
import { AuthService } from '../../services/auth/auth.service';
import { logged } from '../../services/logged';
import { ThemeService } from '../../services/theme/theme.service';
import { ZuvoService } from '../../services/zuvo/zuvo.service';

/** The versions of the app, newest first. */
@Component({
  standalone: false,
  template: `
    <app-staff-page title="Versions" [loading]="zuvo.loadingReleases">
      <div class="column">
        <div class="panel">
          @for (release of zuvo.releases; track release.id) {
            <ion-item button [detail]="true" (click)="showDetail(release)">
              <ion-chip slot="start">
                @if (theme.images.inappicon; as icon) {
                  <ion-avatar><img alt="" [src]="icon" /></ion-avatar>
                }
                <ion-label>{{ release.version }}</ion-label>
              </ion-chip>
              <ion-label class="line">{{ release.releaseNotes }}</ion-label>
              @if ($first && auth.badges?.newVersion) {
                <ion-badge slot="end" color="danger">New</ion-badge>
              }
            </ion-item>
          }
        </div>
      </div>
    </app-staff-page>
  `,
  styles: `
    .panel ion-chip {
      margin: 0 12px 0 0;
    }
    .panel .line {
      white-space: nowrap;
      overflow: hidden;
      text-overflow: ellipsis;
    }
  `,
})
export class PellionReleasesPage {
  readonly auth = inject(AuthService);
  readonly theme = inject(ThemeService);
  readonly zuvo = inject(ZuvoService);
  private readonly nav = inject(NavController);

  constructor() {
    void logged(this.zuvo.getReleases());
  }

  showDetail(release: Release): void {
    this.zuvo.subjectRelease = release;
    void this.nav.navigateForward('/releases/detail');
  }
}
