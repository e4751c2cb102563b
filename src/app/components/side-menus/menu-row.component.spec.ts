import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';

import { setScene } from '../../testing';
import { Device } from '../../services/device/device.service';
import { MenuRowComponent } from './menu-row.component';

test('a website opens while its tap is answered, which Safari asks for; a page comes after the menu has gone', async () => {
  const opened: string[] = [];
  let gone = (_: boolean): void => {};
  const { went } = await setScene({}, {
    providers: [
      { provide: MenuController, useValue: { close: () => new Promise((done) => (gone = done)) } },
      { provide: Device, useValue: { isPhone: false, openWindow: async (address: string) => void opened.push(address) } },
    ],
  }); // prettier-ignore
  const row = TestBed.runInInjectionContext(() => new MenuRowComponent());
  row.entry = { route: 'https://quellon.example' };
  void row.open();
  expect(opened).toEqual(['https://quellon.example']);
  row.entry = { route: '/home' };
  const open = row.open();
  expect(went).toEqual([]);
  gone(true);
  await open;
  expect(went).toEqual(['/home']);
});
