import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';

import { setScene, settled } from '../../testing';
import { Database, MAKER_SOURCE, MakerDatabase, OWN_SOURCE } from '../database/database.service';
import { Outgoing } from '../database/outgoing.service';
import { UiFeedbackService } from './uiFeedback.service';

test.each([
  ['our own', Database, OWN_SOURCE],
  ["the maker's", MakerDatabase, MAKER_SOURCE],
])('a write to %s database that only waits is not called saved, and whoever closes the window is asked', async (_, kind, source) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { said } = await setScene();
  const [database, outgoing, ui] = [TestBed.inject(kind), TestBed.inject(Outgoing), TestBed.inject(UiFeedbackService)];
  const closes = () => dispatchEvent(new Event('beforeunload', { cancelable: true }));
  const save = () => ui.report(database.merge('users/anna', { firstName: 'Ann' }), 'Saved');
  expect([await save(), said, closes()]).toEqual([true, ['Saved'], true]);

  let deliver = () => {};
  const sending = new Promise<void>((delivered) => (deliver = delivered));
  const commit = vi.spyOn(TestBed.inject(source), 'commit').mockReturnValue(sending);
  const saving = save();
  expect(outgoing.waits('anna')).toBe(false); // nobody knows yet
  vi.advanceTimersByTime(10_000);
  expect([await saving, said.at(-1)]).toEqual([true, 'This is sent when the connection is back. Keep the app open until then.']);
  expect([outgoing.waits('anna'), outgoing.waits('ben'), closes()]).toEqual([true, false, false]);
  deliver();
  await settled();
  expect([outgoing.waits('anna'), closes()]).toEqual([false, true]);

  let refuse = () => {};
  commit.mockReturnValue(new Promise((_, fail) => (refuse = () => fail(new Error('Not yours.')))));
  const refused = firstValueFrom(outgoing.refusedLater);
  const hopeless = save();
  vi.advanceTimersByTime(10_000);
  expect(await hopeless).toBe(true);
  refuse();
  expect((await refused).message).toBe('Not yours.');
  commit.mockRestore();
  expect([await save(), said.at(-1)]).toEqual([true, 'Saved']);
  vi.useRealTimers();
});
