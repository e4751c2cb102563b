import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';

import { setScene } from '../../testing';
import { modalResult } from './modal-result';
import { fetchingWindow, Overlays } from './overlays.service';

@Component({ template: '' })
class WindowPage {
  readonly result = modalResult();
}

const missed = () => Promise.reject(new TypeError('Failed to fetch dynamically imported module: http://localhost/chunk-1.js'));
const answer = (status: number) => () => Promise.resolve(new Response(null, { status }));

test.each([
  ['opens when it was missed for a moment', [missed, () => Promise.resolve(WindowPage)], answer(200), []],
  ['needs a new start where the browser remembers that it was missed', [missed, missed], answer(200), ['load the app again']],
  ['needs a new start when the server has a newer build', [missed], answer(404), ['load the app again']],
  ['waits for the connection', [missed], () => Promise.reject(new TypeError()), ['without a connection']],
  ['waits for a server that is being started', [missed], answer(503), ['without a connection']],
])('a window %s', async (_what, loads, server, says) => {
  const { said } = await setScene();
  vi.stubGlobal('fetch', server);
  vi.spyOn(console, 'error').mockReturnValue();
  const dialog = { present: async () => {}, onWillDismiss: async () => ({}), onDidDismiss: async () => ({}) };
  const create = vi.spyOn(TestBed.inject(ModalController), 'create').mockResolvedValue(dialog as HTMLIonModalElement);
  const opening = TestBed.runInInjectionContext(() => new Overlays()).openModal(() => loads.shift()!());
  expect(fetchingWindow()).not.toBeNull();
  await opening;
  expect(fetchingWindow()).toBeNull();
  expect(said).toEqual(says.map((words) => expect.stringContaining(words)));
  expect(create).toHaveBeenCalledTimes(says.length ? 0 : 1);
  vi.unstubAllGlobals();
});

test('the way back gives up a window that is slow to come; the next tap opens it', async () => {
  await setScene();
  const create = vi.spyOn(TestBed.inject(ModalController), 'create').mockRejectedValue(new Error('opened'));
  const overlays = TestBed.runInInjectionContext(() => new Overlays());
  const slow = overlays.openModal(() => new Promise<typeof WindowPage>(() => {}));
  expect([overlays.closeTop(), await slow, fetchingWindow(), overlays.closeTop()]).toEqual([true, undefined, null, false]);
  await expect(overlays.openModal(async () => WindowPage)).rejects.toThrow('opened');
  expect(create).toHaveBeenCalledTimes(1);
});
