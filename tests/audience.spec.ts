import type { Page } from '@playwright/test';
import { readdirSync, readFileSync } from 'node:fs';

import { BOOKABLE } from '../src/records/bookable';
import type { Audience, RecordKind } from '../src/records/kind';
import type { Stored } from '../src/records/stored';
import { expect, open, screen, test } from './app';

/** Where the whole staff decides who sees a record; everywhere else developers do. */
const FOR_STAFF = ['formCollections', 'contentContainers', 'notificationSettings/notificationSettings/notificationTopics'];

const sources = (folder: string) => readdirSync(folder).filter((file) => /^[a-z-]+\.ts$/.test(file));

/** Every kind of record with an audience and an editor of its own. */
async function audienceKinds(): Promise<RecordKind<Stored & Partial<Audience>>[]> {
  const addresses = sources('src/app/routes').map((file) => readFileSync(`src/app/routes/${file}`, 'utf8'));
  const records = await Promise.all(sources('src/records').map((file) => import(`../src/records/${file}`) as Promise<object>));
  return records
    .flatMap((file): unknown[] => Object.values(file))
    .filter((found): found is RecordKind<Stored & Partial<Audience>> => !!found && typeof found === 'object' && 'editor' in found)
    .filter(({ blank, editor }) => blank().authStates && addresses.some((file) => file.includes(`'${editor}/:`)));
}

async function chooseKind(page: Page): Promise<void> {
  await screen(page).locator('ion-select', { hasText: 'Type' }).click();
  await page.getByRole('radio', { name: 'class' }).click();
  await page.getByRole('button', { name: 'Select', exact: true }).click();
}

test('every editor of a record with an audience lets the right people set it', async ({ visit }) => {
  const kinds = await audienceKinds();
  expect(kinds.length).toBeGreaterThan(3);
  for (const role of ['developer', 'staff'] as const) {
    const page = await visit('/controls', role);
    for (const { editor, path } of kinds) {
      await open(page, `/${editor}/add`);
      await expect(screen(page).getByRole('button', { name: 'Add', exact: true }).first()).toBeVisible();
      if (path === BOOKABLE.path) await chooseKind(page); // what can be set depends on it
      const shown = role === 'developer' || FOR_STAFF.includes(path);
      await expect(screen(page).getByText('Restrict', { exact: true }), `${role} at ${editor}`).toHaveCount(shown ? 1 : 0);
      if (path === BOOKABLE.path) await page.reload(); // or leaving what was chosen would ask first
    }
  }
});
