import { TestBed } from '@angular/core/testing';

import type { PersonalMediaItem } from '../../../records/media';
import { setScene } from '../../testing';
import { Device } from '../device/device.service';
import { MediaUploadService } from '../mediaUpload/mediaUpload.service';
import { MyMediaService } from './my-media.service';

const refuse = () => Promise.reject(new Error('refused'));

/** Adds a picture called "My Cat" and answers what was said and kept. */
async function add(isPhone: boolean, upload: Partial<MediaUploadService>) {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const works: Partial<MediaUploadService> = {
    getMedia: async () => new Blob(),
    chooseFile: async () => new File([], 'cat.jpg'),
    resizeImage: async (file) => file,
    uploadMedia: async () => 'address',
  };
  const { database, said } = await setScene(
    {},
    {
      answers: { 'Add Image': { name: 'My Cat' } },
      providers: [
        { provide: Device, useValue: { isPhone } },
        { provide: MediaUploadService, useValue: { ...works, ...upload } },
      ],
    },
  );
  await TestBed.inject(MyMediaService).add();
  return [said.slice(1), database.readList<PersonalMediaItem>('users/anna/media').map(({ name, url }) => [name, url])];
}

test.each<[string, boolean, Partial<MediaUploadService>, string[], string[][]]>([
  ['a phone keeps the name as typed', true, {}, [], [['My Cat', 'address']]],
  ['a browser keeps it in lower case', false, {}, [], [['my cat', 'address']]],
  ['nothing taken', true, { getMedia: refuse }, ['No media selected.'], []],
  ['a cancelled chooser says nothing', false, { chooseFile: async () => null }, [], []],
  ['no picture', false, { resizeImage: refuse }, ['Media failed to resize.'], []],
  ['no connection', false, { uploadMedia: refuse }, ['Media failed to upload.'], []],
])('%s', async (_, isPhone, upload, said, kept) => {
  expect(await add(isPhone, upload)).toEqual([said, kept]);
});
