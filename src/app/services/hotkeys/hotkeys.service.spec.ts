import { TestBed } from '@angular/core/testing';

import { setScene } from '../../testing';
import { ThemeService } from '../theme/theme.service';
import { ZuvoHotkeysService } from './hotkeys.service';

test('shortcuts work on the page and leave text fields alone', async () => {
  const { said } = await setScene();
  const theme = TestBed.inject(ThemeService);
  theme.splitDisabled = false;
  TestBed.inject(ZuvoHotkeysService).defineHotkeys();
  const press = (target: Element, key: string) =>
    target.dispatchEvent(new KeyboardEvent('keydown', { key, shiftKey: true, bubbles: true, composed: true, cancelable: true }));

  const field = document.body.appendChild(document.createElement('input'));
  press(field, 'S');
  press(field, '?');
  expect([theme.splitDisabled, said]).toEqual([false, []]);
  press(document.body, 'S');
  press(document.body, '?');
  expect(theme.splitDisabled).toBe(true);
  expect(said.join()).toContain('shift+h: To homepage');
  field.remove();
});
