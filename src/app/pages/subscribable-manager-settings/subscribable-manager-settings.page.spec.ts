/*
 * Opens the settings with nothing stored, saves one change and then adds a provider webhook, to
 * see the page turn from the warning to the list of statuses.
 */
import { SUBSCRIPTION_SETTINGS } from '../../../records/subscription';
import { PROVIDER_WEBHOOKS } from '../../../records/subscription-payment';
import { settled, showPage } from '../../testing';
import { SubscribableManagerSettingsPageModule } from './subscribable-manager-settings.module';
import { SubscribableManagerSettingsPage } from './subscribable-manager-settings.page';

test('a business without settings gets them with the first save; payments are worked once the provider tells of them', async () => {
  const { page, text, database, said } = await showPage(SubscribableManagerSettingsPageModule, SubscribableManagerSettingsPage);
  expect(text()).toMatch(/No Status' ?This will cause failure\. Rectify Immediately\./);
  expect(text()).not.toContain("Payment Status'");
  page.settings.record.allPaused = true;
  await page.saveSettings();
  // The first save writes the whole record, with the empty list of statuses beside the one changed
  // field.
  expect(database.read(SUBSCRIPTION_SETTINGS.path)).toMatchObject({ allPaused: true, subscriptionPaymentStatus: [] });
  expect(said).toEqual(['Saved: Saved Settings: Subscribables page title settings saved']);
  // An empty record is enough: the page counts the webhooks and does not look into them.
  await database.replace(`${PROVIDER_WEBHOOKS}/sps`, {});
  await settled();
  expect(text()).toContain("Payment Status'");
});
