import { environment } from '../../../environments/environment';
import { makerMessagesPath, type MakerSupportMessage } from '../../../records/maker-message';
import { blankUser, userPath } from '../../../records/user';
import { settled, showPage } from '../../testing';
import { PellionSupportPageModule } from './pellion-support.module';
import { PellionSupportPage } from './pellion-support.page';

test('staff write to the maker in one thread, in the order in which messages were sent', async () => {
  const anna = { ...blankUser('anna', '', new Date(0)), firstName: 'Anna', lastName: null, activeLocation: 'north' };
  const { page, maker, text, world } = await showPage(PellionSupportPageModule, PellionSupportPage, {}, { [userPath('anna')]: anna });
  const path = makerMessagesPath(environment.zuvoId);
  expect(text()).toContain('Get support from Zuvora anytime.');
  page.chat.draft.content = ' Hello ';
  page.chat.sendMessage();
  await settled();
  expect(maker.readList<MakerSupportMessage>(path)).toMatchObject([
    { type: 'text', content: ' Hello ', uid: environment.zuvoId, name: 'Anna', storeLid: 'north', userUid: 'anna' },
  ]);

  const film = { type: 'video', content: '/help.mp4', name: 'Noor', userUid: 'maker', sentAt: new Date(0) };
  await maker.replace(`${path}/film`, film);
  await settled();
  const [first, second] = page.chat.lines()!;
  expect([first.name, first.own, second.name, second.own]).toEqual(['Noor', false, 'Anna', true]);
  await page.chat.differs.open?.(first);
  expect(world.opened).toMatchObject([{ page: 'MediaPreviewPage', inputs: { url: '/help.mp4', type: 'video' } }]);
});
