import { Injectable } from '@angular/core';

/** @public: agreed names that no screen asks for yet. */
@Injectable({ providedIn: 'root' })
export class ImagesLoadedService {
  /** Waits for the pictures that are in the document now; one that fails from now on ends the wait with its error. */
  async checkAllImages(): Promise<null> {
    const loading = [...document.images].filter((image) => !image.complete);
    await Promise.all(
      loading.map(
        (image) =>
          new Promise((loaded, failed) => {
            image.addEventListener('load', loaded, { once: true });
            image.addEventListener('error', failed, { once: true });
          }),
      ),
    );
    return null;
  }
}
