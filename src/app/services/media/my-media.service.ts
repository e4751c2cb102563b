import { inject, Injectable } from '@angular/core';
import { type Observable, of, switchMap } from 'rxjs';

import { myMediaPath, type PersonalMediaItem } from '../../../records/media';
import { myMediaFilePath } from '../../../rules/media';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { Device } from '../device/device.service';
import { SignInService } from '../firebase/sign-in.service';
import { MediaUploadService } from '../mediaUpload/mediaUpload.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** The signed-in user's own pictures. */
@Injectable({ providedIn: 'root' })
export class MyMediaService {
  private readonly database = inject(Database);
  private readonly auth = inject(AuthService);
  private readonly device = inject(Device);
  private readonly upload = inject(MediaUploadService);
  private readonly ui = inject(UiFeedbackService);

  /** Newest first; null while nobody is signed in. */
  readonly media: Observable<PersonalMediaItem[] | null> = inject(SignInService).account.pipe(
    switchMap((account) =>
      account ? this.database.liveList<PersonalMediaItem>(myMediaPath(account.uid), { orderBy: ['-time'] }) : of(null),
    ),
  );

  /** Asks for a name, takes a picture from the device and stores it. */
  async add(): Promise<void> {
    const answer = await this.ui.prompt('Add Image', [{ name: 'name', placeholder: 'name', label: 'name' }], 'Select');
    const { uid } = this.auth;
    if (!answer || !uid) return;
    const typed = answer['name'] ?? '';
    if (this.device.isPhone) {
      const picture = await this.upload.getMedia('image').catch(() => this.fail('No media selected.'));
      if (picture) await this.ui.busy(this.store(uid, typed, picture));
    } else {
      const picture = await this.upload.chooseFile();
      if (picture) await this.ui.busy(this.store(uid, typed.toLowerCase(), picture));
    }
  }

  private async store(uid: string, name: string, picture: Blob): Promise<void> {
    let failure = 'Media failed to resize.';
    try {
      const scaled = await this.upload.resizeImage(picture, 500);
      failure = 'Media failed to upload.';
      const url = await this.upload.uploadMedia(scaled, myMediaFilePath(uid, name, new Date()));
      failure = 'Media failed to save.';
      await this.database.add(myMediaPath(uid), { name, url, type: 'image', time: new Date() });
    } catch (error) {
      console.error(error);
      await this.fail(failure);
    }
  }

  private async fail(message: string): Promise<null> {
    await this.ui.presentToastWithOptions(message, true, 'Ok');
    return null;
  }
}
