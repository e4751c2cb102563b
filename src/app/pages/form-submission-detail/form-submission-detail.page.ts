import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { customerFormsPath } from '../../../records/form-submission';
import { pictureIn, placeIn } from '../../../rules/answers';
import { answerLine } from '../../../rules/date-answer';
import type { Position } from '../../../rules/locations';
import { isSubmission } from '../../../rules/submissions';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';

/** One submission with all its answers, as the list before handed it over. */
@Component({
  standalone: false,
  styles: `
    .answer {
      margin: 0;
      color: var(--itemheader);
      font-size: 16px;
      line-height: 1.5;
      white-space: pre-line;
    }
  `,
  template: `
    <app-customer-page
      heading="form"
      icon="list-box"
      back="myforms"
      [record]="submission"
      [utilityIcon]="mine ? 'trash' : null"
      utilityLabel="Delete"
      (utilityPress)="deleteFormSubmission()"
    >
      <div class="column">
        @if (submission; as it) {
          <ion-card class="displayItem">
            <ion-item lines="none">
              <ion-label>
                <h1 class="header">{{ it.form.name }}</h1>
                <p class="subheader">{{ it.submissionTime | when: 'timeDate' }}</p>
              </ion-label>
              <ion-chip slot="end">{{ it.submitted ? 'Submitted' : 'Working' }}</ion-chip>
            </ion-item>
            @for (item of it.form.items; track $index) {
              @let picture = pictureIn(item);
              @let place = placeIn(item);
              <ion-item lines="none" [button]="!!picture" [detail]="!!picture" (click)="open(picture)">
                <ion-label>
                  <h2 class="header">{{ item.name }}</h2>
                  <p [class]="item.value && !picture ? 'answer' : 'subheader'"><app-written [text]="answerLine(item)" /></p>
                </ion-label>
                @if (picture) {
                  <ion-thumbnail slot="end"><img alt="" [src]="picture" /></ion-thumbnail>
                }
                @if (place) {
                  <ion-button slot="end" icon="map" aria-label="Show on a map" (click)="viewLocation(place)" />
                }
              </ion-item>
            }
          </ion-card>
        }
      </div>
    </app-customer-page>
  `,
})
export class FormSubmissionDetailPage {
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly overlays = inject(Overlays);
  private readonly pickers = inject(Pickers);
  private readonly ui = inject(UiFeedbackService);
  private readonly nav = inject(NavController);
  private readonly given = inject(UserDetailService).selectedFormSubmission;
  readonly submission = this.given && isSubmission(this.given) ? this.given : null;
  readonly answerLine = answerLine;
  readonly pictureIn = pictureIn;
  readonly placeIn = placeIn;

  get mine(): boolean {
    return !!this.auth.uid && this.submission?.uid === this.auth.uid;
  }

  async open(url: string | null): Promise<void> {
    if (url) await this.pickers.preview(url);
  }

  async viewLocation(at: Position): Promise<void> {
    const load = () =>
      import('../form-item-location-picker/form-item-location-picker.page').then((file) => file.FormItemLocationPickerPage);
    await this.overlays.openModal(load, { ...at, zoom: 10, mode: 'view' });
  }

  /** The copy that staff work with stays. */
  async deleteFormSubmission(): Promise<void> {
    const { uid } = this.auth;
    if (!uid || !(await this.ui.confirm('Delete', 'Do you really want to delete this record?', 'Delete'))) return;
    const deleted = this.database.remove(`${customerFormsPath(uid)}/${this.submission?.id}`);
    if (await this.ui.report(this.ui.busyIfSlow(deleted))) this.nav.back();
  }
}
