import { inject, Injectable } from '@angular/core';

import { Device } from '../device/device.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';
import { MediaUploadService } from './mediaUpload.service';

/** Logos are drawn small, and every customer loads them. */
const WIDEST = 700;

/** Lets staff choose a picture of their brand. */
@Injectable({ providedIn: 'root' })
export class BrandPictureService {
  private readonly device = inject(Device);
  private readonly uploads = inject(MediaUploadService);
  private readonly ui = inject(UiFeedbackService);

  /** Scaled and held as PNG, the only form that is uploaded instead of stored in the record; null when none was chosen. */
  async choose(): Promise<string | null> {
    try {
      const picture = this.device.isPhone
        ? await this.device.takeFromLibrary('image')
        : await this.uploads.chooseFile('image/png,image/gif,image/jpeg');
      return picture && (await dataUrl(await this.uploads.resizeImage(picture, Infinity, WIDEST)));
    } catch (error) {
      console.error(error);
      await this.ui.presentToast('An error occurred. Please try again.', 2000);
      return null;
    }
  }
}

const dataUrl = (file: Blob): Promise<string> =>
  new Promise((done, failed) => {
    const reader = new FileReader();
    reader.onload = () => done(reader.result as string);
    reader.onerror = () => failed(reader.error as Error);
    reader.readAsDataURL(file);
  });
