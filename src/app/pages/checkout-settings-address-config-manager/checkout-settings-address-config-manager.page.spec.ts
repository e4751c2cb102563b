import { blankAddressConfig, CHECKOUT_SETTINGS } from '../../../records/checkout-settings';
import { settled, showPage } from '../../testing';
import { CheckoutSettingsAddressConfigManagerPageModule } from './checkout-settings-address-config-manager.module';
import { CheckoutSettingsAddressConfigManagerPage } from './checkout-settings-address-config-manager.page';

test('the usual form can be saved as it is; afterwards only changes can', async () => {
  const { path, blank } = CHECKOUT_SETTINGS;
  const module = CheckoutSettingsAddressConfigManagerPageModule;
  const { page, database, fixture, element } = await showPage(module, CheckoutSettingsAddressConfigManagerPage, {}, { [path]: blank() });
  const offersToSave = () => {
    fixture.detectChanges();
    return !!element.querySelector('ion-icon[name="save"]');
  };
  expect(offersToSave()).toBe(true);
  await page.save();
  await settled();
  expect(database.read(path)).toMatchObject({ shippingAddressConfig: blankAddressConfig() });
  expect(offersToSave()).toBe(false);
  page.subjectConfig.co = true;
  expect(offersToSave()).toBe(true);
  page.subjectConfig.co = false;
  expect(offersToSave()).toBe(false);
});

test('a stored form is shown as it is', async () => {
  const { path, blank } = CHECKOUT_SETTINGS;
  const shippingAddressConfig = { ...blankAddressConfig(), name: true, cityDefault: 'Hobart' };
  const stored = { [path]: { ...blank(), shippingAddressConfig } };
  const { page } = await showPage(CheckoutSettingsAddressConfigManagerPageModule, CheckoutSettingsAddressConfigManagerPage, {}, stored);
  expect([page.subjectConfig, page.settings.changed]).toEqual([shippingAddressConfig, false]);
});
