import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';

import { environment } from '../../../environments/environment';
import { PROFILE_SETTINGS, type ProfileSettings } from '../../../records/profile-settings';
import type { MenuEntry } from '../../../records/theme';
import { DEFAULT_PHOTO, userPath } from '../../../records/user';
import { asLinkViewer, passesAudience } from '../../../rules/audience';
import { storedName } from '../../../rules/person';
import { Draft } from '../../components/record-editor/draft';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { Device } from '../../services/device/device.service';
import { LocationService } from '../../services/location/location.service';
import { MediaUploadService } from '../../services/mediaUpload/mediaUpload.service';
import { CardWalletService } from '../../services/payment/card-wallet.service';
import { PaymentService } from '../../services/payment/payment.service';
import { reasonOf, UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';

/** Pictures are shown small: more pixels would only cost time. */
const PICTURE_HEIGHT = 300;

type Details = Record<'firstName' | 'lastName' | 'phone', string>;

@Component({ standalone: false, templateUrl: './user-profile.page.html', styleUrl: './user-profile.page.scss' })
export class UserProfilePage {
  readonly auth = inject(AuthService);
  readonly device = inject(Device);
  readonly places = inject(LocationService);
  readonly payment = inject(PaymentService);
  readonly wallet = inject(CardWalletService);
  private readonly database = inject(Database);
  private readonly nav = inject(NavController);
  private readonly ui = inject(UiFeedbackService);
  private readonly uploads = inject(MediaUploadService);
  readonly version = environment.version;
  readonly defaultPhoto = DEFAULT_PHOTO;

  readonly fields = [
    { detail: 'firstName', icon: 'contact', name: 'First name', placeholder: 'First', fill: 'given-name' },
    { detail: 'lastName', icon: 'contact', name: 'Last name', placeholder: 'Last', fill: 'family-name' },
    { detail: 'phone', icon: 'call', name: 'Phone', placeholder: '412345678', fill: 'tel-national' },
  ] as const;

  profileSettings: ProfileSettings | null = null;
  /** What is typed belongs to one person: another tab may change who is signed in. */
  details = blankDetails();

  constructor() {
    guardDraft(() => this.details.changed);
    whileShown(() => this.database.live<ProfileSettings>(PROFILE_SETTINGS.path).subscribe((settings) => (this.profileSettings = settings)));
    this.auth.account.pipe(takeUntilDestroyed()).subscribe(() => (this.details = blankDetails()));
    this.auth.user.pipe(takeUntilDestroyed()).subscribe((user) => {
      const { firstName, lastName, phone } = user ?? {};
      this.details.follow({ firstName: firstName ?? '', lastName: lastName ?? '', phone: phone ?? '' });
    });
  }

  showSidemenuPage(entry: MenuEntry): boolean {
    return passesAudience(entry, asLinkViewer(this.auth.viewer));
  }

  isChanged(detail: keyof Details): boolean {
    return detail in this.details.changes;
  }

  async saveUserDetailChanges(): Promise<void> {
    const path = userPath(this.auth.uid ?? '');
    const { details } = this;
    try {
      await details.write(details.take(), (typed, changes) => {
        typed.firstName = storedName(typed.firstName);
        typed.lastName = storedName(typed.lastName);
        return this.database.update(path, changes());
      });
    } catch (error) {
      console.error(error);
      await this.ui.presentToast(reasonOf(error), 3000);
    }
  }

  async takePicture(): Promise<void> {
    const taken = await this.device.takeFromLibrary('image').catch(() => null);
    if (taken) await this.savePicture(taken);
  }

  async choosePicture(chooser: HTMLInputElement): Promise<void> {
    const chosen = chooser.files?.[0];
    chooser.value = ''; // the same file can be chosen again
    if (chosen) await this.savePicture(chosen);
  }

  private async savePicture(picture: Blob): Promise<void> {
    const path = userPath(this.auth.uid ?? '');
    const save = async () => {
      const scaled = await this.uploads.resizeImage(picture, PICTURE_HEIGHT);
      await this.database.update(path, { photo: await this.uploads.uploadMedia(scaled, `${path}/${Date.now()}`) });
    };
    await this.ui.report(this.ui.busy(save()), 'Profile picture updated.', 'An error occurred');
  }

  /** The sign-in page comes first, so that no page is left that needs a user. */
  async logout(): Promise<void> {
    if (!(await this.ui.confirm('Logout', 'Do you really want to log out?', 'Logout'))) return;
    if (await this.nav.navigateRoot('/signin')) await this.auth.logout();
  }
}

const blankDetails = () => new Draft<Details>({ firstName: '', lastName: '', phone: '' });
