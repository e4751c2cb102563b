import { MEDIA, type MediaItem } from '../../../records/media';
import { Device } from '../../services/device/device.service';
import { MediaUploadService } from '../../services/mediaUpload/mediaUpload.service';
import { settled, showPage } from '../../testing';
import { MediaUploaderPageModule } from './media-uploader.module';
import { MediaUploaderPage } from './media-uploader.page';

const item: MediaItem = { ...MEDIA.blank(), id: 'a', title: 'Poster', group: 'Summer', url: 'old', uploadDate: new Date(5) };

/** The library with one item, on a phone or in a browser, where every file is taken and stored. */
async function library(role: 'select' | 'edit' | 'delete', data: Partial<MediaItem>, isPhone = false) {
  const stored: string[] = [];
  const upload: Partial<MediaUploadService> = {
    getMedia: async () => new File([], 'taken'),
    chooseFile: async () => new File([], 'chosen'),
    resizeImage: async (file, height) => new File([], `${(file as File).name} at ${height}`),
    uploadMedia: async (file, path) => {
      stored.push(`${(file as File).name} > ${path}`);
      return 'new';
    },
  };
  const scene = await showPage(
    MediaUploaderPageModule,
    MediaUploaderPage,
    {},
    { 'media/a': item },
    {
      roles: ['staff'],
      answers: { MediaUploadDetailPage: { role, data: { ...item, ...data } } },
      providers: [
        { provide: MediaUploadService, useValue: upload },
        { provide: Device, useValue: { isPhone } },
      ],
    },
  );
  return { ...scene, stored, all: () => scene.database.readList<MediaItem>('media', { orderBy: ['-uploadDate'] }) };
}

test.each([
  ['a browser stores any file as it is', false, 'video', ['chosen > media/mynew clip9'], []],
  ['a phone scales pictures', true, 'image', ['taken at 1000 > media/my new clip9'], []],
  ['a phone takes videos as they are', true, 'video', ['taken > media/my new clip9'], []],
  [
    'a phone has no sounds to give',
    true,
    'audio',
    [],
    ['Not Allowed: This operation is not supported on this device. Audio uploads can only be completed on your web app.'],
  ],
] as const)('%s', async (_, isPhone, type, stored, said) => {
  const scene = await library('select', { type, title: 'My New Clip', uploadDate: new Date(9) }, isPhone);
  await scene.page.uploadMedia();
  expect([scene.stored, scene.said]).toEqual([stored, said]);
  expect(scene.all().map(({ title, url }) => [title, url])).toEqual([
    ...(stored.length ? [['My New Clip', 'new']] : []),
    ['Poster', 'old'],
  ]);
});

test('an edit changes the record and the folders, leaves the file, and ends the folder filter', async () => {
  const scene = await library('edit', { title: 'Big poster', group: 'Winter' });
  scene.page.showFolders = true;
  scene.page.filterFolder.set('Summer');
  await settled();
  await scene.page.editMedia(item);
  await settled();
  expect([scene.page.filterFolder(), scene.all()[0].url, scene.said, scene.stored]).toEqual([null, 'old', ['Edited media item'], []]);
  expect(scene.text()).toMatch(/Winter.*Big poster/);
});
