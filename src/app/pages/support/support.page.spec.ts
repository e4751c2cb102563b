import { TestBed } from '@angular/core/testing';

import { LOCATION } from '../../../records/location';
import { customerMessage, type SupportMessage, supportPath } from '../../../records/support-message';
import { blankUser, type UserBadges } from '../../../records/user';
import { OWN_SOURCE } from '../../services/database/database.service';
import { settled, showPage } from '../../testing';
import { SupportPage } from './support.page';
import { SupportPageModule } from './support.module';

const PATH = supportPath('anna');
const north = { ...LOCATION.blank(), id: 'north' };
north.address = { ...north.address, streetAddress: '1 High St', city: 'Perth', postcode: '6000', state: 'WA', country: 'Australia' };
const anna = { ...blankUser('anna', 'anna@quellon.test', new Date(0)), activeLocation: 'north' };
const stored = { 'users/anna': anna, [`${LOCATION.path}/north`]: north };
const open = (more = {}) => showPage(SupportPageModule, SupportPage, {}, { ...stored, ...more });

test('shows the newest 20 messages, oldest first, whatever others have stored, and counts them as seen', async () => {
  const messages = Array.from({ length: 25 }, (_, hour) => [
    `${PATH}/${hour}`,
    customerMessage(anna, `<i>${hour}</i>`, new Date(hour * 3600_000)),
  ]);
  const odd = { [`${PATH}/odd`]: { sentAt: new Date(1e12), messageType: 'text', messageContent: { no: 'text' }, firstName: 7 } };
  const { page, database, element } = await open({
    ...Object.fromEntries(messages),
    ...odd,
    'users/anna/badges/badges': { newSupportMessages: 3 },
  });
  expect(
    page.chat
      .lines()
      ?.map(({ id }) => id)
      .slice(-3),
  ).toEqual(['23', '24', 'odd']);
  const texts = [...element.querySelectorAll('.own p')].map((found) => found.textContent);
  expect([texts.length, texts[0], texts.at(-1)]).toEqual([19, '<i>6</i>', '<i>24</i>']);
  const unread = () => database.read<UserBadges & { id: string }>('users/anna/badges/badges')?.newSupportMessages;
  expect(unread()).toBe(0);
  await database.merge('users/anna/badges/badges', { newSupportMessages: 1 }); // an answer arrives before his eyes
  await settled();
  expect(unread()).toBe(0);
  element.querySelector<HTMLElement>('app-show-more ion-chip')?.click();
  await settled();
  expect([page.chat.lines()?.length, element.querySelector('app-show-more ion-chip')]).toEqual([26, null]);
});

test('proposes a time at the business, also once his location was deleted, or where the customer wants to meet', async () => {
  const { page, database, world } = await open({ 'users/anna': { ...anna, activeLocation: 'gone' } });
  page.chat.changeTypeTo('appointment');
  const { content } = page.chat.draft;
  page.chat.sendMessage();
  expect(page.chat.draft).toEqual({ type: 'text', content: '' });
  world.answers['Propose Location'] = { location: 'Bar' };
  await page.setCustomLocation();
  page.appointmentLength = null;
  page.chat.changeTypeTo('appointment');
  page.chat.sendMessage();
  await settled();
  const sent = database.readList<SupportMessage>(PATH, { orderBy: ['sentAt'] }).map(({ messageContent }) => messageContent);
  expect(sent).toContainEqual({ content, length: 60, location: '1 High St Perth 6000 WA Australia' });
  expect(sent).toContainEqual(expect.objectContaining({ length: null, location: 'Bar' }));
});

test('keeps a proposal without a place in the composer', async () => {
  const { page, database } = await showPage(SupportPageModule, SupportPage);
  page.chat.changeTypeTo('appointment');
  page.chat.sendMessage();
  await settled();
  expect(page.chat.draft.type).toBe('appointment');
  expect(database.readList(PATH)).toEqual([]);
});

test('gives back what was refused or half written, one after the other, also to a composer that was left meanwhile', async () => {
  const { page, said, fixture } = await open();
  const source = TestBed.inject(OWN_SOURCE);
  const { commit } = source;
  source.commit = () => Promise.reject(new Error('No'));
  for (const content of ['one', 'two']) {
    page.chat.draft.content = content;
    page.chat.sendMessage();
  }
  await settled();
  expect(said).toEqual(Array(2).fill('Your message was not sent. Please try again.'));
  expect(page.chat.draft.content).toBe('one');

  page.chat.sendMessage();
  expect(page.chat.draft.content).toBe('two');
  page.chat.draft.content = 'three';
  fixture.destroy();
  await settled();
  source.commit = commit;
  const again = TestBed.createComponent(SupportPage);
  again.nativeElement.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await settled();
  const { chat } = again.componentInstance;
  expect(chat.draft.content).toBe('three');
  chat.sendMessage();
  expect(chat.draft.content).toBe('one');
});
