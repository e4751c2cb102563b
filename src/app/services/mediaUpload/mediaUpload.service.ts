import { inject, Injectable } from '@angular/core';

import { MEDIA_LIMIT, scaledSize } from '../../../rules/media';
import { Device } from '../device/device.service';
import { uploadFile } from '../firebase/upload';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** Takes files from the device, scales pictures and stores them. */
@Injectable({ providedIn: 'root' })
export class MediaUploadService {
  private readonly device = inject(Device);
  private readonly ui = inject(UiFeedbackService);

  uploadUnderway = false;
  /** How much of the running upload has arrived, from 0 to 100. */
  uploadPercentage = 0;
  uploadUrl: string | null = null;

  /** One picture or video from the phone's library. Fails when nothing is taken. */
  async getMedia(type: 'image' | 'video'): Promise<Blob> {
    if (!this.device.isPhone) throw new Error('Only phones have a photo library.');
    try {
      return await this.device.takeFromLibrary(type);
    } catch (error) {
      console.error(error);
      await this.ui.presentToast('could not get media from device', 1000);
      throw error;
    }
  }

  /** One file from the browser's chooser. Null when none is chosen or it is too large, which the user is told. */
  async chooseFile(accept = ''): Promise<File | null> {
    const files = await openChooser(accept);
    if (!files) return null;
    const file = files[0];
    if (!file) await this.ui.presentToast('No file selected', 200);
    else if (file.size > MEDIA_LIMIT) await this.ui.presentToast('cannot upload : 50mb file size limit applies', 2000);
    else return file;
    return null;
  }

  /** The picture as PNG, at most that high and wide in pixels. Fails when the file is no picture. */
  async resizeImage(file: Blob, maxheight: number, maxwidth = Infinity): Promise<Blob> {
    const url = URL.createObjectURL(file);
    try {
      const image = new Image();
      image.src = url;
      await image.decode();
      const { naturalWidth: width, naturalHeight: height } = image;
      const size = scaledSize(width, height, Math.min(maxheight, Math.ceil((height * maxwidth) / width)));
      const canvas = Object.assign(document.createElement('canvas'), size);
      canvas.getContext('2d')?.drawImage(image, 0, 0, canvas.width, canvas.height);
      return await new Promise((done, failed) =>
        canvas.toBlob((scaled) => (scaled ? done(scaled) : failed(new Error('The picture cannot be drawn.'))), 'image/png'),
      );
    } finally {
      URL.revokeObjectURL(url);
    }
  }

  /** Stores the file and answers its address. */
  async uploadMedia(file: Blob, storagePath: string): Promise<string> {
    this.uploadUnderway = true;
    try {
      return (this.uploadUrl = await uploadFile(storagePath, file, (share) => (this.uploadPercentage = share * 100)));
    } finally {
      this.uploadUnderway = false;
      this.uploadPercentage = 0;
    }
  }
}

/**
 * Null when the chooser is cancelled. Safari opens none by a click that comes after a dialog, and clears away one that stands nowhere while
 * people still look for their picture.
 */
const openChooser = (accept: string): Promise<FileList | null> =>
  new Promise((done) => {
    const chooser = Object.assign(document.createElement('input'), { type: 'file', accept, hidden: true });
    const answer = (files: FileList | null) => {
      chooser.remove();
      done(files);
    };
    chooser.addEventListener('change', () => answer(chooser.files));
    chooser.addEventListener('cancel', () => answer(null));
    document.body.append(chooser);
    chooser.showPicker();
  });
