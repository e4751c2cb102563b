import { TestBed } from '@angular/core/testing';

import { setScene } from '../../testing';
import { MediaUploadService } from './mediaUpload.service';

const LIMIT = 'cannot upload : 50mb file size limit applies';

test.each([
  [50_000_000, []],
  [50_000_001, [LIMIT]],
])('of a chosen file with %i bytes', async (size, said) => {
  const file = Object.defineProperty(new File([], 'clip.mp4'), 'size', { value: size });
  HTMLInputElement.prototype.showPicker = function () {
    expect(this.isConnected).toBe(true); // else Safari forgets it
    Object.defineProperty(this, 'files', { value: [file] });
    this.dispatchEvent(new Event('change'));
  };
  const scene = await setScene();
  expect(await TestBed.inject(MediaUploadService).chooseFile()).toBe(said.length ? null : file);
  expect(scene.said).toEqual(said);
});
