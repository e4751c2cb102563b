import { Component, inject, signal, viewChild } from '@angular/core';

import { MEDIA, MEDIA_KINDS, type MediaItem, type MediaKind } from '../../../records/media';
import { mediaFilePath, mediaIcon } from '../../../rules/media';
import { FolderFilterComponent } from '../../components/folder-filter/folder-filter.component';
import { mediaList } from '../../components/folder-filter/media-list';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { Device } from '../../services/device/device.service';
import { MediaUploadService } from '../../services/mediaUpload/mediaUpload.service';
import { Overlays } from '../../services/overlays/overlays.service';
import { Pickers } from '../../services/overlays/pickers.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

const detail = () => import('../media-upload-detail/media-upload-detail.page').then((file) => file.MediaUploadDetailPage);

/** The library: staff store files here and use them in every editor. */
@Component({ standalone: false, templateUrl: './media-uploader.page.html' })
export class MediaUploaderPage {
  readonly auth = inject(AuthService);
  readonly upload = inject(MediaUploadService);
  readonly pickers = inject(Pickers);
  private readonly database = inject(Database);
  private readonly device = inject(Device);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);

  readonly kinds = MEDIA_KINDS.map((kind) => ({ kind, icon: mediaIcon(kind) }));
  readonly mediaType = signal<MediaKind>('image');
  showFolders = false;
  readonly filterFolder = signal<string | null>(null);
  readonly media = mediaList(this.mediaType, this.filterFolder);
  private readonly folders = viewChild(FolderFilterComponent);

  async uploadMedia(): Promise<void> {
    const answer = await this.overlays.openModal(detail, { mode: 'add', type: this.mediaType(), filterFolder: this.filterFolder() });
    if (answer?.role !== 'select') return;
    const file = await this.takeFile(answer.data.type);
    if (file && (await this.ui.report(this.ui.busy(this.store(answer.data, file))))) this.folders()?.readFolders();
  }

  /** Only the record changes: the stored file stays, since other records may show it. */
  async editMedia(item: MediaItem): Promise<void> {
    const answer = await this.overlays.openModal(detail, { mode: 'edit', item });
    if (!answer || (answer.role === 'delete' && !(await this.ui.confirmDelete('media')))) return;
    this.filterFolder.set(null);
    const path = `${MEDIA.path}/${item.id}`;
    const [work, said] =
      answer.role === 'delete'
        ? [this.database.remove(path), 'Deleted media item']
        : [this.database.replace(path, answer.data), 'Edited media item'];
    if (await this.ui.report(work, said)) this.folders()?.readFolders();
  }

  private async takeFile(type: MediaKind): Promise<Blob | null> {
    if (!this.device.isPhone) return this.upload.chooseFile();
    if (type === 'image' || type === 'video') return this.upload.getMedia(type).catch(() => null);
    const kind = type === 'audio' ? 'Audio' : 'File';
    const reason = `This operation is not supported on this device. ${kind} uploads can only be completed on your web app.`;
    await this.ui.presentAlert('Not Allowed', null, reason);
    return null;
  }

  private async store(item: MediaItem, file: Blob): Promise<void> {
    const { isPhone } = this.device;
    const content = isPhone && item.type === 'image' ? await this.upload.resizeImage(file, 1000) : file;
    const url = await this.upload.uploadMedia(content, mediaFilePath(item, isPhone ? 'phone' : 'browser'));
    await this.database.add(MEDIA.path, { ...item, url });
  }
}
