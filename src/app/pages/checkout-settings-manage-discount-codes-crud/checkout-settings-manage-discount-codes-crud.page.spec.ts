import { CHECKOUT_SETTINGS, type CheckoutSettings } from '../../../records/checkout-settings';
import { blankDiscountCode } from '../../../records/discount-code';
import type { Stored } from '../../../records/stored';
import { settled, showPage } from '../../testing';
import { CheckoutSettingsManageDiscountCodesCrudPageModule } from './checkout-settings-manage-discount-codes-crud.module';
import { CheckoutSettingsManageDiscountCodesCrudPage } from './checkout-settings-manage-discount-codes-crud.page';

const { path, blank } = CHECKOUT_SETTINGS;
const code = (text: string) => ({ ...blankDiscountCode(), code: text, expiryDate: new Date(2030, 0, 1) });
const open = (dcid: string) =>
  showPage(
    CheckoutSettingsManageDiscountCodesCrudPageModule,
    CheckoutSettingsManageDiscountCodesCrudPage,
    { dcid },
    { [path]: { ...blank(), discountCodes: [code('A'), code('B'), code('C')] } },
  );

test('a new code needs a text, and is stored last without an id', async () => {
  const { page, database, said, went } = await open('add');
  expect(page.editor.allowed).toBe(false);
  page.editor.record.code = 'D';
  await page.editor.add();
  const { discountCodes } = database.read<Stored & CheckoutSettings>(path)!;
  expect(discountCodes).toEqual([code('A'), code('B'), code('C'), { ...blankDiscountCode(), code: 'D' }]);
  expect([...said, ...went]).toEqual(['Add code?', '/checkout/manager/discount']);
});

test('a code that moved up is the one that is saved, and a deleted one deletes no other', async () => {
  const { page, database, said, went } = await open('1');
  await database.update(path, { discountCodes: [code('B'), code('C')] });
  await settled();
  page.editor.record.percentage = 15;
  await page.editor.save();
  expect(database.read(path)).toMatchObject({ discountCodes: [{ ...code('B'), percentage: 15 }, code('C')] });
  expect(went).toEqual(['/checkout/manager/discount']);
  await database.update(path, { discountCodes: [code('C')] });
  await settled();
  await page.editor.delete();
  expect(database.read(path)).toMatchObject({ discountCodes: [code('C')] });
  expect(said.at(-1)).toBe('Error: This entry has been changed or deleted elsewhere.');
});
