import { KEEP_UPLOAD } from '../../../records/media';
import { fileStorage } from './connection';

/** Stores a file and answers its download address. `progress` is told the share that has arrived, from 0 to 1. */
export async function uploadFile(path: string, file: Blob, progress?: (share: number) => void): Promise<string> {
  const { ref, uploadBytesResumable, getDownloadURL, storage } = await fileStorage();
  const task = uploadBytesResumable(ref(storage, path), file, {
    contentType: file.type || 'application/octet-stream',
    cacheControl: KEEP_UPLOAD,
  });
  task.on('state_changed', ({ bytesTransferred, totalBytes }) => progress?.(totalBytes ? bytesTransferred / totalBytes : 1));
  // Without a connection the upload rests, or the SDK would give it up after a while.
  const controls = new AbortController();
  addEventListener('offline', () => task.pause(), controls);
  addEventListener('online', () => task.resume(), controls);
  try {
    await task;
  } finally {
    controls.abort();
  }
  return getDownloadURL(task.snapshot.ref);
}

/** The same for a data address, such as a picture that was scaled on the device. */
export async function uploadDataUrl(path: string, dataUrl: string, progress?: (share: number) => void): Promise<string> {
  return uploadFile(path, await (await fetch(dataUrl)).blob(), progress);
}
