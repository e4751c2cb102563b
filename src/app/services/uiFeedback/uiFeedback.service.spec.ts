import { TestBed } from '@angular/core/testing';

import { setScene, settled } from '../../testing';
import { Database, OWN_SOURCE } from '../database/database.service';
import { UiFeedbackService } from './uiFeedback.service';

test('a write that only waits is not called saved, and whoever closes the window meanwhile is asked', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { said } = await setScene();
  const [database, ui] = [TestBed.inject(Database), TestBed.inject(UiFeedbackService)];
  const closes = () => dispatchEvent(new Event('beforeunload', { cancelable: true }));
  const save = () => ui.report(database.update('users/anna', { firstName: 'Ann' }), 'Saved');
  expect([await save(), said, closes()]).toEqual([true, ['Saved'], true]);

  let deliver = () => {};
  const sending = new Promise<void>((delivered) => (deliver = delivered));
  const commit = vi.spyOn(TestBed.inject(OWN_SOURCE), 'commit').mockReturnValue(sending);
  const saving = save();
  expect(database.waits('anna')).toBe(false); // nobody knows yet
  vi.advanceTimersByTime(10_000);
  expect([await saving, said.at(-1)]).toEqual([true, 'Stored on this device. It is sent when the connection is back.']);
  expect([database.waits('anna'), database.waits('ben'), closes()]).toEqual([true, false, false]);
  deliver();
  await settled();
  commit.mockRestore();
  expect([database.waits('anna'), closes(), await save(), said.at(-1)]).toEqual([false, true, true, 'Saved']);
  vi.useRealTimers();
});
