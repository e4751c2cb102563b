import { TestBed } from '@angular/core/testing';
import { MenuController } from '@ionic/angular/menu-controller';

import { setScene } from '../../testing';
import { Device } from '../../services/device/device.service';
import { MenuRowComponent } from './menu-row.component';

test.each([
  ['has slid in', 'ionDidOpen'],
  ['has slid back after a short swipe', 'ionDidClose'],
])('a website opens while its tap is answered, which Safari asks for; a page comes after the menu %s, and has gone', async (_, end) => {
  const opened: string[] = [];
  const gone: ((done: boolean) => void)[] = [];
  const menu = document.body.appendChild(document.createElement('ion-menu'));
  menu.className = 'show-menu'; // it still slides
  const { went } = await setScene({}, {
    providers: [
      { provide: MenuController, useValue: { isOpen: async () => false, close: () => new Promise((done) => gone.push(done)) } },
      { provide: Device, useValue: { isPhone: false, openWindow: async (address: string) => void opened.push(address) } },
    ],
  }); // prettier-ignore
  const row = TestBed.runInInjectionContext(() => new MenuRowComponent());
  row.entry = { route: 'https://quellon.example' };
  void row.open();
  expect(opened).toEqual(['https://quellon.example']);
  row.entry = { route: '/home' };
  const open = row.open();
  const later = () => new Promise((done) => setTimeout(done));
  await later();
  expect(gone).toEqual([]);
  menu.dispatchEvent(new Event(end));
  await later();
  expect(went).toEqual([]);
  for (const done of gone) done(true);
  await open;
  expect(went).toEqual(['/home']);
  menu.remove();
});
