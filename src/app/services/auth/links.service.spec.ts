import { TestBed } from '@angular/core/testing';
import { Platform } from '@ionic/angular/platform';

import { setScene, settled } from '../../testing';
import { Device } from '../device/device.service';
import { LinksService } from './links.service';

/** Raises the event that rich text raises, and answers what the device was asked for and which addresses were opened. */
async function follow(link: unknown, device: { phone?: boolean; ios?: boolean; launches?: boolean } = {}): Promise<unknown[]> {
  const { phone = false, ios = false, launches = true } = device;
  const asked: unknown[] = [];
  const note =
    (act: string) =>
    async (what: unknown): Promise<boolean> => {
      asked.push([act, what]);
      return launches;
    };
  const stub = {
    isPhone: phone,
    launch: note('launch'),
    writeMail: note('mail'),
    openWindow: note('window'),
    askForReview: note('review'),
  };
  const { went } = await setScene({}, { providers: [{ provide: Device, useValue: stub }] });
  vi.spyOn(TestBed.inject(Platform), 'is').mockImplementation((name) => name === (ios ? 'ios' : 'android'));
  document.dispatchEvent(new CustomEvent('routeTo', { detail: link }));
  await settled();
  return [...asked, ...went];
}

const phone = { phone: true };
test.each([
  ['/products/7?size=l ', {}, ['/products/7?size=l']],
  ['/chart?heading=100% Größe', {}, ['/chart?heading=100%25%20Gr%C3%B6%C3%9Fe']],
  ['/chart?heading=100%Beste', {}, ['/chart?heading=100%25Beste']],
  ['/go?to=tel:123&from=http', phone, ['/go?to=tel:123&from=http']],
  ['Https://quellon.example/a', phone, [['window', 'Https://quellon.example/a']]],
  ['tel:0123', {}, [['window', 'tel:0123']]],
  ['Sms:0123?body=on%20my%20way', phone, [['launch', 'sms:0123?body=on%20my%20way']]],
  ['sms:0123?body=on%20my%20way', { phone: true, ios: true }, [['launch', 'sms:0123&body=on%20my%20way']]],
  [
    'mailto:a@b.test?subject=Hi&body=see%20http://c.test',
    phone,
    [['mail', { to: ['a@b.test'], cc: [], subject: 'Hi', body: 'see http://c.test', isHtml: false }]],
  ],
  ['launch:x?uri=bank://&packageName=com.bank', phone, [['launch', 'com.bank']]],
  [
    'launch:x?packageName=com.bank&playstoreAddress=1&playstore=market',
    { phone: true, launches: false },
    [
      ['launch', 'com.bank'],
      ['window', 'market'],
    ],
  ],
  ['rate:', phone, [['review', undefined]]],
  ['rate:', {}, []],
  ['geo:1,2', phone, []],
  [{ no: 'text' }, {}, []],
])('a link is followed by its kind: %s %o', async (link, device, result) => expect(await follow(link, device)).toEqual(result));

const SITE = 'https://quellon.example/a';
test.each([
  ['for it', true, (links: LinksService) => links.follow(SITE), []],
  ['for nothing', false, (links: LinksService) => links.follow(SITE), [SITE]],
  ['for what is done now', true, (links: LinksService) => links.leadOn(SITE, '/thanks'), [SITE]],
])('a website opens by itself in Safari where a tap has just asked %s', async (_, isActive, lead, says) => {
  vi.stubGlobal('navigator', Object.create(navigator, { userActivation: { value: { isActive } } }));
  vi.stubGlobal('GestureEvent', {});
  const openWindow = vi.fn();
  const providers = [{ provide: Device, useValue: { isPhone: false, openWindow } }];
  const { said } = await setScene({}, { answers: { [SITE]: 'Open' }, providers });
  await lead(TestBed.inject(LinksService));
  expect([said, openWindow.mock.calls]).toEqual([says, [[SITE]]]);
  vi.unstubAllGlobals();
});

test('addresses that carry code are never opened', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  const device = new Device();
  for (const address of [
    'javascript:alert("http")',
    ' java\nscript:alert("http")',
    'data:text/html,http',
    'https://quellon.example/',
    'tel:0123',
  ])
    await device.openWindow(address);
  expect(open.mock.calls).toEqual([
    ['https://quellon.example/', '_blank', 'noopener'],
    ['tel:0123', '_self', 'noopener'],
  ]);
});
