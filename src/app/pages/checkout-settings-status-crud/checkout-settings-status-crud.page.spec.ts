import { blankStatus } from '../../../records/checkout-settings';
import { showPage } from '../../testing';
import { CheckoutSettingsStatusCrudPageModule } from './checkout-settings-status-crud.module';
import { CheckoutSettingsStatusCrudPage } from './checkout-settings-status-crud.page';

const open = (inputs: Record<string, unknown>) =>
  showPage(CheckoutSettingsStatusCrudPageModule, CheckoutSettingsStatusCrudPage, {}, {}, { inputs });

test('a status comes back in small letters, and not before it has a name', async () => {
  const { page, text } = await open({ mode: 'add' });
  const close = vi.spyOn(page.result, 'close').mockResolvedValue();
  await page.addStatus();
  expect(close).not.toHaveBeenCalled();
  page.subjectStatus().name = 'Ready For Pickup';
  await page.addStatus();
  expect(close).toHaveBeenCalledWith('add', { ...blankStatus(), name: 'ready for pickup' });
  expect(text()).not.toContain('Printable');
});

test('an edited status is the one of the list behind, and orders have templates', async () => {
  const status = { ...blankStatus(), name: 'packed', printable: true, printTemplateHeaderHtml: '<b>' };
  const { page, text } = await open({ mode: 'edit', type: 'order', status });
  expect(text()).toContain('Header Html');
  page.subjectStatus().printable = false;
  expect(text()).not.toContain('Header Html');
  expect(status).toMatchObject({ printable: false, printTemplateHeaderHtml: '<b>' });
});
