import { MAIL_SETTINGS, type MailSettings } from '../../../records/channels';
import { settled, showPage } from '../../testing';
import { SetupEmailPageModule } from './setup-email.module';
import { SetupEmailPage } from './setup-email.page';

const show = (stored: Partial<MailSettings> | null) =>
  showPage(SetupEmailPageModule, SetupEmailPage, {}, stored ? { [MAIL_SETTINGS]: stored } : {}, { roles: ['staff'] });

test('a key goes in and is not seen again; saving without one keeps it, and removing it takes a save', async () => {
  const { page, database, element, fixture, said } = await show(null);
  const key = () => database.read<MailSettings & { id: string }>(MAIL_SETTINGS)?.apiKey;
  const save = async (change: Partial<MailSettings>) => {
    Object.assign(page.settings.record, change);
    await page.submit();
    await settled();
    fixture.detectChanges();
    return key();
  };
  expect(await save({ senderEmail: 'a@b.c' })).toBeUndefined();
  expect(await save({ apiKey: 'SG.secret' })).toBe('SG.secret');
  expect([page.settings.record.apiKey, element.innerHTML.includes('SG.secret')]).toEqual([undefined, false]);
  expect(await save({ senderName: 'Us' })).toBe('SG.secret');
  element.querySelector<HTMLElement>('[title="Remove ApiKey"]')?.click();
  await settled();
  expect(key()).toBe('SG.secret');
  expect(await save({})).toBeNull();
  expect(said).toHaveLength(4);
});

test('a template is tried by its id, and what the server says is shown as it comes', async () => {
  const template = { name: 'Welcome', templateId: 'd-1' };
  const { page, world, said } = await show({ apiKey: 'stored', senderEmail: 'a@b.c', templates: [template] });
  world.answers = { 'Template Welcome': 'Test' };
  world.cloud = { '/test/notifications': (body: object) => ({ sent: body }) };
  await page.templateClickHandler(template);
  world.cloud = {};
  await page.test();
  expect(said[1]).toBe('Test Successful: Response: {"sent":{"type":"email","templateId":"d-1"}}');
  expect(said[2]).toMatch(/^Test Error: response: {"status":404.*"error":{"message":"not found"}}$/);
});
