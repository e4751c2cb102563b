import { newMenuEntry, THEME } from '../src/records/theme';
import { expect, open, screen, test } from './app';
import { connectDirector } from './director';

test('what staff decide about a group changes what its members see at once, as does leaving it', async ({ page, backend, visit }) => {
  await connectDirector(page, backend.address);
  const link = newMenuEntry({ title: 'Mat of the month', route: '/products/mat', icon: 'leaf' });
  await page.evaluate(
    ([path, link]) => appSdk.updateDoc(appSdk.doc(appSdk.ownProject().firestore, path), { utilities: appSdk.arrayUnion(link) }),
    [THEME.path, link] as const,
  );

  const customer = await visit('/collections/equipment', 'customer'); // a member of the runners' club
  const mat = screen(customer).getByText('Studio Yoga Mat');
  await expect(mat).toBeVisible();

  const staff = await visit('/usergroups/manager/runners', 'staff');
  await screen(staff).getByRole('button', { name: 'What members see' }).click();
  const modal = staff.locator('ion-modal');
  await modal.getByRole('button', { name: 'Customize', exact: true }).click();
  await modal.getByText('Dont Shows', { exact: true }).click();
  await modal.getByText('Products', { exact: true }).click();
  const row = modal.locator('ion-item', { hasText: 'Studio Yoga Mat' });
  await row.getByRole('button', { name: 'Add the group' }).click();
  await staff.locator('ion-popover').getByRole('button', { name: 'Add' }).click();
  await expect(row).toContainText('Not accessible');
  await expect(mat).toBeHidden();

  await screen(customer).getByRole('button', { name: 'Cart' }).click();
  const monthly = customer.locator('ion-menu').getByText(link.title!);
  await expect(monthly).toBeVisible();
  await modal.getByRole('button', { name: 'Back' }).click();
  await modal.getByRole('button', { name: 'Save' }).click(); // links to the mat follow its audience
  await expect(monthly).toBeHidden();
  await customer.keyboard.press('Escape');

  await open(customer, '/group/runners');
  await screen(customer).getByRole('button', { name: 'Leave' }).dblclick({ delay: 80 }); // that is not out and in again
  await customer.getByRole('button', { name: 'Okay' }).click();
  await expect(customer.getByText("Removed from group: runners' club")).toBeVisible();
  await open(customer, '/collections/equipment');
  await expect(mat).toBeVisible();
});

test('staff drag the discount of a group to the percentage they mean', async ({ visit }) => {
  const staff = await visit('/usergroups/manager/runners', 'staff');
  await screen(staff).getByRole('button', { name: 'What members see' }).click();
  const modal = staff.locator('ion-modal');
  await modal.getByRole('button', { name: 'Customize', exact: true }).click();
  await modal.getByText('Discounts', { exact: true }).click();
  await modal.getByRole('button', { name: 'Add discount' }).first().click();
  const popover = staff.locator('ion-popover');
  await popover.locator('swiper-container').locator('.swiper-pagination-bullet').nth(1).click();
  const knob = popover.getByRole('slider', { name: 'Percentage' });
  await expect(knob).toBeInViewport({ ratio: 1 });
  const [from, to] = [await knob.boundingBox(), await popover.getByText('0', { exact: true }).boundingBox()];
  const y = from!.y + from!.height / 2;
  await staff.mouse.move(from!.x + from!.width / 2, y);
  await staff.mouse.down();
  await staff.mouse.move(to!.x + to!.width, y, { steps: 10 });
  await staff.mouse.up();
  await expect(popover.getByRole('heading', { name: 'Amount (0%)' })).toBeInViewport({ ratio: 1 }); // the slide stays
});
