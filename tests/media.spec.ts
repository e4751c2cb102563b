import { writeFileSync } from 'node:fs';

import { expect, screen, test } from './app';

const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAoAAAAKCAYAAACNMs+9AAAAFUlEQVR42mNk+M9Qz0AEYBxVSF+FAAhKDveksOjmAAAAAElFTkSuQmCC',
  'base64',
);

test('a picture goes in once, is picked in an editor and reaches the customers it is for', async ({ visit }) => {
  const staff = await visit('/mediaUploader', 'staff');
  await screen(staff).getByRole('button', { name: 'Add' }).click();
  await staff.getByRole('textbox', { name: 'Name' }).fill('Open day / June');
  const chooser = staff.waitForEvent('filechooser');
  await staff.locator('ion-modal').getByRole('button', { name: 'Add' }).click();
  await (await chooser).setFiles({ name: 'open-day.png', mimeType: 'image/png', buffer: PICTURE });
  await expect(screen(staff).getByText('Open day / June')).toBeVisible();

  await staff.goto('/#/media-distribution-manager/add');
  await screen(staff).getByRole('textbox', { name: 'Name' }).fill('open day');
  await screen(staff).getByRole('button', { name: 'Add image' }).click();
  await staff.locator('ion-modal').getByText('Open day / June').click();
  await staff.getByRole('button', { name: 'Select' }).click();
  await expect(screen(staff).getByText('Open day / June - image')).toBeVisible();
  await screen(staff).getByRole('button', { name: 'Add', exact: true }).click();
  await staff.locator('ion-alert').getByRole('button', { name: 'Add' }).click();
  await expect(screen(staff).getByText('Open Day')).toBeVisible();

  const visitor = await visit('/media/all/all');
  await screen(visitor).getByText('Open Day').click();
  await screen(visitor).getByRole('button', { name: 'Open' }).click();
  const shown = visitor.locator('ion-modal img');
  await expect.poll(() => shown.evaluate((picture: HTMLImageElement) => picture.naturalWidth)).toBe(10);
});

test('a large video shows its progress and goes on after the connection was cut', async ({ visit }, info) => {
  const video = info.outputPath('warm-up.mp4');
  writeFileSync(video, Buffer.alloc(20_000_000));
  const staff = await visit('/mediaUploader', 'staff');
  const connection = await staff.context().newCDPSession(staff);
  const connect = (offline: boolean, uploadThroughput = -1) =>
    connection.send('Network.emulateNetworkConditions', { offline, latency: 0, downloadThroughput: -1, uploadThroughput });
  await screen(staff).locator('ion-segment-button').nth(1).click();
  await screen(staff).getByRole('button', { name: 'Add' }).click();
  await staff.getByRole('textbox', { name: 'Name' }).fill('Warm-up');
  const chooser = staff.waitForEvent('filechooser');
  await staff.locator('ion-modal').getByRole('button', { name: 'Add' }).click();
  await connect(false, 1_000_000); // slow enough to be cut in the middle
  await (await chooser).setFiles(video);

  const progress = staff.locator('ion-progress-bar');
  const share = () => progress.evaluate((bar: HTMLIonProgressBarElement) => bar.value);
  await expect.poll(share).toBeGreaterThan(0.1);
  await connect(true);
  expect(await share()).toBeLessThan(0.9);
  await connect(false);
  await expect(screen(staff).getByText('Warm-up')).toBeVisible({ timeout: 15_000 });
  await expect(progress).toBeHidden();
});
